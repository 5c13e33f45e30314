import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { TermDataModel, TermViewModel } from '../../store/models/terms';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';

@Service()
export class TermDialogService {
  private readonly store = ObjectObserverRegistry.GetObjectObserverByInjectionHelper<TermDataModel>(
    ContentType.Term,
    inject(ObjObsInjectHelper),
  );

  async GetTermViewModelBuId(id: number): Promise<TermViewModel> {
    const term = await this.store.GetObject(id);
    if (!term) {
      throw new Error(`no term ${id}`);
    }
    return this.mapTermDataModelToViewModel(term);
  }

  mapTermDataModelToViewModel(term: TermDataModel): TermViewModel {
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
