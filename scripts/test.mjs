import { buildWebApp, findBrowser, installPackages, run, say } from './setup.mjs';

installPackages();
const browser = findBrowser();
say('Unit tests');
run('npx', ['jest']);
buildWebApp();
say('Journeys in a real browser');
run('npx', ['playwright', 'test', ...process.argv.slice(2)], { MORVIK_BROWSER: browser });
