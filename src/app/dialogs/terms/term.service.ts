/*
 * Reads the imprint and the terms from their two stores, copies the fields that each kind of
 * caller needs into view models, and opens a term in a sheet. No result is kept here, so callers
 * that must stay current watch the two observables and ask again.
 */
import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import {
  ImpressumDMKey,
  ImpressumTermViewModel,
  TermConfirmationViewModel,
} from '../../store/models/terms';
import { BottomSheetHelperService, SheetHeight } from '../sheet/bottom-sheet-helper.service';
import { injectStore } from '../../store/inject-store';

/** The company's legal texts. */
@Service()
export class TermService {
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly impressum = injectStore(ContentType.Impressum);
  private readonly terms = injectStore(ContentType.Term);

  readonly ImpressumObserveChanges = this.impressum.ObserveChanges;
  readonly TermObserveChanges = this.terms.ObserveChanges;

  /** The imprint, then every published term. */
  async GetImpressumTermViewModel(): Promise<ImpressumTermViewModel[]> {
    // Both reads run side by side, and a failure of either rejects the whole call.
    const [impressum, terms] = await Promise.all([
      this.impressum.GetObject(ImpressumDMKey),
      this.terms.GetObjectsByFilter(({ release, deleted }) => release && !deleted),
    ]);
    if (!impressum) {
      throw new Error('no imprint');
    }
    // Gives the imprint the fields of a term, so that one mapping serves both. Spread last, these
    // values win over fields of the same name in the record.
    const imprint = { id: -1, sort_nr: -1, label_de: 'Impressum', label_en: 'Impressum' };
    return [{ ...impressum, ...imprint }, ...terms].map((term) =>
      Object.assign(new ImpressumTermViewModel(), {
        id: term.id,
        sortNumber: term.sort_nr,
        labelDE: term.label_de,
        labelEN: term.label_en,
        termHtmlContentDE: term.text_html_de,
        termHtmlContentEN: term.text_html_en,
      }),
    );
  }

  async GetTermConfirmationViewModelByIds(ids: number[]): Promise<TermConfirmationViewModel[]> {
    // An id without a record is left out and a repeated id gives one entry, so match the results
    // by `id`, not by position.
    const terms = await this.terms.GetObjectsByFilter(({ id }) => ids.includes(id));
    return terms.map((term) =>
      Object.assign(new TermConfirmationViewModel(), {
        id: term.id,
        label_de: term.label_de,
        label_en: term.label_en,
        versionYMD: term.version_ymd,
        versionHMS: term.version_hms,
      }),
    );
  }

  async openTermModel(id: number): Promise<void> {
    // Resolves once the sheet is asked to open, not when it closes. A failed download of the
    // dialog's code rejects.
    const { termDialogComponent } = await import('./term-dialog.component');
    this.bottomSheet.open(termDialogComponent, { data: id, panelClass: SheetHeight.full });
  }
}
