// Puts the company's content into the phone build, as the app itself stores it: on the first start
// phones show it at once, also without a network, and ask only for what has changed since. The demo
// company's comes from the local platform, any other's from its backend.
import { mkdirSync, writeFileSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { pathToFileURL } from 'node:url';
import { startPlatform } from '../platform/server.ts';

interface Seed {
  /** Path below "api/". */
  endpoint: string;
  /** The reply's member that holds the records. */
  list: string;
  /** The record's member that is its key, if not `id`. */
  key?: string;
}

const seeds: Record<string, Seed> = {
  event: { endpoint: 'event/GetNewEvents', list: 'events' },
  external_links_settings: {
    endpoint: 'externalLinksSettings/GetNewExternalLinksSettings',
    list: 'external_links_settings',
  },
  home_prio_tile: { endpoint: 'homecontent/GetNewHomePrioTiles', list: 'home_prio_tiles' },
  home_slider: { endpoint: 'homecontent/GetNewHomeSliders', list: 'home_sliders' },
  home_tile: { endpoint: 'homecontent/GetNewHomeTiles', list: 'home_tiles' },
  impressum: { endpoint: 'impressum/GetNewImpressum', list: 'impressum' },
  item_group: { endpoint: 'menu/GetNewItemGroups', list: 'item_groups' },
  location: { endpoint: 'location/GetNewLocations2', list: 'locations', key: 'tes_cus_nr' },
  menu_settings: { endpoint: 'menu/GetNewMenuSettings2', list: 'settings' },
  navigation: { endpoint: 'navigation/GetNewNavigation', list: 'navigation', key: 'content_type' },
  news: { endpoint: 'news/GetNewNews', list: 'news' },
  settings: { endpoint: 'settings/GetNewSettings', list: 'settings' },
  webshop_settings: { endpoint: 'webshop/GetNewWebshopSettings2', list: 'settings' },
};

interface Reply {
  request_at_ymd: number;
  request_at_hms: number;
}

export async function seedPhoneBuild(
  output: string,
  { BaseURI, ClientID }: { BaseURI: string; ClientID: string },
  isDemo: boolean,
): Promise<void> {
  const target = pathToFileURL(`${output}/assets/store/`);
  const platform = isDemo ? await startPlatform(0, 'localhost') : undefined;
  const backend = platform
    ? `http://localhost:${(platform.address() as AddressInfo).port}/`
    : BaseURI;

  async function post(path: string, body: object, token?: string) {
    const response = await fetch(`${backend}api/${path}`, {
      method: 'POST',
      headers: {
        'Content-Type': 'application/json',
        ...(token && { Authorization: `Bearer ${token}` }),
      },
      body: JSON.stringify(body),
    });
    if (!response.ok) {
      throw new Error(`${response.url}: ${response.status}`);
    }
    return (await response.json()).data;
  }

  const { access_token: token } = await post('account/SignInNobody', { client_id: ClientID });
  mkdirSync(new URL('product/', target), { recursive: true });

  /** One document as the app's stores write it. */
  function write(name: string, reply: Reply, records: Record<string, unknown>[], key = 'id'): void {
    const document = {
      last_sync_at_ymd: reply.request_at_ymd,
      last_sync_at_hms: reply.request_at_hms,
      data_models: Object.fromEntries(
        records.map((record) => [record[key], { DM_iPE: 0, ...record }]),
      ),
    };
    // The demo's records name the address under which the platform was started.
    const text = JSON.stringify(document).replaceAll('http://localhost:0/', BaseURI);
    writeFileSync(new URL(`${name}.json`, target), text);
  }

  const everything = { changes_since_ymd: 19000101, changes_since_hms: 0 };
  const replies = Object.fromEntries(
    await Promise.all(
      Object.entries(seeds).map(async ([name, { endpoint, list, key }]) => {
        const reply = await post(endpoint, everything, token);
        write(name, reply, reply[list], key);
        return [name, reply[list]];
      }),
    ),
  );

  // Product details are kept one by one.
  const [{ locations }] = replies['menu_settings'];
  const [{ ordertypes }] = replies['webshop_settings'];
  const sortiments = [
    ...new Set(ordertypes.map(({ sortiment }: { sortiment: string }) => sortiment)),
  ];
  for (const tes_cus_nr of locations) {
    const body = { ...everything, tes_cus_nr, sortiments };
    const reply = await post('menu/GetAllNewProductDetails3', body, token);
    for (const details of reply.product_details) {
      write(`product/${details.id}`, reply, [details]);
    }
  }
  platform?.close();
}
