/*
 * Answers questions about the groups at tables out of `platform.tables.seating`, which holds all
 * the state used here. A group is found by its code, a table by its location and number. The same
 * lookup by code serves a reply for the app and a redirect into the shop.
 */
import { filled, integer, listOf, record, Refusal, text } from '../check.ts';
import { redirect, type Handler } from '../exchange.ts';
import { endpoint, type Endpoints } from './endpoint.ts';

/** Requests about groups that a guest makes before connecting to the hub. */
export const groupEndpoints: Endpoints = {
  'webshop/GetGroupcodeInfo': endpoint(record({ code: text }), ({ code }, { platform }) => {
    const { seating } = platform.tables;
    // May find nothing; the reply then has `valide` false, location 0 and empty texts instead of
    // an error.
    const table = seating.groupWith(code);
    return {
      valide: !!table,
      location: table?.location ?? 0,
      table_no: table?.number ?? '',
      group_name: table?.group?.name ?? '',
      group_creator: table?.group?.creator ?? '',
      is_full: !!table && seating.isFull(table),
    };
  }),
  'webshop/GetTableGroupInfo': endpoint(
    record({ location: integer, table_no: filled }),
    ({ location, table_no }, { platform }) => {
      const { seating } = platform.tables;
      // Comes before `groupInfo` and `propose`, so an unknown table gets a 404 and no names.
      if (!seating.codeOf(location, table_no)) {
        throw new Refusal(404, 'There is no such table');
      }
      return { ...seating.groupInfo(location, table_no), group_names: seating.propose(location) };
    },
  ),
  'webshop/ReleaseGroupNames': endpoint(
    record({ location: integer, names: listOf(text) }),
    ({ location, names }, { platform }) => {
      platform.tables.seating.release(location, names);
      return { success: true };
    },
  ),
};

/** Opens an invitation link in the shop, also when its group is gone: the shop tells the guest. */
export const openInvitation: Handler = ({ platform, response, url }) => {
  // '/group/ab12' gives 'ab12'. The cut goes by length alone, so the route must begin with this
  // prefix.
  const groupcode = url.pathname.slice('/group/'.length);
  const table = platform.tables.seating.groupWith(groupcode);
  const query = new URLSearchParams({
    type: 'groupcode',
    loc: String(table?.location ?? 0),
    groupcode,
    groupname: table?.group?.name ?? '',
    groupcreator: table?.group?.creator ?? '',
  });
  redirect(response, `/webshop/?${query}`);
};
