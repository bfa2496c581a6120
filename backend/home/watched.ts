/** Whose figures a user's home page shows: those of the customers whom the user looks after, as the customers say now. */
import { branchOf, findRecord, recordsOf } from '@backend/server/access';
import type { Call, Stored } from '@backend/server/contract';
import { COMPANIES, PERSONS } from '@backend/server/customerRights';
import { customersOfPartner } from '@backend/server/customers';
import { homeRowOf } from '@/home/panels/table';

/** Its collectors also call those whom nobody else does yet. */
const FIRST_COLLECTORS = 'Pre-due';

/**
 * A test run per customer; undefined stands for an id under which no customer is stored.
 */
type Watched = (customer: Stored | undefined) => boolean;

/**
 * The role's row is read once, here, and the returned function can then be asked about many ids. A
 * company is looked for before a person.
 */
export function watchedBy(call: Pick<Call, 'internals' | 'user'>): (custId: unknown) => boolean {
  const { store } = call.internals;
  const isWatched = test(call);
  return (custId) =>
    isWatched(store.find(COMPANIES, String(custId ?? '')) ?? store.find(PERSONS, String(custId ?? '')));
}

function test({ internals: { store }, user }: Pick<Call, 'internals' | 'user'>): Watched {
  const { customers } = homeRowOf(user.roleCodes);
  if (customers === 'all') return () => true;
  if (customers === 'managed') return (customer) => customer?.content.formData.primaryMG === user.id;
  if (customers === 'own') {
    // Worked out before the test is returned, so the partner's customers aren't searched for again
    // with each id.
    const own = customersOfPartner(store, user.id);
    return (customer) => own.includes(customer?.id ?? '');
  }
  if (customers === 'ofBranch') {
    const branch = branchOf(recordsOf(store, 'sys_organization'), user.organizationId);
    return (customer) => branch.has(String(customer?.content.formData.ChiefDept));
  }
  // The case that is left goes by collector. A customer with a collector counts for that user
  // alone; one without counts for users whose organisation has the name above. An id without a
  // customer is treated like a customer without a collector.
  const isFirst = findRecord(store, 'sys_organization', user.organizationId)?.organizationName === FIRST_COLLECTORS;
  return (customer) => {
    const { collector } = customer?.content.formData ?? {};
    return collector ? collector === user.id : isFirst;
  };
}
