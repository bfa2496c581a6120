import type { User } from '@/admin/access/types';
import { dispatch } from '@/core/store';

/** Shows somebody as signed in. The organisation to work in comes from another call than the user. */
export function saveSignedIn(user: User, { directOrganization }: Pick<User, 'directOrganization'>): void {
  const complete = { ...user, directOrganization };
  dispatch({ type: 'login/saveCurrentUserOrg', payload: { data: complete } });
  dispatch({ type: 'user/saveCurrentUser', payload: complete });
}
