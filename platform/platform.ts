import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { text as readText } from 'node:stream/consumers';
import { Refusal } from './check.ts';
import { contentEndpoints } from './content-endpoints.ts';
import { ContentStore } from './content.ts';
import { demoCompany } from './data/index.ts';
import { sendProductFile } from './product-files.ts';
import { SignIns, type SignIn, type SignInMode } from './sign-ins.ts';
import { stampOf } from './stamps.ts';

/** Everything the app talks to, for one demo company, in memory. */
export class Platform {
  readonly content = new ContentStore();
  readonly signIns = new SignIns();

  constructor() {
    demoCompany().forEach((seed) => this.content.put(seed));
  }

  listen(port: number, host: string): Promise<Server> {
    return new Promise((resolve, reject) => {
      const server = createServer((request, response) => void this.answer(request, response));
      server.once('error', reject).listen(port, host, () => resolve(server));
    });
  }

  private async answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const { pathname, search } = new URL(request.url ?? '/', 'http://platform');
    try {
      if (pathname === '/') {
        response.writeHead(302, { Location: '/webshop/' + search }).end();
      } else if (pathname.startsWith('/api/')) {
        const body = await readText(request);
        const data = this.api(pathname.slice(5), body, request.headers.authorization);
        response.writeHead(200, { 'Content-Type': 'application/json' }).end(JSON.stringify(data));
      } else if (!(await sendProductFile(decodeURIComponent(pathname), response))) {
        throw new Refusal(404, 'There is nothing here');
      }
    } catch (error) {
      const { status, code, message } =
        error instanceof Refusal ? error : new Refusal(500, String(error));
      console.error(`${request.method} ${pathname}: ${status} ${message}`);
      response
        .writeHead(status, { 'Content-Type': 'application/json' })
        .end(JSON.stringify({ code, status: message }));
    }
  }

  private api(path: string, body: string, authorization: string | undefined): unknown {
    const signInMode = /^account\/SignIn(Nobody|Anonymous|Customer)$/.exec(path)?.[1];
    if (signInMode) {
      const mode = signInMode.toLowerCase() as SignInMode;
      return {
        data_type: signInMode + 'SuccessLoginModel',
        data: tokensOf(this.signIns.open(mode, 'somebody')),
      };
    }
    const signIn = this.signIns.of(authorization);
    const endpoint = contentEndpoints[path];
    if (!endpoint) {
      throw new Refusal(404, 'Unknown request');
    }
    const { changes_since_ymd, changes_since_hms, tes_cus_nr, sortiment } = parse(body);
    const { ymd, hms } = stampOf(new Date());
    const key = [tes_cus_nr, sortiment, signIn?.owner].find((part) => part !== undefined);
    return {
      data_type: endpoint.list,
      data: {
        request_at_ymd: ymd,
        request_at_hms: hms,
        [endpoint.list]: this.content.changes(
          endpoint.type,
          key === 'somebody' ? undefined : String(key ?? ''),
          Number(changes_since_ymd),
          Number(changes_since_hms),
        ),
      },
    };
  }
}

function parse(body: string): Record<string, unknown> {
  return body.startsWith('{') ? JSON.parse(body) : Object.fromEntries(new URLSearchParams(body));
}

function tokensOf({ accessToken, refreshToken, expires }: SignIn): object {
  return {
    access_token: accessToken,
    expires_utc: expires.toISOString().slice(0, 19),
    refresh_token: refreshToken,
    provider: 'Quendo',
  };
}
