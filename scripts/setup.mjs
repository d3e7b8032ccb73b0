import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { delimiter, dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { gzipSync } from 'node:zlib';

export const root = join(dirname(fileURLToPath(import.meta.url)), '..');
process.chdir(root);

/** The built browser app, which the local server hands out. */
export const webApp = join(root, 'dist', 'web');

export function say(step) {
  console.log(`\n▸ ${step}`);
}

/** Runs a command and ends this script when it fails. With `pipe` its own words are shown only then. */
export function run(command, args = [], env = {}, stdio = 'inherit') {
  const { status, signal, error, stdout, stderr } = spawnSync(command, args, {
    stdio,
    maxBuffer: Infinity,
    env: { ...process.env, EXPO_NO_TELEMETRY: '1', ...env },
    shell: process.platform === 'win32',
  });
  if (error) throw error;
  if (status !== 0) {
    process.stderr.write(`${stdout ?? ''}${stderr ?? ''}`);
    console.error(`\n✗ ${command} ${args.join(' ')} ended with ${signal ?? status}`);
    process.exit(status || 1);
  }
}

function digest(paths, more = '') {
  const hash = createHash('sha256').update(more);
  const add = (path) => {
    if (!existsSync(path)) return;
    if (statSync(path).isDirectory()) {
      for (const name of readdirSync(path).sort()) add(join(path, name));
    } else if (!/\.test\.tsx?$/.test(path)) {
      hash.update(path).update(readFileSync(path));
    }
  };
  paths.forEach(add);
  return hash.digest('hex');
}

/** Does `work` only when its sources changed since it last succeeded. */
function whenChanged(stampFile, state, work) {
  if (existsSync(stampFile) && readFileSync(stampFile, 'utf8') === state) return;
  // Work that breaks off leaves something half done, which no earlier state vouches for.
  rmSync(stampFile, { force: true });
  work();
  mkdirSync(dirname(stampFile), { recursive: true });
  writeFileSync(stampFile, state);
}

export function installPackages() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19)) {
    console.error(`Morvik needs Node 20.19 or newer; this is ${process.version}.`);
    process.exit(1);
  }
  whenChanged('node_modules/.morvik-installed', digest(['package.json', 'package-lock.json'], process.version), () => {
    say('Installing packages');
    run('npm', ['ci', '--no-audit', '--no-fund']);
  });
}

const appSources = ['api', 'assets', 'i18n', 'modules', 'profiles', 'public', 'routes', 'ui', 'utils', 'app.config.ts', 'babel.config.js', 'metro.config.js', 'package-lock.json', 'scripts/setup.mjs'];

/** Larger ones are libraries, of which a visit uses little. */
const LARGEST_SCREEN = 200_000;

/**
 * A screen's script runs almost whole when it opens, so the browser is told to compile it while it still loads. And beside
 * each script lies a compressed copy, which is sent in its place: a quarter of the size. The icons' font shrinks by half.
 */
function prepareFiles(folder) {
  for (const name of readdirSync(folder, { recursive: true })) {
    if (!/\.(js|css|ttf)$/.test(name)) continue;
    const file = join(folder, name);
    let code = readFileSync(file);
    if (name.endsWith('.js') && code.length < LARGEST_SCREEN) {
      code = `//# allFunctionsCalledOnLoad\n${code}`;
      writeFileSync(file, code);
    }
    writeFileSync(`${file}.gz`, gzipSync(code));
  }
}

export function buildWebApp() {
  whenChanged('dist/web.built', digest(appSources), () => {
    say('Building the browser app (about a minute)');
    // An empty API address means: the origin that the app itself came from.
    run('npx', ['expo', 'export', '--platform', 'web', '--output-dir', 'dist/web'], { MORVIK_API_BASE_URL: '', CI: '1' }, 'pipe');
    prepareFiles(webApp);
  });
}

/** The first has no window of its own, which saves a third of the work. */
const browserNames = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];

function browserOnPath() {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return folders.flatMap((folder) => browserNames.map((name) => join(folder, name))).find(existsSync);
}

/** The Chromium that the journeys drive; an empty text stands for Playwright's own. */
export function findBrowser() {
  const found = process.env.MORVIK_BROWSER ?? browserOnPath();
  if (found) return found;
  const mayInstall = process.platform === 'linux' && process.getuid?.() === 0 && existsSync('/usr/bin/apt-get');
  if (mayInstall) {
    say("Installing Debian's Chromium");
    const install = 'apt-get update && apt-get install -y --no-install-recommends chromium-headless-shell';
    spawnSync(install, { shell: true, stdio: 'ignore', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } });
    // Ubuntu has none.
    const installed = browserOnPath();
    if (installed) return installed;
  }
  say("Fetching Playwright's Chromium");
  run('npx', ['playwright', 'install', 'chromium', ...(mayInstall ? ['--with-deps'] : [])]);
  return '';
}
