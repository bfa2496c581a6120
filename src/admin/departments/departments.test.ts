/*
 * Drives the department tree and the list of people through dispatched actions, then reads the
 * results back from the store, with startServer providing the server. The first test is one chain:
 * each step uses the department made before it, and the final deletion takes away all that the
 * test has added. The second test checks insertAfter on its own.
 */
import { expect, test } from 'vitest';
import { dispatch, getState } from '@/core/store';
import { startServer } from '@/testing';
import './models/organizationTree';
import './models/personalList';
import { personals, ROOT } from './service';
import { findNode, insertAfter } from './treeUtils';

startServer();

const content = (title: string) => ({ info: { title }, schema: '{}', formData: {} });
const tree = () => getState().organizationTree.tree ?? { id: '', content: content(''), children: [] };
const titles = () => tree().children.map((one) => one.content.info.title);

test('departments arise below others, and go with all that belongs to them', async () => {
  await dispatch({ type: 'organizationTree/initializeTree' });
  const before = titles();
  await dispatch({ type: 'organizationTree/createOrganization', parentID: ROOT, content: content('法务') });
  // A new department goes behind its siblings, so the last child is the one just made.
  const top = tree().children.at(-1)?.id ?? '';
  await dispatch({ type: 'organizationTree/createOrganization', parentID: top, content: content('合同审核') });
  const below = findNode(tree(), top)?.children[0]?.id ?? '';
  await dispatch({ type: 'organizationTree/updateOrganization', id: below, content: content('诉讼') });
  expect(findNode(tree(), below)?.content.info.title).toBe('诉讼');

  await dispatch({ type: 'personalList/getPersonalList', departmentID: below });
  await dispatch({ type: 'personalList/createPersonal', departmentID: below, content: content('赵磊') });
  expect(getState().personalList.list).toHaveLength(1);

  // The lower department is active while the upper one is deleted, so activeID is cleared only if
  // the model searches the tree that remains.
  dispatch({ type: 'organizationTree/setActiveID', id: below });
  await dispatch({ type: 'organizationTree/deleteOrganization', id: top });
  expect(titles()).toEqual(before);
  expect(getState().organizationTree.activeID).toBeUndefined();
  expect(await personals.read({ organizationID: below })).toEqual([]);
});

test('an item follows the element that is named, or all of them', () => {
  const ids = (after: string) => insertAfter([{ id: '1' }, { id: '2' }], after, { id: 'new' }).map(({ id }) => id);
  expect(ids('1')).toEqual(['1', 'new', '2']);
  expect(ids('x')).toEqual(['1', '2', 'new']);
});
