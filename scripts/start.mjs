import { spawn } from 'node:child_process';
import { buildWebApp, installPackages } from './setup.mjs';

installPackages();
buildWebApp();

const server = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts', ...process.argv.slice(2)], { stdio: 'inherit' });
// Ctrl-C reaches the server as well; this script only waits for its end.
process.on('SIGINT', () => {});
process.on('SIGTERM', () => server.kill('SIGTERM'));
server.on('exit', (code) => process.exit(code ?? 0));
