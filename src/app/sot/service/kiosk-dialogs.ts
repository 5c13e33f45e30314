import { InjectionToken, Type } from '@angular/core';
import type { SOTRecommendationViewModel } from './models/item-group-view-model';
import type { SOTMenuEntry } from './models/recipe-linking-view-model';
import type { SOTProductTagViewModel } from './models/tag-view-model';

/**
 * The components that the kiosk opens as dialogs. Each has its data, if any, from the CDK's
 * `DIALOG_DATA`, closes through its `DialogRef`, and has whatever else it needs from `SOTService`.
 */
export interface KioskDialogComponents {
  /** Takes `SimpleMessageDialogData`. */
  message: Type<unknown>;
  /** Takes nothing; only its opener closes it. */
  loader: Type<unknown>;
  /** Takes `CountdownDialogData`, gives a `StillThereAnswer`. */
  countdown: Type<unknown>;
  /** Takes and gives nothing. */
  cardlimit: Type<unknown>;
  /** Takes nothing, gives the pager's digits as text, or nothing. */
  numberPad: Type<unknown>;
  /** Takes the number of digits, gives the code as text, or nothing. */
  couponNumberPad: Type<unknown>;
  /** Takes `TipDialogData`, gives the percent. */
  tip: Type<unknown>;
  /** Takes `SingleProductDialogData`, gives nothing. */
  singleProduct: Type<unknown>;
  /** Takes `ProductDialogData`, gives nothing. */
  recommendation: Type<unknown>;
  /** Takes `ProductTagFilterDialogData`, gives the chosen tag ids. */
  tagFilter: Type<unknown>;
  /** Takes nothing, gives "yes" or "no". Nothing opens it yet. */
  age: Type<unknown>;
}

export const KIOSK_DIALOGS = new InjectionToken<KioskDialogComponents>('KIOSK_DIALOGS');

/** The id of the element that gives a dialog its name for those who cannot see it. */
export function dialogTitleId(dialog: { id: string }): string {
  return `${dialog.id}-title`;
}

export interface SimpleMessageDialogButton {
  langkey?: string;
  /** Closes the dialog with the button's result. */
  onClick?(dialog: { close(result?: string): void }): void;
  style?: string;
}

export interface SimpleMessageDialogData {
  /** One paragraph for each key. */
  langkey: string | string[];
  buttons?: SimpleMessageDialogButton[];
  /** The button with the style "action", or its index. */
  default_button?: number | SimpleMessageDialogButton;
  /** Missing: side by side. */
  buttons_in_row?: boolean;
}

export interface CountdownDialogData {
  /** In seconds. */
  timeout?: number;
}

export type StillThereAnswer = 'yes' | 'no' | 'timeout';

export interface TipDialogData {
  basketprice: number;
}

export interface SingleProductDialogData {
  product: SOTMenuEntry;
  is_info_type: boolean;
}

export interface ProductDialogData {
  recommendations: Pick<SOTRecommendationViewModel, 'title' | 'products'>[];
  isItemTagEnabled: boolean;
}

export interface ProductTagFilterDialogData {
  productTags: SOTProductTagViewModel[];
  selectedProductTags: number[];
}
