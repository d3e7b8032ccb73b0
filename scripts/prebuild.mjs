import { cpSync, mkdtempSync, readdirSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { root, run } from './setup.mjs';

/** Generates the native Android project in a temporary copy, to see that the configuration still yields one. */
const copy = mkdtempSync(join(tmpdir(), 'morvik-android-'));
process.on('exit', () => {
  process.chdir(root);
  rmSync(copy, { recursive: true, force: true });
});
for (const name of readdirSync(root)) {
  if (['node_modules', 'dist', 'android', '.git', '.expo', '.local'].includes(name)) continue;
  cpSync(join(root, name), join(copy, name), { recursive: true });
}
symlinkSync(join(root, 'node_modules'), join(copy, 'node_modules'), 'dir');
process.chdir(copy);
run('npx', ['expo', 'prebuild', '--platform', 'android', '--no-install'], { CI: '1', EXPO_OFFLINE: '1' });
