// Live reload of one product on port 8000 of a host, the local platform behind it on port 8001.
import { spawn } from 'node:child_process';

const [product, host] = process.argv.slice(2);
const platform = spawn(
  'node',
  ['--watch', 'platform/main.ts', product, '--host', host, '--port', '8001'],
  { stdio: ['ignore', 'ignore', 'inherit'] },
);
const server = spawn(
  'ng',
  [
    'serve',
    ['--configuration', product],
    ['--host', host],
    ['--port', '8000'],
    ['--serve-path', `/${product}/`],
    ['--proxy-config', 'tools/dev-proxy.mjs'],
  ].flat(),
  { stdio: 'inherit', env: { ...process.env, PLATFORM_HOST: host } },
);
server.on('exit', (code) => {
  platform.kill();
  process.exit(code ?? 0);
});
