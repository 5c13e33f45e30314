import { Directive, inject, OnInit } from '@angular/core';
import { NavigationBehaviorOptions, Router } from '@angular/router';
import { CoreLogService } from '../../core/log/core-log.service';
import { keptSignal } from '../../shell/routing/kept-signal';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { TableSummary } from '../../webshop/order/table-summary';

/**
 * A step between the table's code and the seat. A guest who goes back to it or reloads it still
 * has the code; one who has sat down meanwhile has no use for the step.
 */
@Directive()
export abstract class TableCodeScreen implements OnInit {
  private readonly summary = inject(TableSummary);
  protected readonly log = inject(CoreLogService);
  protected readonly router = inject(Router);
  protected readonly routerHelper = inject(RouterHelperService);
  protected readonly tableQrCode = keptSignal('tablecode', '');

  ngOnInit(): void {
    const kept = this.summary.hasSeat() ? '' : this.tableQrCode();
    this.tableQrCode.set(this.routerHelper.getRouteTargetData('tablecode') ?? kept);
    if (!this.tableQrCode()) {
      this.log.info('TableCodeScreen.ngOnInit', 'no table code');
      void this.router.navigateByUrl('/', { replaceUrl: true });
    }
  }

  protected handOver(page: string, options?: NavigationBehaviorOptions): void {
    this.routerHelper.setRouteTargetDataByKey('tablecode', this.tableQrCode());
    void this.router.navigateByUrl(page, options);
  }
}
