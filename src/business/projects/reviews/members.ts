/*
 * Finds the committee by its exact name among the organisations, flattened out of their tree, and
 * returns its users. If it is missing, that is an error, not an empty list.
 */
import type { User } from '@/admin/access/types';
import { flatTree } from '@/core/trees';
import { organizationsOf, usersOf } from '@/forms/widgets/parts/people';

const COMMITTEE = '评审委员会';

/** Out of whom each project gets its committee. */
export async function membersOfCommittee(): Promise<User[]> {
  const all = flatTree(await organizationsOf(''));
  const committee = all.find(({ organizationName }) => organizationName === COMMITTEE);
  if (!committee) throw new Error(`there is no organisation "${COMMITTEE}"`);
  return usersOf(committee.id);
}
