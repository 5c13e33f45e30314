import { Directive, effect, inject, OnInit } from '@angular/core';
import { NavigationBehaviorOptions, Router } from '@angular/router';
import { CoreLogService } from '../../core/log/core-log.service';
import { keptSignal } from '../../shell/routing/kept-signal';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { TableSummary } from '../../webshop/order/table-summary';

/**
 * Base of the screens between a table's code and the seat. The code survives a step back or a
 * reload; a guest who has taken a seat meanwhile skips the screen.
 */
@Directive()
export abstract class TableCodeScreen implements OnInit {
  private readonly summary = inject(TableSummary);
  protected readonly log = inject(CoreLogService);
  protected readonly router = inject(Router);
  protected readonly routerHelper = inject(RouterHelperService);
  protected readonly tableQrCode = keptSignal('tablecode', '');

  constructor() {
    // The link of another table can come while the screen is open.
    effect(() => {
      const code = this.routerHelper.getRouteTargetData('tablecode');
      if (code) {
        this.tableQrCode.set(code);
      }
    });
  }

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
