/** Who collects from whom. The field that says it stands with the customer, and changes by a hand-over only. */
import { findRecord, organizationsOf } from '@backend/server/access';
import type { SignedIn, Store, Stored } from '@backend/server/contract';
import { GROUP } from '@/business/collection/records';

/** The collectors' group in which somebody works, by the organisation that comes first. */
export const groupOf = (store: Store, userId: string): string => {
  const user = findRecord(store, 'sys_user', userId);
  return String((user && organizationsOf(store, user)[0]?.organizationName) ?? '');
};

/** Who became late only now has no collector yet, and is for all who make the first calls. */
export function collectsFor(store: Store, user: SignedIn, { content }: Stored): boolean {
  const { collector } = content.formData;
  return collector ? collector === user.id : groupOf(store, user.id) === GROUP.preDue;
}
