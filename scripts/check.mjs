import { installPackages, run, say } from './setup.mjs';

installPackages();
say('Lint');
run('npx', ['eslint', '.', '--max-warnings', '0']);
say('Types for the phone');
run('npx', ['tsc', '--noEmit', '-p', 'tsconfig.json']);
say('Types for the browser');
run('npx', ['tsc', '--noEmit', '-p', 'tsconfig.web.json']);
run('node', ['scripts/test.mjs']);
say('Android bundle');
run('npx', ['expo', 'export', '--platform', 'android', '--output-dir', 'dist/android'], { CI: '1' });
say('Android project');
run('node', ['scripts/prebuild.mjs']);
console.log('\n✓ Everything holds.');
