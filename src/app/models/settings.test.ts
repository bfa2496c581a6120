// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { dispatch } from '@/core/store';
import { defaultSettings } from './settings';

test('a link sets the look and nothing else', async () => {
  window.history.replaceState(
    null,
    '',
    '?navTheme=dark&colorWeak=0&primaryColor=red&iconfontUrl=//evil&backendIp=1&x=1#/a',
  );
  // Apart from navTheme and colorWeak the result equals the defaults, and colorWeak stays the text
  // '0'.
  expect(await dispatch({ type: 'settings/getSetting' })).toEqual({
    ...defaultSettings,
    navTheme: 'dark',
    colorWeak: '0',
  });

  await dispatch({ type: 'settings/changeSetting', payload: { navTheme: 'light', fixSiderbar: true, collapse: true } });
  // The foreign x=1 and the hash survive, true is written as 1, and collapse stays out of the
  // address.
  expect(window.location.search + window.location.hash).toBe('?x=1&fixSiderbar=1#/a');
});
