import { Service } from '@angular/core';
import { forgetExternLogin } from '../../server/quendo-server-auth';

const name = 'extern_login';

/** Takes the result out of a query such as "?a=1"; the other values stay as they are written. */
function split(query: string): [result: string | null, rest: string] {
  const rest = query.replace(new RegExp(`([?&])${name}=[^&]*&?`, 'g'), '$1');
  return [new URLSearchParams(query).get(name), rest.replace(/[?&]$/, '')];
}

/**
 * A sign-in at another provider returns with its tokens in the address, before or after the "#".
 * They leave it before the router, which would write them back, has seen it.
 */
@Service()
export class ExternLoginReturn {
  private result: string | null;

  constructor() {
    const [route] = location.hash.split('?');
    const [inPage, search] = split(location.search);
    const [inRoute, query] = split(location.hash.slice(route.length));
    this.result = inPage ?? inRoute;
    if (this.result !== null) {
      history.replaceState(history.state, '', location.pathname + search + route + query);
    } else {
      forgetExternLogin();
    }
  }

  /** Returns the result once; later calls give null. */
  take(): string | null {
    const { result } = this;
    this.result = null;
    return result;
  }
}
