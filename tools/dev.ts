// Live reload of one product on http://localhost:8000/, the local platform behind it.
import { spawn } from 'node:child_process';

const product = process.argv[2] ?? 'webshop';
const platform = spawn('node', ['--watch', 'platform/main.ts', product, '--port', '8001'], {
  stdio: ['ignore', 'ignore', 'inherit'],
});
const server = spawn(
  'ng',
  [
    'serve',
    ['--configuration', product],
    ['--port', '8000'],
    ['--serve-path', `/${product}/`],
    ['--proxy-config', 'tools/dev-proxy.json'],
  ].flat(),
  { stdio: 'inherit' },
);
server.on('exit', (code) => {
  platform.kill();
  process.exit(code ?? 0);
});
