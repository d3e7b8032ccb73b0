import { spawn } from 'node:child_process';
import { createServer } from 'node:net';
import { installPackages } from './setup.mjs';

installPackages();

// Expo itself would move on to another port, and the local server show whatever app has this one.
let metroPort = 8081;
while (!(await isFree(metroPort))) metroPort++;

/** Expo's development server with fast refresh, behind the local server, so that app and API share one origin there too. */
const children = [];
const server = start(['--import', 'tsx', 'server/main.ts', '--proxy', `http://127.0.0.1:${metroPort}`, ...process.argv.slice(2)]);
server.once('message', (address) => {
  // Not by `npx`, which would end alone and leave it running.
  start(['node_modules/expo/bin/cli', 'start', '--port', metroPort], { MORVIK_API_BASE_URL: address });
});
process.on('SIGINT', stop);
process.on('SIGTERM', stop);

function start(args, env) {
  const child = spawn(process.execPath, args, { stdio: ['inherit', 'inherit', 'inherit', 'ipc'], env: { ...process.env, ...env } });
  children.push(child);
  child.on('exit', (code) => {
    stop();
    process.exitCode ||= code ?? 0;
  });
  return child;
}

function stop() {
  children.forEach((child) => child.kill('SIGTERM'));
}

function isFree(port) {
  return new Promise((done) => {
    const probe = createServer().once('error', () => done(false));
    probe.listen(port, () => probe.close(() => done(true)));
  });
}
