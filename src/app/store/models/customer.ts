import { ContentType, Gender, InputFieldType } from '../../core/enumerations';

export enum AddressType {
  /** The billing address, part of the customer record itself. */
  Main = 0,
  Delivery = 1,
}

/** The names are the backend's own. */
export interface FurtherAddressChange {
  AddresstypeID: AddressType.Delivery;
  CusCo?: string;
  Adress?: string;
  Addition?: string;
  Plz?: string;
  City?: string;
  Country?: string;
}

/** One input of a form that the settings put together. */
export interface CustomerInputFieldViewModel {
  /** Names the control and the member that it edits. */
  fieldName: string;
  isRequired: boolean;
  fieldType: InputFieldType;
}

export interface UserInfoViewModel {
  name: string;
  fname: string;
  email: string;
}

/** What an address form edits. A new address has no id yet. */
export interface UserAddressViewModel {
  id?: string;
  co?: string;
  address?: string;
  addition?: string;
  zip_code?: string;
  city?: string;
  country?: string;
}

export type UserFurtherAddressViewModel = Required<UserAddressViewModel>;

export interface UserDetailInfoViewModel extends Omit<UserFurtherAddressViewModel, 'id'> {
  fname: string;
  name: string;
  bday_ymd: number;
  gender: Gender;
  email: string;
  telephone1: string;
  telephone_mobile: string;
  furtherAddress?: UserFurtherAddressViewModel[];
}

/** How many things of one kind the guest likes. */
export interface UserLikeContentViewModel {
  contentType: ContentType;
  /** The kind's name, and its entry in the text group "phUserLike_ContentType". */
  contentkey: keyof typeof ContentType;
  count: number;
  /** In the current language; none for a kind that guests know by no name. */
  readonly contentName?: string;
}
