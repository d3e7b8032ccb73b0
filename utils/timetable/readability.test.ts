import { GRADIENT_PRESETS } from './defaults';
import { applyAlphaToColor, fadeColor, getTextShadowForReadability, layColor } from './readability';

test.each([
  ['#303133', 'gradient', undefined],
  ['#8e8e93', 'gradient', 'rgba(255,255,255,0.4)'],
  ['#fff', 'gradient', 'rgba(0,0,0,0.45)'],
  ['#ffffff', 'image', 'rgba(0,0,0,0.4)'],
  ['rgba(255,255,255,1)', 'image', 'rgba(255,255,255,0.35)'],
] as const)('%s on the usual %s has the shadow %s', (color, type, shadow) =>
  expect(getTextShadowForReadability(type, GRADIENT_PRESETS.default, color)?.textShadowColor).toBe(shadow),
);

test.each([
  ['#1677FF', 0.8, 'rgba(22, 119, 255, 0.8)'],
  ['#abc', 1.5, 'rgba(170, 187, 204, 1)'],
  ['rgba(1,2,3,0.5)', 0.2, 'rgba(1, 2, 3, 0.2)'],
  ['tomato', 0.2, 'tomato'],
])('%s at %d', (color, alpha, result) => expect(applyAlphaToColor(color, alpha)).toBe(result));

test('a see-through colour lets still more through, and what lies behind it is seen', () => {
  const faded = fadeColor('rgba(52,199,89,0.6)', 0.5);
  expect(faded).toBe('rgba(52, 199, 89, 0.3)');
  expect(layColor(faded, '#ffffff')).toBe('#c2eecd');
});
