/*
 * Checks that a theme colour too light to read is darkened, while its pale background is still
 * mixed from the colour as given.
 */
import { expect, test, vi } from 'vitest';
import { themeOf } from './theme';

// `themeOf` asks for reduced motion at every call, so the stub must stand before the first case
// runs.
vi.stubGlobal('window', { matchMedia: () => ({ matches: false }) });

test.each([
  ['#009999', '#007d7d', '#ebf7f7'],
  // Dark enough as it is.
  ['#003366', '#003366', '#ebeff3'],
])('the theme colour %s is written as %s on %s', (themeColor, colorPrimary, colorPrimaryBg) => {
  expect(themeOf({ themeColor, isTouched: false, isPhone: false }).token).toMatchObject({
    colorPrimary,
    colorPrimaryBg,
  });
});
