/** Shipments belong to an organisation, or to the one above it for all that stand below. */
import { findRecord } from '@backend/server/access';
import type { SignedIn, Store } from '@backend/server/contract';
import { paramItems } from '@backend/store/paramTable';

/** Those in whose name this user changes a shipment. */
export function ownersFor(store: Store, { organizationId }: SignedIn): string[] {
  const above = findRecord(store, 'sys_organization', organizationId)?.parentId;
  return [organizationId, ...(above ? [above] : [])];
}

/** The one to which new shipments belong, and whose labels this user takes off the list. */
export function ownerFor(store: Store, user: SignedIn): string {
  const own = findRecord(store, 'sys_organization', user.organizationId);
  const isListed = paramItems(store, 'shippingEdit').some(({ shortName }) => shortName === own?.organizationName);
  return isListed ? user.organizationId : own?.parentId || user.organizationId;
}
