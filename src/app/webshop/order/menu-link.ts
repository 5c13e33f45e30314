import { WebShopMode } from '../../core/enumerations';
import { forgetStartParameters } from '../../shell/routing/start-parameters';

/**
 * The location of a link that only shows a menu, "?type=jump&ser=0&loc=4711". Without a basket
 * nothing else would bring the menu back after a reload, so the link stays in the address.
 */
export function linkedMenu(): number | null {
  const query = new URLSearchParams(location.search);
  const isMenuOnly = query.get('type') === 'jump' && query.get('ser') === `${WebShopMode.Viewing}`;
  const id = Number(query.get('loc'));
  return isMenuOnly && id > 0 ? id : null;
}

/**
 * For a link that has been followed or given up. One that found no connection is still in the
 * address when the guest chooses a service.
 */
export function leaveLink(): void {
  if (new URLSearchParams(location.search).get('type') === 'jump') {
    forgetStartParameters('type', 'ser', 'loc');
  }
}
