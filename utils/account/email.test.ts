import { isEmailAddress, maskEmailForDisplay } from './email';

test.each([
  ['linxiao@example.edu', 'li***@example.edu'],
  ['lin@example.edu', 'li***@example.edu'],
  ['li@example.edu', 'l***@example.edu'],
  ['a@b.c', 'a***@b.c'],
  ['a@b', 'a@b'],
  ['', ''],
])('%s is shown as "%s"', (email, shown) => expect(maskEmailForDisplay(email)).toBe(shown));

test.each([
  ['lin.xiao+uni@post.example-uni.edu', true],
  ['lin@example', false],
  ['lin@example.e', false],
  ['lin xiao@example.edu', false],
  ['lin@example.edu, eve@example.edu', false],
])('%s: an address is %s', (text, valid) => expect(isEmailAddress(text)).toBe(valid));
