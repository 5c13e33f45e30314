/*
 * Starts the platform from the command line. It reads products and options, ends early for help or
 * an unknown product, and otherwise serves on the given host and port. If the kiosk was asked for,
 * its bridge starts next and its port is added to the kiosk's address, which has to happen before
 * the addresses are printed. A failed start ends with an explanation and, for a busy port, with a
 * command that would serve on another local address.
 */
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { createServer } from 'node:net';
import { parseArgs } from 'node:util';
import { usualBridgePort } from './bridge/bridge.ts';
import { startPlatform } from './server.ts';

const usage = `npm run platform -- [webshop] [app] [plavo] [sot] [all] [--host localhost] [--port 8000] [--quiet]

Serves the built products together with everything they talk to, for the demo company Brivola.
Nothing is kept: each start begins afresh. Only port 8000 serves plain http to the app, so several
platforms side by side take one host each: --host 127.0.0.2, 127.0.0.3, …

Customers     emma@brivola.example, with orders and favourites
              jonas@brivola.example, who also sees drafts and pays 15 % less
              Their password is lecker123. Or register: the mails arrive at /mail/
              A sign-in through another provider begins at /providers/

Vouchers      111122223333444455 holds 25 €; 123456789012345678 holds 12,50 € and takes 10 % off

Kiosk         loc=4711 or 4712; pay_card=1 in place of the other two pays by operation card. The
              bridge answers by itself after a moment; the coupon codes are 1234, 2468 and
              those of the app's coupons.

Steering      POST /control/reset      the demo company as shipped
              GET  /control/requests   what the app has sent, ?path=news/GetNewNews or ?path=like/
              POST /control/records    {type, key?, records, replace?} of a content type
              POST /control/answers    {path, times?, delay?, status?, body?, drop?} for the next ones
              POST /control/customers  {mail, password, activated?, record?}
              POST /control/vouchers   {cardnumber, balance?, balance_bonus?, discount_bonus?}
              GET  /control/bridge     the kiosk's bridge: its port, and the frames it took or refused
              POST /control/bridge     {running?, port?, automatic?, pace?, location?, send?: [frames]}
              POST /control/tokens     {seconds?} that new sign-ins last
              GET, POST /control/device: the simulated phone

Tables        Codes are B, a location's last two digits and a table: B1101 to B1112, B2101 … Below,
              CODE is that of a table or a group, GUEST a user token, and a dish is
              {name, price in cents, amount?, product_id?, vat?, menu_course?, freetext?, owner?}
              GET  /control/tables         tables, devices and their calls, service calls, notices
              POST /control/tables         {kitchen?, pos?} switch these on and off
                                           {refuse: n} connections, {drop: true, forget?} lines
                                           {event, args?, location?} to the devices
                                           {method, times?, delay?, result?, error?} for the next calls
              POST /control/tables/seat    {code, nickname, group_name?} seats a guest
              POST /control/tables/call    {guest, method, args?} calls the hub as that guest
              POST /control/tables/basket  {guest, dishes}
              POST /control/tables/items   {code, dishes} puts them on the bill
              POST /control/tables/state   {code, state, ids?, at?: {ymd, hms}}; 30 is ready
              POST /control/tables/pay     {guest} pays what the guest has selected
              POST /control/tables/close   {code}`;

/**
 * Paths below the home address. The kiosk's entry changes once its bridge runs, so read it only
 * when it is needed.
 */
const starts: Record<string, string> = {
  webshop: 'webshop/',
  app: 'app/',
  plavo: 'plavo/',
  sot: 'sot/?loc=4711&pay_ec=1&pay_pos=1',
};

/**
 * Unknown options throw here, outside the try block below. The port stays a string and is
 * converted where it is used.
 */
const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    host: { type: 'string', default: 'localhost' },
    port: { type: 'string', default: '8000' },
    quiet: { type: 'boolean', default: false },
    // Ends at once: only says whether it could serve. `npm start` asks this before it builds.
    check: { type: 'boolean', default: false },
    help: { type: 'boolean', default: false },
  },
});
const { host, port, quiet, check, help } = options;
/**
 * Named products keep the order in which they were typed, and the first one decides where "/"
 * leads.
 */
const products = positionals.includes('all') ? Object.keys(starts) : positionals;
/**
 * Checks own keys only, so a word like "toString" counts as unknown.
 */
const stranger = products.find((name) => !Object.hasOwn(starts, name));
// An unknown product wins over --help: the message comes before the usage, and the exit code is 1.
if (help || stranger) {
  console.log(stranger ? `There is no product ${stranger}.\n\n${usage}` : usage);
  process.exit(stranger ? 1 : 0);
}

/**
 * The web shop is only a default for serving; the list of named products stays empty.
 */
const served = products.length ? products : ['webshop'];

/** Where "/" leads: to the product that was named first. */
function startPage(query: string): string {
  // Read at each call, so the bridge port added later is included. The query brings its own "?":
  // "?loc=4712" gives "/sot/?loc=4712&loc=4711&…", where the caller's value comes first. The
  // replacement is a function so that "$" in a query isn't taken as a pattern.
  const start = `/${starts[served[0]]}`;
  // The kiosk needs its own parameters, too. Of two with one name, the first counts.
  return query && start.includes('?') ? start.replace('?', () => `${query}&`) : start + query;
}

/** Serves the same on another address of this machine, where no program has the port. */
async function commandBeside(): Promise<string | undefined> {
  for (const other of ['127.0.0.2', '127.0.0.3', '127.0.0.4']) {
    const server = createServer().listen(Number(port), other);
    // Success gives an array and failure the error's code, so the comparison below is true only
    // for a port in use.
    const failure = await once(server, 'listening').catch(({ code }) => code);
    // The server was only a probe, and the port must be free again for the suggested command.
    server.close();
    // Other failures count as usable too, since an address that is merely not set up can be added
    // with the command below.
    if (failure !== 'EADDRINUSE') {
      // A Mac has only 127.0.0.1 until another address is added.
      const before = process.platform === 'darwin' ? `sudo ifconfig lo0 alias ${other} && ` : '';
      return `${before}${['npm start --', ...positionals].join(' ')} --host ${other}`;
    }
  }
  return undefined;
}

async function explain({ code, message }: NodeJS.ErrnoException): Promise<string> {
  // Other addresses are tried only when the port is taken; for other errors they would be no
  // answer.
  if (code !== 'EADDRINUSE') {
    return `Cannot serve on ${host}:${port}: ${message}`;
  }
  const command = await commandBeside();
  const wayOut = command ? `End it, or serve beside it:\n  ${command}` : 'End it first.';
  return `Another program uses port ${port} on ${host}, perhaps an earlier start. ${wayOut}`;
}

try {
  const { bridge } = await startPlatform(Number(port), host, startPage);
  // Reaching this point means that serving worked, so the exit code is 0. A failure goes through
  // the catch block and gives 1.
  if (check) {
    process.exit();
  }
  // Those who run quiet platforms side by side start each one's bridge themselves.
  if (products.includes('sot') && !quiet) {
    // If the usual port can't be had, 0 lets the system choose a free one. The port is therefore
    // read from the bridge after the start.
    await bridge.start(usualBridgePort).catch(() => bridge.start(0));
    starts['sot'] += `&port=${bridge.port}`;
  }
} catch (error) {
  // A bridge that fails on both attempts lands here as well and ends the program.
  console.error(await explain(error as Error));
  process.exit(1);
}

const home = `http://${host}:${port}/`;
// Quiet mode prints the bare address and nothing else.
if (quiet) {
  console.log(home);
} else {
  for (const product of served) {
    // Looked up relative to this module, not the working directory. A missing build only adds a
    // hint; the platform is serving already.
    const isBuilt = existsSync(new URL(`../dist/${product}/index.html`, import.meta.url));
    console.log(
      `${product.padEnd(8)} ${home}${starts[product]}${isBuilt ? '' : `  (first: npm run build -- ${product})`}`,
    );
  }
  // The link opens the web shop; in the phone app, the code is typed.
  if (served.includes('webshop')) {
    console.log(
      `Sit down with the table code B2101, or: ${home}webshop/?type=QRcodescanner&QRcode=B2101`,
    );
  } else if (served.includes('app')) {
    console.log('Sit down with the table code B2101.');
  }
  // Left out when the kiosk is served alone.
  if (served.some((product) => product !== 'sot')) {
    console.log('Sign in as emma@brivola.example, lecker123.');
  }
  console.log('More: npm run platform -- --help');
}
