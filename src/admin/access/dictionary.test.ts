/*
 * Takes one dictionary through its life by way of the store: it is created, filled on two levels,
 * searched, refused several changes and finally made invalid. The steps build on each other, since
 * later ones use the ids that the server gave earlier. What was stored is read anew by code rather
 * than taken from the replies to the changes.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { codeConstants } from '@/core/constant';
import { dispatch } from '@/core/store';
import { memoryStorage, startServer } from '@/testing';
import type { Dictionary, DictionaryEntry } from './dictionary';

startServer();
beforeAll(() => void vi.stubGlobal('localStorage', memoryStorage()));

test('a dictionary keeps its entries apart and stays valid as long as one of them is', async () => {
  const { data } = await dispatch({ type: 'dictionary/addDict', name: '来源', code: 'source' });
  const { id: dictId } = data as Dictionary;
  const add = (entry: Omit<DictionaryEntry, 'id'>) => dispatch({ type: 'dictionary/addDictDetail', ...entry, dictId });
  const change = (entry: DictionaryEntry) => dispatch({ type: 'dictionary/modifyDictDetail', ...entry, dictId });
  await add({ label: '展会', value: '2', sort: 2 });
  await add({ label: '介绍', value: '1', sort: 1 });
  const read = async () =>
    (await dispatch({ type: 'dictionary/getDictdetail', code: 'source' })).data?.dictDetails ?? [];
  const [upper, other] = (await read()) as [DictionaryEntry, DictionaryEntry];
  // The entries come back by sort, not in the order in which they were added: 1 stands before 2.
  expect([upper.label, other.label]).toEqual(['介绍', '展会']);
  await add({ label: '老客户', value: '11', parentId: upper.id });
  const [{ children = [] } = upper] = await read();
  const below = children[0] as DictionaryEntry;

  const all = { id: dictId, name: '来源', code: 'source' };
  // Part of a label is enough, and entries below the top are found as well.
  const { data: found } = await dispatch({ type: 'dictionary/queryDictDetail', dict: dictId, label: '客户' });
  expect(found).toMatchObject([{ label: '老客户' }]);
  // The order matters. While entries are valid, the dictionary can't be removed, nor an entry
  // above a valid one made invalid; so the lower entry goes first, then the two at the top, then
  // the dictionary. Value "11" is already taken one level down, and an entry can't move below its
  // own child. Each call is wrapped in a function so that it is sent only when its turn comes.
  for (const [refusal, asked] of [
    ['DICT_CODE_EXIST', () => dispatch({ type: 'dictionary/modifyDict', ...all, code: 'role_type' })],
    ['HASCHILD_DICT_DETAIL', () => dispatch({ type: 'dictionary/removeDict', ...all })],
    ['HASCHILD_DICT_DETAIL', () => change({ ...upper, valid: '0' })],
    ['DICT_DETAIL_LABEL_EXIST', () => change({ ...other, label: '介绍' })],
    ['DICT_DETAIL_VALUE_EXIST', () => add({ label: '其他', value: '11' })],
    ['PARENT_ERROR', () => change({ ...upper, parentId: below.id })],
    ['SUCCESS', () => change({ ...below, valid: '0' })],
    ['SUCCESS', () => change({ ...upper, valid: '0' })],
    ['SUCCESS', () => change({ ...other, valid: '0' })],
    ['SUCCESS', () => dispatch({ type: 'dictionary/removeDict', ...all })],
  ] as const) {
    expect((await asked()).code, refusal).toBe(codeConstants[refusal].code);
  }
  const page = { current: 1, pageSize: 10 };
  // Asks for valid dictionaries only, so the removed one no longer counts, though reading it by
  // code still works.
  const { data: valid } = await dispatch({ type: 'dictionary/queryDict', valid: ['1'], code: 'source', page });
  expect(valid?.totalElements).toBe(0);
  // It went with its entries.
  expect((await read()).map(({ label }) => label)).toEqual(['介绍', '展会']);
});
