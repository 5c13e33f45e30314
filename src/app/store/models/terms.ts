/*
 * Holds the legal texts of the shop in two forms: records with one field per language, and view
 * classes whose getters choose between the German and the English text. The choice is made at each
 * read, so a view need not be rebuilt when the language changes. The rows at the end tie each
 * content type to its endpoint, to the list its records come in and to the class they become.
 */
import { ContentType } from '../../core/enumerations';
import { localised } from '../../core/language/current-locale';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ContentRow } from '../content-table';
import { LabelledViewModel, NumberedDataModel } from './bases';

export class TermDataModel extends NumberedDataModel {
  sort_nr!: number;
  release!: boolean;
  deleted!: boolean;
  label_de!: string;
  label_en!: string;
  text_html_de!: string;
  text_html_en!: string;
  /**
   * Both halves are needed for `version`; `TermConfirmationViewModel` carries the same pair as
   * `versionYMD` and `versionHMS`.
   */
  version_ymd!: number;
  version_hms!: number;

  /** What a customer confirms at registration. */
  get version(): Date {
    // Date and time are two whole numbers: 20240115 with 101500 gives 15 January 2024, 10:15:00.
    return CoreUtils.GetMomentFromInt(this.version_ymd, this.version_hms);
  }
}

/** Key of the only imprint. */
export const ImpressumDMKey = 0;

export class ImpressumDataModel extends NumberedDataModel {
  text_html_de!: string;
  text_html_en!: string;
}

/** Key of the only record. */
export const ExternalLinksSettingsDMKey = 0;

export class ExternalLinksSettingsDataModel extends NumberedDataModel {
  url!: string;
  use_legal_notice!: boolean;
  legal_text_de!: string;
  legal_text_en!: string;
}

/**
 * Takes its texts under the same names as `TermDataModel`, whereas `ImpressumTermViewModel`
 * renames them.
 */
export class TermViewModel extends LabelledViewModel {
  id!: number;
  sort_nr!: number;
  text_html_de!: string;
  text_html_en!: string;

  get textHtml(): string {
    return localised(this.text_html_de, this.text_html_en);
  }
}

export class TermConfirmationViewModel extends LabelledViewModel {
  id!: number;
  versionYMD!: number;
  versionHMS!: number;
}

/** One tab of the terms screen: the imprint or a term. */
export class ImpressumTermViewModel {
  /**
   * Numbers of terms and of the imprint come from separate records, and the imprint's key is 0.
   */
  id!: number;
  sortNumber!: number;
  labelDE!: string;
  labelEN!: string;
  termHtmlContentDE!: string;
  termHtmlContentEN!: string;

  get label(): string {
    return localised(this.labelDE, this.labelEN);
  }

  get termHtmlContent(): string {
    return localised(this.termHtmlContentDE, this.termHtmlContentEN);
  }
}

export class ExternalLinksSettingsViewModel {
  url!: string;
  useLegalNotice!: boolean;
  legalTextDE!: string;
  legalTextEN!: string;

  get legalText(): string {
    return localised(this.legalTextDE, this.legalTextEN);
  }
}

export const termRows: ContentRow[] = [
  {
    type: ContentType.Impressum,
    endpoint: 'impressum/GetNewImpressum',
    list: 'impressum',
    model: ImpressumDataModel,
    synced: 'always',
  },
  {
    type: ContentType.Term,
    endpoint: 'term/GetNewTerms',
    list: 'terms',
    model: TermDataModel,
    synced: 'always',
  },
];

/**
 * Unlike the rows of the terms and the imprint, this one sets `isUnseen`.
 */
export const externalLinksRows: ContentRow[] = [
  {
    type: ContentType.ExternalLinksSettings,
    endpoint: 'externalLinksSettings/GetNewExternalLinksSettings',
    list: 'external_links_settings',
    model: ExternalLinksSettingsDataModel,
    isUnseen: true,
    synced: 'always',
  },
];
