import { buildWebApp, findBrowser, installPackages, run, say } from './setup.mjs';

installPackages();
const browser = findBrowser();
say('Unit tests');
// Without what the app logs of failures that a test wants; `npx jest` with a file's name shows it.
run('npx', ['jest', '--silent']);
buildWebApp();
say('Journeys in a real browser');
run('npx', ['playwright', 'test', ...process.argv.slice(2)], { MORVIK_BROWSER: browser });
