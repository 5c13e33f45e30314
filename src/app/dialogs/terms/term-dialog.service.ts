/*
 * Reads one term from the store and turns it into the view model for the dialog. An id without a
 * record rejects, so callers get a term or an error, but no empty value.
 */
import { Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { TermDataModel, TermViewModel } from '../../store/models/terms';
import { injectStore } from '../../store/inject-store';

@Service()
export class TermDialogService {
  private readonly store = injectStore(ContentType.Term);

  async GetTermViewModelBuId(id: number): Promise<TermViewModel> {
    const term = await this.store.GetObject(id);
    if (!term) {
      throw new Error(`no term ${id}`);
    }
    return this.mapTermDataModelToViewModel(term);
  }

  mapTermDataModelToViewModel(term: TermDataModel): TermViewModel {
    // Only these fields reach the view model; another one has to be added to both lists.
    const { id, sort_nr, label_de, label_en, text_html_de, text_html_en } = term;
    return Object.assign(new TermViewModel(), {
      id,
      sort_nr,
      label_de,
      label_en,
      text_html_de,
      text_html_en,
    });
  }
}
