/*
 * Answers the requests about signing in, registering and a customer's own data. An endpoint checks
 * the body first and then hands the typed values, with the caller, to a handler that works on the
 * platform's accounts, sign-ins and mailbox. Sign-ins come in three modes, nobody, anonymous phone
 * and customer, and all are answered with the same kind of token pair. Changes to a record go
 * through `accounts.change`, which also stamps it. Broken requests throw a `Refusal`, while
 * expected failures often come back as `success: false`.
 */
import type { Account } from '../accounts.ts';
import {
  between,
  filled,
  integer,
  listOf,
  nothing,
  oneOf,
  optional,
  record,
  Refusal,
  text,
  type Check,
} from '../check.ts';
import { randomToken, type SignIn } from '../sign-ins.ts';
import { endpoint, type Caller, type Endpoints } from './endpoint.ts';

const clientId = oneOf('Quendo');
const language = oneOf('de', 'en');
/**
 * Has to fit what `account/GetDeviceToken` issues, which is `device-` followed by a random token;
 * a change to the form of one needs the other.
 */
const deviceToken = /^device-[\w-]{24}$/;

/**
 * A phone's device token; browsers send none. Only its form is checked, so it survives a restart.
 */
const fingerprint: Check<string> = (value, at) => {
  if (value !== '' && !deviceToken.test(String(value))) {
    throw new Refusal(400, `${at} is not a device token`);
  }
  return value as string;
};
/**
 * Kept as plain fields and not as a finished check, so that endpoints can spread them among their
 * own.
 */
export const client = { client_id: clientId, client_fingerprint: fingerprint };

/** A number, or its text as a form delivers it. */
const gender: Check<number> = (value, at) =>
  between(0, 3)(typeof value === 'string' && value !== '' ? Number(value) : value, at);

/** What a billing address may bring; the app sends the fields that the restaurant asks for. */
const mainAddress = record({
  prefix: optional(text),
  fname: optional(text),
  name: optional(text),
  co: optional(text),
  country: optional(text),
  address: optional(text),
  addition: optional(text),
  zip_code: optional(text),
  city: optional(text),
  telephone1: optional(text),
  telephone2: optional(text),
  telephone_mobile: optional(text),
  email: optional(text),
  bday_ymd: optional(integer),
});

/**
 * Cutting the ISO text to 19 characters keeps date and time down to the second and drops the
 * milliseconds and the Z. The reader has to know that the time is UTC.
 */
function tokens({ accessToken, refreshToken, expires }: SignIn) {
  return {
    access_token: accessToken,
    expires_utc: expires.toISOString().slice(0, 19),
    refresh_token: refreshToken,
    provider: 'Quendo',
  };
}

/**
 * Trimming copes with a missing half: a first name alone gives 'Mia' without a trailing space, and
 * no name at all falls back to the mail address.
 */
function fullName({ record: { fname, name, email } }: Account): string {
  return `${fname} ${name}`.trim() || email;
}

/**
 * A phone's sign-in has an account too, but only customers are called by name; the phone stays
 * 'Anonymous'.
 */
function userName({ mode, account }: SignIn): string {
  if (account && mode === 'customer') {
    return fullName(account);
  }
  return mode === 'nobody' ? 'Nobody' : 'Anonymous';
}

function signInCustomer({ mail, password }: { mail: string; password: string }, caller: Caller) {
  const account = caller.platform.accounts.find(mail);
  // An unknown address and a wrong password get the same answer. Customers of an outside provider
  // have no password, so no text can match theirs.
  if (!account || account.password !== password) {
    throw new Refusal(400, 'Wrong address or password', 102);
  }
  // Asked only after the password was right, so a stranger does not learn that the address is
  // waiting for its confirmation.
  if (!account.activated) {
    throw new Refusal(400, 'The address is not confirmed yet', 104);
  }
  const signIn = caller.platform.signIns.open('customer', account);
  return { ...tokens(signIn), fullname: fullName(account) };
}

export const accountEndpoints: Endpoints = {
  'account/SignInNobody': endpoint(
    record({ client_id: clientId }),
    (_, { platform }) => tokens(platform.signIns.open('nobody')),
    'NobodySuccessLoginModel',
  ),
  'account/SignInAnonymous': endpoint(
    record(client),
    ({ client_fingerprint: token }, { platform }) => {
      if (token === '') {
        throw new Refusal(400, 'Only phones sign in anonymously');
      }
      // The account hangs on the device token: the first sign-in creates it, and later ones with
      // the same token find it again.
      return tokens(platform.signIns.open('anonymous', platform.accounts.ofDevice(token)));
    },
    'AnonymousSuccessLoginModel',
  ),
  'account/SignInCustomer': endpoint(
    record({ ...client, mail: text, password: text }),
    signInCustomer,
    'CustomerSuccessLoginModel',
  ),
  'account/RegisterCustomer': endpoint(
    record({
      ...client,
      language,
      mail: filled,
      password: filled,
      terms: listOf(record({ id: integer, version_ymd: integer, version_hms: integer })),
    }),
    ({ mail, password }, { platform, home }) => {
      // A taken address is an ordinary answer for the app to show, not a refused request.
      if (platform.accounts.find(mail)) {
        return { success: false };
      }
      // `add` activates accounts by default. This one has to wait for the mail, and until then
      // signing in fails with 104.
      platform.accounts.add({ mail, password, activated: false });
      platform.mailbox.sendConfirmation(mail, home);
      return { success: true };
    },
  ),
  'account/RetryVeryfication': endpoint(
    record({ ...client, language, mail: filled }),
    ({ mail }, { platform, home }) => {
      const account = platform.accounts.find(mail);
      if (account && !account.activated) {
        platform.mailbox.sendConfirmation(mail, home);
      }
      // Success means that the address is known. A confirmed customer gets `true` as well, but no
      // further mail.
      return { success: !!account };
    },
  ),
  'account/ForgotPassword': endpoint(
    record({ ...client, language, mail: filled }),
    ({ mail }, { platform, home }) => {
      const account = platform.accounts.find(mail);
      if (account) {
        platform.mailbox.sendNewPassword(mail, home);
      }
      return { success: !!account };
    },
  ),
  'account/ChangePassword': endpoint(
    record({ ...client, language, old_password: text, new_password: filled }),
    ({ old_password, new_password }, caller) => {
      const customer = caller.customer();
      // A wrong old password changes nothing and is reported with `success: false`.
      const success = customer.password === old_password;
      if (success) {
        customer.password = new_password;
      }
      return { success };
    },
  ),
  'account/logout': endpoint(nothing, (_, caller) => {
    // Ends this one sign-in only; the customer's other devices stay signed in.
    caller.platform.signIns.close(caller.signedIn());
    return {};
  }),
  'account/AnonymizeCustomer': endpoint(record({}), (_, caller) => {
    const customer = caller.customer();
    caller.platform.accounts.remove(customer);
    // The account is gone by now, so every sign-in that still points to it has to end, not just
    // the caller's.
    caller.platform.signIns.closeAllOf(customer);
    return { success: true };
  }),

  'account/GetDeviceToken': endpoint(
    record({
      client_id: clientId,
      manufacturer: text,
      model: text,
      serial: text,
      uuid: text,
      platform: text,
      version: text,
      fcm_token: text,
      language,
    }),
    () => ({ device_token: `device-${randomToken()}` }),
    'DeviceSuccessModel',
  ),
  'account/UpdateDevice': endpoint(
    record({ ...client, version: text, fcm_token: text, language }),
    ({ client_fingerprint }) => ({ device_token: client_fingerprint }),
    'DeviceSuccessModel',
  ),

  'account/GetUserInfo3': endpoint(nothing, (_, caller) => caller.account().record),
  'account/SetUserInfo': endpoint(
    record({
      version: oneOf(100),
      data: record({
        name: text,
        fname: text,
        bday_ymd: integer,
        gender,
        zip_code: text,
      }),
    }),
    ({ data }, caller) => {
      const account = caller.account();
      caller.platform.accounts.change(account, data);
      // `change` writes into this same record, so the answer already holds the new values and the
      // new stamp.
      return account.record;
    },
  ),
  'account/SetCustomerMainAddress': endpoint(
    record({ address: mainAddress }),
    ({ address }, caller) => {
      caller.platform.accounts.change(caller.account(), address);
      return {};
    },
  ),
  'account/SetCustomerFurtherAddress': endpoint(
    record({
      token: optional(text),
      address: record({
        AddresstypeID: oneOf(1),
        Addition: optional(text),
        Adress: optional(text),
        City: optional(text),
        Plz: optional(text),
        Country: optional(text),
        CusCo: optional(text),
      }),
    }),
    ({ token, address }, caller) => {
      const account = caller.account();
      const { further_addresses: known } = account.record;
      const before = known.find((entry) => entry.token === token);
      // No token means a new address. A token has to belong to a known one, or the request is
      // refused and nothing is saved.
      if (token && !before) {
        throw new Refusal(400, 'There is no such address');
      }
      // A field that is left out keeps its old value, while an empty text clears it. With a known
      // token and only `City: 'Bonn'`, street and zip stay as they were.
      const saved = {
        token: token || randomToken(),
        address_type: 1 as const,
        co: address.CusCo ?? before?.co ?? '',
        address: address.Adress ?? before?.address ?? '',
        addition: address.Addition ?? before?.addition ?? '',
        zip: address.Plz ?? before?.zip ?? '',
        city: address.City ?? before?.city ?? '',
        country: address.Country ?? before?.country ?? '',
        telefon: '',
      };
      // Builds a new list in both cases: an edited address keeps its position, a new one goes to
      // the end.
      caller.platform.accounts.change(account, {
        further_addresses: token
          ? known.map((entry) => (entry.token === token ? saved : entry))
          : [...known, saved],
      });
      return {};
    },
  ),
  'account/RemoveCustomerFurtherAddress': endpoint(
    record({ token: filled }),
    ({ token }, caller) => {
      const account = caller.account();
      const { further_addresses: known } = account.record;
      const left = known.filter((entry) => entry.token !== token);
      // Equal lengths mean that the filter removed nothing, so the token was unknown and the
      // record stays untouched.
      if (left.length === known.length) {
        return { success: false, error: 'There is no such address' };
      }
      caller.platform.accounts.change(account, { further_addresses: left });
      return { success: true, error: '' };
    },
  ),
  'account/SetCustomerArtikelTags': endpoint(
    record({ tags_liked: listOf(integer), tags_disliked: listOf(integer) }),
    ({ tags_liked, tags_disliked }, caller) => {
      // Both lists replace the old ones as a whole, so the app has to send all tags and not just
      // the changed ones.
      caller.platform.accounts.change(caller.account(), {
        tag_liked_ids: tags_liked,
        tag_disliked_ids: tags_disliked,
      });
      return {};
    },
  ),
};

/**
 * The form for renewing needs both old tokens, since `renew` is given the two together.
 */
const refresh = record({
  ...client,
  grant_type: oneOf('refresh_token'),
  access_token: filled,
  refresh_token: filled,
});

/** Exchanges old tokens for new ones. */
export function renewTokens(body: unknown, { platform }: Caller): object {
  const { access_token, refresh_token } = refresh(body, 'The form');
  const signIn = platform.signIns.renew(access_token, refresh_token);
  return { token_type: 'bearer', ...tokens(signIn), user_name: userName(signIn) };
}
