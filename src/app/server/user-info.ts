/** One delivery address of the customer. */
export class CustomerFurtherAddress {
  /** Identifies the address at the backend. */
  token!: string;
  address_type!: number;
  co!: string;
  address!: string;
  addition!: string;
  zip!: string;
  city!: string;
  country!: string;
  telefon!: string;
}

/** The customer record as the app keeps it. Everything but the first three comes from the backend. */
export class UserInfo {
  /** Filled from the backend at least once. */
  loaded = false;
  /** The guest changed personal data that still has to be sent. */
  need_upload = false;
  /** Test users also see what is released but not yet public. */
  is_testuser = false;

  prefix!: string;
  fname!: string;
  name!: string;
  bday_ymd!: number;
  gender!: number;
  email!: string;
  is_company!: boolean;
  login_provider!: string;

  co!: string;
  address!: string;
  addition!: string;
  zip_code!: string;
  city!: string;
  country!: string;

  telephone1!: string;
  telephone2!: string;
  telephone_mobile!: string;
  fax!: string;
  telephone1_start_time!: string;
  telephone1_end_time!: string;
  telephone2_start_time!: string;
  telephone2_end_time!: string;

  card_number!: string;
  card_url!: string;
  /** Price level; -1 or empty: none. */
  pe!: number;
  /** In percent. */
  discount!: number;

  tag_liked_ids!: number[];
  tag_disliked_ids!: number[];

  changed_at_ymd!: number;
  changed_at_hms!: number;
  changed_by!: string;

  further_addresses?: CustomerFurtherAddress[];
}
