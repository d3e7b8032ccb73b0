import type { CommunityPost } from '@/api/community';
import {
  filterPostsBySocialKind,
  getCardExcerpt,
  getCardTitle,
  getPostSocialKind,
  getSocialPostExcerpt,
  getSocialPostMeta,
  getSocialPostTitle,
  isPostBySocialAuthor,
  isPostOwnedByUser,
  normalizeSocialKind,
} from './social-posts';

const post = (fields: Partial<CommunityPost> = {}): CommunityPost => ({ id: '1', mode: 'post', stats: {}, ...fields });

const images = [{ url: '' }];

test.each([
  ['a question with a picture', post({ mode: 'question', images }), 1, 'need'],
  ['an event with a picture', post({ mode: 'event', images }), 1, 'topic'],
  ['a picture without an address', post({ images }), 0, 'market'],
  ['a plain post at the top', post({ images: [] }), 0, 'topic'],
  ['a plain post below it', post(), 1, 'buddy'],
  ['every fifth one after it', post(), 5, 'topic'],
])('%s', (_, given, position, kind) => {
  expect(getPostSocialKind(given, position)).toBe(kind);
});

test('a list is sorted out by the places in that very list', () => {
  const posts = ['a', 'b', 'c'].map((id) => post({ id }));
  expect(filterPostsBySocialKind(posts, 'buddy').map(({ id }) => id)).toEqual(['b', 'c']);
  expect(filterPostsBySocialKind(posts, 'topic').map(({ id }) => id)).toEqual(['a']);
});

test.each([
  [['market', 'need'], 'market'],
  ['Market', 'buddy'],
  [undefined, 'buddy'],
])('the address says %j', (value, kind) => {
  expect(normalizeSocialKind(value)).toBe(kind);
});

test.each([
  [{ topic: '#周五桌游夜', body: '还差两个人' }, '周五桌游夜', '还差两个人'],
  [{ topic: '##A' }, '#A', '?'],
  [{ topic: ' #A', author: 'Emil' }, '#A', 'Emil'],
  [{ topic: '  ', body: 'Text' }, '?', 'Text'],
  [{ body: `${'x'.repeat(50)}\n` }, 'x'.repeat(40), 'x'.repeat(50)],
  [{ body: '', content: 'y'.repeat(130) }, 'y'.repeat(40), 'y'.repeat(120)],
])('%j reads', (texts, title, excerpt) => {
  expect([getSocialPostTitle(texts, '?'), getSocialPostExcerpt(texts, '?')]).toEqual([title, excerpt]);
});

test.each([
  [{ body: 'x'.repeat(50) }, `${'x'.repeat(40)}…`, 'x'.repeat(50)],
  [{ topic: '#A', body: 'y'.repeat(130) }, 'A', `${'y'.repeat(120)}…`],
  [{ topic: 'Lost: one blue scarf, somewhere between the tram and me' }, 'Lost: one blue scarf, somewhere between…', undefined],
  [{ body: 'Short' }, 'Short', undefined],
  [{ topic: '#A', author: 'Emil' }, 'A', undefined],
  [{ body: 'For sale:\n1. a lamp\n2. a desk' }, 'For sale: 1. a lamp 2. a desk', undefined],
])('a card of %j', (texts, title, excerpt) => {
  const shown = getCardTitle(texts, '?');
  expect([shown, getCardExcerpt(texts, shown)]).toEqual([title, excerpt]);
});

test('a school stands in one word; without one the handle stands in', () => {
  expect(getSocialPostMeta({ school_name: ' Nordhaven  University ', handle: '@emil' })).toBe('@NordhavenUniversity');
  expect(getSocialPostMeta({ school_name: '  ', handle: '@emil' })).toBe('@emil');
});

const lin = { id: 'lin', nickname: '林晓', email: 'lin@example.edu' };

test.each([
  ['her namesake’s post', { author_id: 'xiao', author: '林晓' }, lin, false],
  ['her post under an earlier name', { author_id: 'lin', author: 'Lin' }, lin, true],
  ['her name, without an id', { author: '林晓' }, lin, true],
  ['her address as a handle', { author_id: 'lin', handle: '@lin@example.edu' }, { ...lin, id: undefined }, true],
  ['nothing in common but what both lack', { author: '', handle: '' }, { nickname: '', email: '' }, false],
  ['a guest', { author_id: 'lin' }, null, false],
])('own or not: %s', (_, given, user, own) => {
  expect(isPostOwnedByUser(given, user)).toBe(own);
});

test.each([
  ['a namesake', { author_id: 'xiao', author: '林晓' }, { id: 'lin', name: '林晓', handle: '' }, false],
  ['the handle to the letter', { handle: '@lin' }, { handle: 'lin' }, false],
  ['the handle', { author_id: 'lin', handle: '@lin' }, { handle: '@lin' }, true],
  ['a number that an address has made a text', { author_id: 77 }, { id: '77' }, true],
  ['the name alone', { author_id: 'lin', author: '林晓' }, { id: '', name: '林晓' }, true],
])('by this author or not: %s', (_, given, author, same) => {
  expect(isPostBySocialAuthor(given, author)).toBe(same);
});
