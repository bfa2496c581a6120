/** Customers who are late go over to another collector. */
import { changeCustomer } from '@backend/business/customers/changing';
import { findRecord, rolesOf } from '@backend/server/access';
import { unprocessable } from '@backend/server/calls';
import type { Store, StoredIn } from '@backend/server/contract';
import { text } from '@backend/server/texts';
import type { ProcessEnd, ProcessStart, UnitOfStation } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import { areFilledIn, type Several, severalOf } from '@backend/workflow/several';
import type { CaseTransfer } from '@/business/collection/transfers/records';
import { idsIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { beginFor, lateAmong } from './customerProcesses';
import { dayOf, type OverdueCustomer, overdueOf, rowOf } from './overdueCustomers';

export const TRANSFERS: Several<'case_transfer_info'> = {
  collection: 'case_transfer_info',
  pages: { 'collection/CaseTransfer': 'caseTransfer' },
  immaterial: ['transferReason'],
};

const UNDER_WAY = text(['所选客户正在移交中', 'These customers are being handed over already']);

/** The customers by their ids; what else a screen says of them is read anew. */
const customersIn = (custEntity: unknown): string[] => idsIn(custEntity).flatMap((entry) => entry.split('-')[0] || []);

/**
 * Shared by the first filling of a document and its later refresh, so that both figure alike.
 */
const figuresOf = (store: Store, late: OverdueCustomer) => {
  const { contractNo, lastPaymentDate } = rowOf(store, late);
  return { contractNo, lastPaymentDate, maxArrear: late.maxArrear, overdueAmount: late.overdueAmount };
};

/**
 * A customer who has paid meanwhile gets zeros, without a contract number or a payment date.
 */
export function transfersOn(store: Store, { content }: StoredIn<'case_transfer_info'>, now: Date): CaseTransfer {
  const late = overdueOf(store, content.formData.custUniqueId ?? '', dayOf(now));
  return late ? figuresOf(store, late) : { maxArrear: 0, overdueAmount: 0 };
}

export function beginTransfer(start: ProcessStart): ContextFacts {
  const { store, context, now } = start;
  // Customers named in the documents of transfers still running, whoever began them.
  const running = new Set(
    runningRecords(store).flatMap(({ id }) =>
      severalOf(store, TRANSFERS, id).map(({ content }) => content.formData.custUniqueId),
    ),
  );
  // Of an entry such as cust1005-95-1-20270101 only cust1005 is used, so an id mustn't contain a
  // hyphen.
  const late = lateAmong(start, customersIn(context.custEntity));
  const free = late.filter(({ customer }) => !running.has(customer.id));
  // Customers already being handed over are left out silently: of three with one under way, two go
  // on. It is refused only when nobody remains.
  if (!free.length) throw new EngineFailure(UNDER_WAY);
  // Keyed by the entry itself, for use in the documents and again in custEntity below.
  const rows = new Map(free.map((one) => [one, rowOf(store, one)]));
  const { documents, ...about } = beginFor(start, TRANSFERS, 'caseTransfer', free, (one) => {
    const row = rows.get(one);
    return {
      ...figuresOf(store, one),
      custUniqueId: one.customer.id,
      custCode: row?.bPNo,
      custName: row?.custName,
      location: row?.city,
      sales: row?.sales,
      collectorPredue: row?.collector,
      applyDate: dayOf(now),
    };
  });
  // Written anew in the form it came in, id, days, amount and payment date, but with current
  // figures and just the customers who are free.
  const custEntity = free.map((one) => {
    // The hyphens have to go, as they separate the parts: 2027-01-01 becomes 20270101. Without a
    // payment the last part is empty.
    const paid = (rows.get(one)?.lastPaymentDate ?? '').replaceAll('-', '');
    return [one.customer.id, one.maxArrear, one.overdueAmount, paid].join('-');
  });
  return { ...about, custEntity: custEntity.join(','), caseTransferId: documents };
}

const isCollector = (store: Store, id: unknown): boolean => {
  const user = findRecord(store, 'sys_user', String(id ?? ''));
  // Only the role held in the first organization counts; somebody without one is looked up with an
  // empty place.
  const [place] = user?.organizations ?? [];
  return Boolean(
    user && user.valid !== '0' && rolesOf(store, user, place?.id ?? '').some(({ code }) => code === 'Collector'),
  );
};

/** Each customer gets another collector, who is one. */
export const areGivenAway: NonNullable<UnitOfStation['holds']> = (store, context, at) =>
  areFilledIn(TRANSFERS, 'collection/CaseTransfer')(store, context, at) &&
  severalOf(store, TRANSFERS, context.procInstId).every(({ content: { formData } }) => {
    // Handing a customer to the present collector doesn't count as a transfer and keeps the
    // station from being done.
    return formData.collectorNew !== formData.collectorPredue && isCollector(store, formData.collectorNew);
  });

/** The customer's record says who collects, and all lists go by that. */
export function settleTransfer({ outcome, record, store }: ProcessEnd): void {
  // With any other outcome the customers stay with their collectors.
  if (outcome !== 'approved') return;
  for (const { content } of severalOf(store, TRANSFERS, record.id)) {
    const { custUniqueId = '', custName, collectorNew } = content.formData;
    if (!collectorNew) continue;
    // Checked again although the station has asked for it: the new collector may have lost the
    // role or become invalid since then.
    if (!isCollector(store, collectorNew)) {
      throw unprocessable(`${custName}：新催收员已不在岗 / the new collector of ${custName} is none any more`);
    }
    // The change is recorded under whoever began the process, not under the last to approve.
    changeCustomer(store, custUniqueId, { collector: collectorNew }, { by: record.createdUserId });
  }
}
