/*
 * Stubs the access service's user list and checks which records `usersOf` lets through: a `valid`
 * of "0" drops one, "1" and "2" stay.
 */
import { expect, test, vi } from 'vitest';
import { Rbac } from '@/admin/access';
import type { User } from '@/admin/access/types';
import { usersOf } from './people';

test('nobody who has left the firm can be chosen', async () => {
  const content = [
    { id: 'here', valid: '1' },
    { id: 'locked', valid: '2' },
    { id: 'left', valid: '0' },
  ] as User[];
  vi.spyOn(Rbac, 'getUserList').mockResolvedValue({ code: 200, message: '', data: { content } });
  expect((await usersOf('', ['Sales'])).map(({ id }) => id)).toEqual(['here', 'locked']);
});
