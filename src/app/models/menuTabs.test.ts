/*
 * Runs the tab reducers and the two ways of opening a screen against the real store, with
 * navigation replaced by a list of paths. Each test starts from the tabs a, b and 3 with 3 active,
 * and compares ids and active key as one short text such as "ab3:3".
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { dispatch, getState } from '@/core/store';
import { openEntry, openMenu } from '../menuTab';
import '@/user/models/user';
import type { MenuTab } from './menuTabs';

const went: string[] = [];
// Vitest lifts this call above the imports, so went may only be touched once navigate is called,
// not while the mock is made.
vi.mock('@/core/routing/navigation', () => ({ navigate: (path: string) => void went.push(path) }));

const tab = (id: string | number): MenuTab => ({ id, name: `n${id}`, path: `/${id}` });
const shape = () => {
  const { opendMenus, activeKey } = getState().menuTabs;
  return `${opendMenus.map(({ id }) => id).join('')}:${activeKey}`;
};

beforeEach(() => {
  // Emptied in place, because the mock goes on pushing to this same array.
  went.length = 0;
  dispatch({ type: 'menuTabs/clear' });
  for (const id of ['a', 'b', 3]) dispatch({ type: 'menuTabs/addMenu', menu: tab(id) });
});

// Closing 3 at place 2 activates place 1, which is b; closing a at place 0 leaves no left
// neighbour, so home is shown. For the unknown x the place is -1: "right" keeps nothing, "left"
// keeps all.
test.each([
  [{ type: 'menuTabs/deleteMenu', targetKey: '3' }, 'ab:b'],
  [{ type: 'menuTabs/deleteMenu', targetKey: 'a' }, 'b3:kvt'],
  [{ type: 'menuTabs/deleteMenu', targetKey: 'x' }, 'ab3:kvt'],
  [{ type: 'menuTabs/deleteRightMenus', rightKey: 'a' }, 'a:a'],
  [{ type: 'menuTabs/deleteRightMenus', rightKey: 'x' }, ':kvt'],
  [{ type: 'menuTabs/deleteLeftMenus', leftKey: 'b' }, 'b3:3'],
  [{ type: 'menuTabs/deleteLeftMenus', leftKey: 'x' }, 'ab3:3'],
  [{ type: 'menuTabs/deleteOtherMenus', key: 'b' }, 'b:b'],
  [{ type: 'menuTabs/deleteOtherMenus', key: 'x' }, ':kvt'],
  [{ type: 'menuTabs/deleteAllMenus' }, ':kvt'],
] as const)('%o leaves %s', (action, left) => {
  dispatch(action);
  expect(shape()).toBe(left);
});

test('a screen that is open is shown again, another one gets a tab', () => {
  openMenu({ id: '3', name: '', url: '/elsewhere' });
  openMenu({ id: 'new', name: '', url: '/a', uniqueUrl: true });
  expect(shape()).toBe('ab3:a');
  expect(went).toEqual([]);

  // Stands on the third level of the menu, where openMenu doesn't look: /m1 takes its entry's id
  // and name, /deeper keeps those it was given.
  const deeper = { id: 'm2', name: '子', menuPath: '/deeper' };
  const menuList = [
    { id: 'm', name: '菜单', menuPath: '/m', children: [{ ...deeper, id: 'm1', menuPath: '/m1', children: [deeper] }] },
  ];
  // A screen has other properties beside.
  const component = new (class {
    props = { title: '', menuList };
  })();
  openMenu({ component, id: 'own', name: '自己', url: '/m1', uniqueUrl: true });
  openMenu({ component, id: 'own', name: '自己', url: '/deeper', uniqueUrl: true });
  expect(shape()).toBe('ab3m1own:own');
  expect(
    getState()
      .menuTabs.opendMenus.slice(3)
      .map(({ name }) => name),
  ).toEqual(['子', '自己']);
  expect(went).toEqual(['/m1', '/deeper']);

  // The menu marks the entry that led to a record.
  dispatch({ type: 'menuTabs/updateKey', activeKey: 'a' });
  openMenu({ id: 'r', name: '记录', url: '/record' });
  expect(getState().menuTabs.opendMenus.at(-1)?.from).toEqual(['/a']);
});

test('a menu entry shows its own screen, beside the record that its first tab has moved on to', () => {
  // The reducer updateLastMenu reads window.location.href.
  vi.stubGlobal('window', { location: { href: '' } });
  const entry = { id: 3, name: '客户', path: '/3', menuPath: '/3' };
  openEntry(entry);
  expect([shape(), went]).toEqual(['ab3:3', []]);
  const ci = (pathname: string) => ({ pathname, search: '', query: {}, hash: '', key: pathname, params: {} });
  dispatch({ type: 'menuTabs/updateLastMenu', ci: ci('/record') });
  openEntry(entry);
  expect(went).toEqual(['/3']);
  dispatch({ type: 'menuTabs/updateLastMenu', ci: ci('/3') });
  // The new tab's id ends in a fresh key, so it is read from the store.
  const { activeKey } = getState().menuTabs;
  dispatch({ type: 'menuTabs/updateKey', activeKey: 'a' });
  openEntry(entry);
  expect(getState().menuTabs.activeKey).toBe(activeKey);
  expect(getState().menuTabs.opendMenus).toHaveLength(4);
});
