import type { ServerResponse } from 'node:http';
import type { Account } from './accounts.ts';
import { filled, oneOf, optional, record, Refusal, text } from './check.ts';
import { client } from './api/account.ts';
import { redirect, type Exchange, type Handler } from './exchange.ts';

const signs: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
/**
 * One pass over the text, so the "&" of an inserted entity isn't escaped again. Single quotes stay
 * as they are, so values belong in double-quoted attributes.
 */
const escape = (value: string) => value.replace(/[&<>"]/g, (sign) => signs[sign]);

/** Markup in which every inserted text is escaped; markup made the same way stays as it is. */
class Markup {
  readonly source: string;
  constructor(source: string) {
    // Nothing is escaped here; pass only finished markup, and let html wrap plain text.
    this.source = source;
  }
}

export function html(
  parts: TemplateStringsArray,
  ...values: (string | Markup | Markup[])[]
): Markup {
  // Lists are joined without a separator, and each element is treated by the same rule.
  const sourceOf = (value: string | Markup | Markup[]): string =>
    Array.isArray(value)
      ? value.map(sourceOf).join('')
      : value instanceof Markup
        ? value.source
        : escape(value);
  // Without a start value, reduce begins with the first part and index 1, so values[index - 1] is
  // the value between the two parts: "<p>", then the value, then "</p>".
  return new Markup(parts.reduce((text, part, index) => text + sourceOf(values[index - 1]) + part));
}

export function sendPage(response: ServerResponse, title: string, content: Markup): void {
  const page = html`<!doctype html>
    <html lang="de">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>${title}</title>
      <style>
        body {
          max-width: 34rem;
          margin: 12vh auto;
          padding: 0 1rem;
          font: 1.1rem/1.5 system-ui;
          color: #2b2a26;
          background: #f6f3ec;
        }
        a,
        button {
          font: inherit;
          color: #3c6a00;
        }
      </style>
      <h1>${title}</h1>
      ${content}
    </html>`;
  response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8' }).end(page.source);
}

/** What stands in for the map service: it names the place that was asked for. */
const maps: Handler = ({ response, url: { searchParams: query } }) => {
  // A starting point makes it a route; otherwise only the place is named. The destination is taken
  // from the first of three parameters that is present.
  const from = query.get('saddr');
  const to = query.get('daddr') ?? query.get('query') ?? query.get('q') ?? '';
  sendPage(
    response,
    'Karten',
    html`<p>${from ? `Route von ${from} nach ${to}` : to}</p>
      <p>Hier öffnet sich bei den Gästen der Kartendienst.</p>`,
  );
};

/** The restaurant's own pages, such as catering and table reservation. */
const website: Handler = ({ response, url }) => {
  // "/web/catering" gives the title "Brivola Catering". A path that doesn't match leaves the name
  // empty.
  const [, name = ''] = /\/web\/(\w+)$/.exec(url.pathname) ?? [];
  sendPage(
    response,
    `Brivola ${name.slice(0, 1).toUpperCase()}${name.slice(1)}`,
    html`<p>Hier steht bei den Gästen die Webseite des Restaurants.</p>`,
  );
};

const store: Handler = ({ response, url }) =>
  sendPage(
    response,
    url.pathname.endsWith('ios') ? 'App Store' : 'Play Store',
    html`<p>Hier steht bei den Gästen die Seite der App.</p>`,
  );

const providers = ['Google', 'Facebook', 'Twitter'];

const externalRequest = record({
  ...client,
  provider: oneOf(...providers),
  response_type: oneOf('token'),
  redirect_uri: filled,
  /** The guest has said yes on the page. */
  agreed: optional(text),
});

/** The provider's own page, which sends the guest back with the tokens of a customer. */
const externalSignIn: Handler = ({ platform, response, url }) => {
  const query = url.searchParams;
  const { provider, redirect_uri, agreed } = externalRequest(
    Object.fromEntries(query),
    'The query',
  );
  // A relative address is resolved against this request, so "/" leads to the root of the same
  // origin.
  const back = new URL(redirect_uri, url);
  // The tokens travel in the address itself, so another origin would receive them.
  if (back.origin !== url.origin) {
    throw new Refusal(400, 'Tokens go back only to where the app is served');
  }
  // Presence counts, not content: the link on the page repeats the whole query and adds this
  // parameter, which brings the guest back here and past this step.
  if (agreed === undefined) {
    const agreement = new URLSearchParams([...query, ['agreed', '']]);
    sendPage(
      response,
      provider,
      html`<p>Brivola möchte wissen, wer Du bist.</p>
        <p><a href="?${agreement.toString()}">Weiter als Mika Sommer</a></p>
        <p><a href="${back.href}">Abbrechen</a></p>`,
    );
    return;
  }
  // Each provider leads to a customer of its own, who is created at the first sign-in and found
  // again at later ones.
  const mail = `mika@${provider.toLowerCase()}.example`;
  const account =
    platform.accounts.find(mail) ??
    platform.accounts.add({
      mail,
      record: { fname: 'Mika', name: 'Sommer', login_provider: provider },
    });
  const { accessToken, refreshToken, expires } = platform.signIns.open('customer', account);
  // The times are cut after the seconds, at 19 characters, which drops the milliseconds and the
  // "Z".
  const result = {
    provider,
    access_token: accessToken,
    refresh_token: refreshToken,
    registered: 'True',
    issued_utc: new Date().toISOString().slice(0, 19),
    expires_utc: expires.toISOString().slice(0, 19),
    user_name: 'Mika',
  };
  // The pairs are joined without percent-encoding and then packed as Base64 into one parameter.
  // Setting it through searchParams encodes the "+", "/" and "=" that Base64 may contain.
  const pairs = Object.entries(result).map(([name, value]) => `${name}=${value}`);
  back.searchParams.set('extern_login', Buffer.from(pairs.join('&')).toString('base64'));
  redirect(response, back.href);
};

/** Begins a sign-in at a provider as the app does, which has buttons for it only for developers. */
const providerChoice: Handler = ({ response }) => {
  const links = providers.map((provider) => {
    const query = new URLSearchParams({
      provider,
      response_type: 'token',
      client_id: 'Quendo',
      client_fingerprint: '',
      redirect_uri: '/',
    });
    // Runs on the click, before the browser follows the link, so the provider's name is already
    // stored when the guest comes back.
    const begin = `sessionStorage.setItem('quendoExternLogin', '${provider}')`;
    return html`<p>
      <a href="/api/account/ExternalLogin?${query.toString()}" onclick="${begin}"
        >Über ${provider} anmelden</a
      >
    </p>`;
  });
  sendPage(response, 'Anmelden', html`${links}`);
};

/** Where people read what the platform would have mailed to them. */
const inbox: Handler = ({ platform, response }) => {
  const mails = platform.mailbox.mails.map(
    ({ to, subject, text, link }) =>
      html`<h2>${subject}</h2>
        <p>An ${to}</p>
        <p>${text}</p>
        <p><a href="${link}">${subject}</a></p>`,
  );
  sendPage(response, 'Post', mails.length ? html`${mails}` : html`<p>Keine Mails.</p>`);
};

/** The account whose owner followed a link from a mail. */
function accountBehind({ platform, url }: Exchange): Account {
  // Leads from the key to the mail address and from there to the account. A receiver without an
  // account ends in the 404.
  const receiver = platform.mailbox.receiverOf(url.searchParams.get('key') ?? '');
  const account = platform.accounts.find(receiver ?? '');
  if (!account) {
    throw new Refusal(404, 'This link is no longer valid');
  }
  return account;
}

const confirmation: Handler = (exchange) => {
  // Opening the link is enough, and opening it again changes nothing more.
  accountBehind(exchange).activated = true;
  sendPage(
    exchange.response,
    'Danke!',
    html`<p>Deine Adresse ist bestätigt. In der App geht es weiter.</p>`,
  );
};

const newPassword: Handler = (exchange) => {
  // Looked up before the methods part ways, so showing the form needs a valid key just as saving
  // does. The form has no action and therefore posts to the same address, key included.
  const account = accountBehind(exchange);
  if (exchange.request.method === 'POST') {
    account.password = record({ password: filled })(exchange.body, 'The form').password;
    sendPage(exchange.response, 'Gespeichert', html`<p>Ab jetzt gilt Dein neues Passwort.</p>`);
    return;
  }
  sendPage(
    exchange.response,
    'Neues Passwort',
    html`<form method="post">
      <input type="password" name="password" aria-label="Neues Passwort" required />
      <button>Speichern</button>
    </form>`,
  );
};

/** Pages beside the app: those of others that it leads to, and the guests' mailbox. */
export const outsidePages: Record<string, Handler> = {
  '/maps': maps,
  '/store/': store,
  '/web/': website,
  '/api/account/ExternalLogin': externalSignIn,
  '/providers/': providerChoice,
  '/mail/confirm': confirmation,
  '/mail/password': newPassword,
  '/mail/': inbox,
};
