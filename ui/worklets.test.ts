import { readdirSync, readFileSync } from 'node:fs';
import { transformSync } from '@babel/core';

const sources = readdirSync(__dirname, { recursive: true, encoding: 'utf8' })
  .filter((name) => /(?<!\.web|\.test)\.tsx?$/.test(name))
  .map((name) => ({ name: `${__dirname}/${name}`, text: readFileSync(`${__dirname}/${name}`, 'utf8') }))
  .filter(({ text }) => /react-native-(reanimated|worklets)|'worklet'/.test(text));

/** A phone draws on a thread of its own: an ordinary function called there ends the app. No browser tells. */
test('what moves under a finger calls only what the drawing thread knows', () => {
  const callable = sources.flatMap(({ text }) => [
    ...text.split("'worklet';").slice(0, -1).map((before) => /.*(?:function|const) (\w+)/s.exec(before)![1]),
    ...[...text.matchAll(/{([^}]*)} from 'react-native-(?:reanimated|worklets)'/g)].flatMap(([, names]) => names.match(/\w+/g)!),
  ]);
  const called = sources.flatMap(({ name, text }) => {
    const { code } = transformSync(text, { filename: name, caller: { name: 'metro', platform: 'android' } as never })!;
    return [...code!.matchAll(/code: ?("(?:[^"\\]|\\.)*")/g)].flatMap(([, worklet]) => {
      const body: string = JSON.parse(worklet);
      const captured = /const ?{([^}]*)} ?= ?this\.__closure/.exec(body)?.[1].match(/\w+/g) ?? [];
      return captured.filter((one) => new RegExp(`(?<![.\\w])${one}\\(`).test(body));
    });
  });
  expect(called).toContain('canLift');
  expect(called.filter((one) => !callable.includes(one))).toEqual([]);
});
