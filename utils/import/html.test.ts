import { cleanHTML, joinPage } from './html';

test.each([
  ['quotes inside a handler keep the cell', `<td onclick="f('x')">Math</td>`, `<td onclick="f('x')">Math</td>`],
  ['handlers and inline styles go', `<td  onclick='go()' STYLE = "color:\n red">Math</td>`, '<td>Math</td>'],
  ['styles and scripts go, whatever they hold', '<STYLE media="x">td{}</style>A<script>"</td>"\n</script > B</script>C', 'AC'],
  ['a script that never ends hides nothing', '<script src="x"><td>Math</td>', '<script src="x"><td>Math</td>'],
  ['comments go, except the marks of frames', '<!-- a\n b --><!--  IFRAME 0 -->A<!-- iframe -->', '<!-- IFRAME 0 -->A'],
  ['a typed password stays at the school', '<input value="a>b" type="password"><input value="2025">', '<input type="password"><input value="2025">'],
  ['also one that is shown', '<input type="text" placeholder="请输入密码" value="a">', '<input type="text" placeholder="请输入密码">'],
  ['spaces and line ends become one blank', ' <p>\n\n Math \t 1</p> ', '<p> Math 1</p>'],
])('cleaning: %s', (_, html, cleaned) => {
  expect(cleanHTML(html)).toBe(cleaned);
});

test('a page of megabytes is cleaned at once', () => {
  const { user } = process.cpuUsage();
  for (const trap of ['<style', ' ', ' style="', ' onclick=', '<!--', '<td style = ', '<input', '<input "', '<input " "']) cleanHTML(trap.repeat(400_000));
  expect(process.cpuUsage().user - user).toBeLessThan(3_000_000);
});

test('frames follow the page, each with its place', () => {
  const frame = { index: 0, id: '', src: 'a', location: 'https://school/a', html: '<p>A</p>' };
  const iframes = [frame, { ...frame, index: 1, src: 'b', location: '', html: '<p>B</p>' }];
  expect(joinPage({ mainHTML: '<p>Main</p>', iframes })).toBe(
    '<p>Main</p>\n<!-- IFRAME CONTENTS -->\n' +
      '\n<!-- IFRAME 0: src=a, location=https://school/a -->\n<p>A</p>' +
      '\n<!-- IFRAME 1: src=b, location=N/A -->\n<p>B</p>',
  );
  expect(joinPage({ mainHTML: ' <p>Main</p> ', iframes: [] })).toBe('<p>Main</p>');
});
