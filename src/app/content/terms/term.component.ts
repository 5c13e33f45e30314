/*
 * Loads the imprint and the terms, sorts them into tabs and keeps track of the selected one. A
 * change of address, a repeated link to the same address and both change streams of the term
 * service all lead through loadTerms to show. The address only leaves a wish in initialTermID,
 * which show fulfils once the list contains that term and selectTerm drops when the guest picks
 * another tab.
 */
import { afterRenderEffect, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatTab, MatTabGroup } from '@angular/material/tabs';
import { ActivatedRoute, NavigationSkipped, Router } from '@angular/router';
import { filter, merge, switchMap, tap } from 'rxjs';
import { CoreLogService } from '../../core/log/core-log.service';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { MaterialTabHelperService } from '../../core/views/material-tab-helper.service';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { TermService } from '../../dialogs/terms/term.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { PlavoService } from '../../shell/product/plavo.service';
import { ScrollHelper } from '../../shell/routing/scroll-helper';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import type { ImpressumTermViewModel } from '../../store/models/terms';

/**
 * The id looked for when the address names no term.
 */
const imprintID = -1;

/** The imprint and the company's terms, one tab each. */
@Component({
  selector: 'app-term',
  imports: [MarkupPipe, MatTab, MatTabGroup, SubheaderComponent, SwipeDirective],
  providers: [OverlaySpinnerService],
  templateUrl: './term.component.html',
  styleUrl: './term.component.scss',
})
export class termComponent {
  private readonly log = inject(CoreLogService);
  private readonly scrollHelper = inject(ScrollHelper);
  private readonly snackBar = inject(SnackBarService);
  private readonly spinner = inject(OverlaySpinnerService);
  private readonly termService = inject(TermService);

  protected readonly isPlavo = inject(PlavoService).isActive;
  protected readonly impressumTermViewModel = signal<ImpressumTermViewModel[]>([]);
  protected readonly currentTermIndex = signal(0);
  protected readonly currentTerm = computed(
    () => this.impressumTermViewModel()[this.currentTermIndex()],
  );
  /** The term that the address names. Kept until it is shown or the guest chooses another tab. */
  private initialTermID: number | undefined;

  constructor() {
    const route = inject(ActivatedRoute);
    // A link to the address that is shown also leads back to its term.
    const sameAddress = inject(Router).events.pipe(
      filter((event) => event instanceof NavigationSkipped),
    );
    // A missing id becomes 0 and an unreadable one NaN; both fall back to imprintID. The tap runs
    // before the load starts, so show already knows the new target.
    const namedTerm = merge(route.paramMap, sameAddress).pipe(
      tap(() => (this.initialTermID = Number(route.snapshot.paramMap.get('id')) || imprintID)),
    );
    // paramMap emits on subscription, which triggers the first load. With switchMap a newer
    // trigger discards the result of a load still under way.
    merge(namedTerm, this.termService.ImpressumObserveChanges, this.termService.TermObserveChanges)
      .pipe(
        switchMap(() => this.loadTerms()),
        takeUntilDestroyed(),
      )
      .subscribe((terms) => this.show(terms));

    const tabHelper = inject(MaterialTabHelperService);
    // Runs after rendering, when the tabs for the current terms are in the page, and again when
    // the term or index changes.
    afterRenderEffect(() => {
      if (this.currentTerm()) {
        tabHelper.TabHeaderTranslateAnimationWithIndex(this.currentTermIndex());
      }
    });
  }

  protected selectTerm(index: number): void {
    // The current index, or one outside the list such as 3 of three terms, changes nothing and
    // leaves initialTermID waiting.
    if (index !== this.currentTermIndex() && this.impressumTermViewModel()[index]) {
      this.initialTermID = undefined;
      this.currentTermIndex.set(index);
      this.scrollHelper.ScrollElementToTop(0);
    }
  }

  private async loadTerms(): Promise<ImpressumTermViewModel[]> {
    try {
      const terms = await this.spinner.during(this.termService.GetImpressumTermViewModel());
      return terms.sort((a, b) => a.sortNumber - b.sortNumber);
    } catch (error) {
      this.log.error('termComponent.ReloadDataAndRender', 'GetImpressumTermViewModel', error);
      this.snackBar.showFailure();
      // Returns what is already shown. An error passed on would end the subscription, and later
      // changes would no longer load.
      return this.impressumTermViewModel();
    }
  }

  private show(terms: ImpressumTermViewModel[]): void {
    const named = terms.findIndex(({ id }) => id === this.initialTermID);
    if (named >= 0) {
      this.initialTermID = undefined;
    }
    this.impressumTermViewModel.set(terms);
    // Without a named term the tab stays where it is, unless the list has shrunk: index 4 with
    // three terms becomes 2. An empty list gives 0, not -1.
    this.currentTermIndex.update((index) =>
      named >= 0 ? named : Math.min(index, Math.max(terms.length - 1, 0)),
    );
  }
}
