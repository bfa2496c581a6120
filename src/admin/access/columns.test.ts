/*
 * Checks that an access list gets its columns from the entries that its first row has, sorted,
 * with the screen's own settings laid over them.
 */
import { expect, test } from 'vitest';
import { authorizedColumns } from './columns';

test('a list shows what its user may see and its rows have, in the order of the server', () => {
  const entries = [
    { code: 'valid', name: '状态', sort: 10 },
    { code: 'username', name: '账户名', sort: 9 },
    { code: 'telno', name: '手机号', sort: 1 },
  ];
  const titles = (...rows: object[]) =>
    authorizedColumns(entries, rows, { valid: { title: '!' } }).map(({ title }) => title);
  // Only the first row counts, so telno is left out; 9 comes before 10.
  expect(titles({ id: '1', valid: '1', username: 'a' }, { telno: '2' })).toEqual(['账户名', '!']);
  expect(titles()).toEqual([]);
});
