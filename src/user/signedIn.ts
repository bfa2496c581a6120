import type { User } from '@/admin/access/types';
import { dispatch } from '@/core/store';

/** Shows somebody as signed in. The organisation to work in comes from another call than the user. */
export async function saveSignedIn(user: User, { directOrganization }: Pick<User, 'directOrganization'>) {
  const complete = { ...user, directOrganization };
  await dispatch({ type: 'login/saveCurrentUserOrg', payload: { data: complete } });
  await dispatch({ type: 'user/saveCurrentUser', payload: complete });
}
