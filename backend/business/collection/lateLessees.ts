/** What manufacturers hear of: their lessees' late rents, and the things that they have to pay for since they took them back. */
import { standingOfLease } from '@backend/business/manufacturers/leaseStanding';
import { openRentsOf } from '@backend/business/receipts/contractDebts';
import { receivableOf } from '@backend/business/receipts/receivables';
import { LESSEES } from '@backend/business/schedules/lessees';
import { daysBetween } from '@backend/business/schedules/periods';
import type { Store, Stored } from '@backend/server/contract';
import { firstBy } from '@backend/store/finding';
import { releasedOf } from '@backend/store/versions';
import { orderBy } from 'lodash-es';
import { readAmount, sumOf } from '@/core/money';

/**
 * Finds the buyback that belongs to a lease.
 */
const buybackOf = firstBy(({ content }) => content.formData.leaseUniqueId);
/**
 * Leases do not name their loan, so it is found through the quotation that both refer to.
 */
const loanOf = firstBy(({ content }) => content.formData.projectQuotationUniqueId);

/** Nothing where all is paid in time. */
export function lateLessee(store: Store, lease: Stored, today: string) {
  const { projectUniqueId, projectQuotationUniqueId: quotationId, leasesName } = lease.content.formData;
  // Looks among released records only. Where nothing is found the result is undefined, and the
  // names below become empty texts.
  const named = (collection: string, id: unknown) => store.find(releasedOf(collection), String(id))?.content.formData;
  const project = named(LESSEES.projects, projectUniqueId);
  const own = {
    ...{ id: lease.id, uniqueId: lease.id, leasesName },
    manufacturerId: String(project?.custId ?? ''),
    manufacturerName: String(project?.custName ?? ''),
    lesseeName: String(named(LESSEES.quotations, quotationId)?.custName ?? ''),
  };
  // `isOver90` is used as a number of days, hence the new name.
  const { isOver90: overdueDays, buybackSave } = standingOfLease(store, lease, today);
  // A lease that was bought back is judged by its buyback alone; late rents no longer count.
  if (buybackSave) {
    const { buybackDate, buybackAmount } =
      buybackOf(store.all('manufacturer:buyback_info'), lease.id)?.content.formData ?? {};
    // Without a date the count starts today, which makes 0 days and so no entry.
    const since = String(buybackDate ?? today);
    // Dates are compared as text, which works as long as they are written year first. A date still
    // to come also gives 0.
    const days = since < today ? daysBetween(since, today) : 0;
    return days ? { ...own, term: '', overdueDays: days, overdueAmount: readAmount(buybackAmount ?? 0) } : undefined;
  }
  const loan = quotationId ? loanOf(store.all(releasedOf(LESSEES.loans)), quotationId) : undefined;
  // The standing may count days while no loan is found; without a loan there are no rents to list.
  if (!overdueDays || !loan) return undefined;
  // A rent that falls due today is not late yet.
  const late = openRentsOf(receivableOf(store, loan.id)).filter(({ planCollectDate }) => planCollectDate < today);
  // The term is that of the first late rent in the order that `openRentsOf` keeps, while the
  // amount covers all late ones.
  return { ...own, term: String(late[0]?.term ?? ''), overdueDays, overdueAmount: sumOf(late, 'openAmount') };
}

/** The longest late come first. */
export const lateLessees = (store: Store, today: string) =>
  orderBy(
    store.all(releasedOf(LESSEES.leases)).flatMap((lease) => lateLessee(store, lease, today) ?? []),
    'overdueDays',
    'desc',
  );
