/** People who have asked for an account and wait for an administrator. */
import type { Page } from '@/core/documents';
import { paths } from '@/core/paths';
import { withQuery } from '@/core/routing/addresses';
import { type Paging, read, write } from './calls';
import type { User } from './types';

export interface Registration extends Pick<User, 'id' | 'username' | 'name' | 'telno' | 'email'> {
  time: string;
}

export const getRegistrations = (page: Paging) => read<Page<Registration>>(paths.registrations, page);
export const removeRegistration = ({ id }: { id: string }) =>
  write('DELETE', withQuery(paths.registrations, { ids: [id] }));
