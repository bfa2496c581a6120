/*
 * Checks the `user` model through the real store against the test server: late answers, refused
 * names and missing organisations. The tests share one store, so state left by one is there for
 * the next.
 */
import { expect, test } from 'vitest';
import { dispatch, getState } from '@/core/store';
import { startServer } from '@/testing';
import './models/user';

const server = startServer();

test('what was asked for last is shown, however late an earlier answer comes', async () => {
  const { backend } = server;
  const page = { current: 1, pageSize: 10 };
  // Only the first request of each pair is delayed, so its answer comes after the newer one and
  // must be dropped.
  await backend.fail({ path: 'username=zhang', delay: 300 }, { path: 'edit\\?id=user-zhangwei', delay: 300 });
  await Promise.all([
    dispatch({ type: 'user/list', payload: { username: 'zhang', page } }),
    dispatch({ type: 'user/list', payload: { username: 'lina', page } }),
    dispatch({ type: 'user/initUserEdit', payload: { id: 'user-zhangwei' } }),
    dispatch({ type: 'user/initUserEdit', payload: { id: 'user-lina' } }),
  ]);
  const { pageData, adminItem } = getState().user;
  expect(pageData?.content.map(({ username }) => username)).toEqual(['lina']);
  expect(adminItem.username).toBe('lina');
});

test('names that the server refused are asked for again', async () => {
  // The HTTP status is 200, so only the code in the body tells of the refusal.
  await server.backend.fail({ path: '/user/names', status: 200, body: { code: 50001 }, times: 1 });
  await dispatch({ type: 'user/getAllUserIdAndName' });
  expect(getState().user.allUserIdAndName).toBeUndefined();
});

test('a user without organisations has none, however the server says so', () => {
  // The cast lets null past the types; the reducer drops it and the empty default list remains.
  const payload = { id: 'user-new', username: 'new', name: '新', valid: '1', organizations: null } as never;
  dispatch({ type: 'user/saveCurrentUser', payload });
  expect(getState().user.currentUser.organizations).toEqual([]);
});
