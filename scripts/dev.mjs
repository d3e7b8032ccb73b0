import { spawn } from 'node:child_process';
import { installPackages } from './setup.mjs';

/** Expo's development server with fast refresh, behind the local server, so that app and API share one origin. */
const metroPort = process.env.MORVIK_METRO_PORT ?? '8081';

installPackages();

const children = [
  // Not by `npx`, which would end alone and leave it running.
  spawn(process.execPath, ['node_modules/expo/bin/cli', 'start', '--port', metroPort], { stdio: 'inherit' }),
  spawn(process.execPath, ['--import', 'tsx', 'server/main.ts', '--proxy', `http://127.0.0.1:${metroPort}`, ...process.argv.slice(2)], { stdio: 'inherit' }),
];
const stop = () => children.forEach((child) => child.kill('SIGTERM'));
process.on('SIGINT', stop);
process.on('SIGTERM', stop);
children.forEach((child) => child.on('exit', (code) => {
  stop();
  process.exitCode ||= code ?? 0;
}));
