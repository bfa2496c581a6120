// @vitest-environment jsdom
import { existsSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { getDefImageUrl, getImageUrl, trim } from './imageUtil';

// State 7 takes the folder for sent back only with a known `backState`; with null it falls back to
// the completed picture.
test.each([
  [{ state: 1, type: 5 }, './img/running/start.gif'],
  [{ state: 3, type: 1 }, './img/completed/tool.gif'],
  [{ state: 7, type: 1, backState: '0' }, './img/back/backState.png'],
  [{ state: 7, type: 1, backState: '2' }, './img/back/backState-2.png'],
  [{ state: 7, type: 1, backState: null }, './img/completed/tool.gif'],
  [{ state: 9, type: 0 }, './img/not_created/subflow.gif'],
])('%j is drawn with %s', (node, path) => {
  expect(getImageUrl(node)).toBe(path);
  // The path is relative to the working directory, so the tests have to run from the folder that
  // holds `public`.
  expect(existsSync(path.replace('./', 'public/'))).toBe(true);
});

test('a definition never shows that a process was sent back', () => {
  expect(getDefImageUrl({ type: 1, backState: '0' }, { $baseUrl: 'https://monitor' })).toBe(
    'https://monitor/ProcessMonitor/img/not_created/tool.gif',
  );
});

test('nodes beyond the canvas shrink with it, others move towards its middle', () => {
  expect(trim([{ x: 1, y: 1 }])).toBeUndefined();
  document.body.innerHTML = '<div id="canvas"></div>';
  // jsdom has no layout and would report 0 for both sizes.
  vi.spyOn(Element.prototype, 'scrollWidth', 'get').mockReturnValue(800);
  vi.spyOn(Element.prototype, 'scrollHeight', 'get').mockReturnValue(400);
  const xsOf = (xs: number[], fit?: boolean) => {
    const nodes = xs.map((x) => ({ x, y: 0 }));
    expect(trim(nodes, fit)).toEqual({ xMax: Math.max(...xs), yMax: 0 });
    return nodes.map(({ x }) => x);
  };
  // 900 + 57 exceeds 800, so the factor is 800 / (900 + 100) = 0.8.
  expect(xsOf([100, 900])).toEqual([80, 720]);
  // 500 + 57 fits, so each node moves by (800 - 100 - 500) / 4 = 50.
  expect(xsOf([100, 500])).toEqual([150, 550]);
  // Without fitting nothing shrinks, and the shift is (800 - 100 - 900) / 4 = -50.
  expect(xsOf([100, 900], false)).toEqual([50, 850]);
});
