/** The customers who are late with their rents: what each of them owes, who collects it, and what was said last. */
import { lateRents, loansOf, openRentsOf } from '@backend/business/receipts/contractDebts';
import { receivableOf } from '@backend/business/receipts/receivables';
import type { Store, Stored } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { allBy } from '@backend/store/finding';
import { releasedOf } from '@backend/store/versions';
import dayjs from 'dayjs';
import { orderBy } from 'lodash-es';
import { AMOUNT_TYPE, type Receivable } from '@/business/receipts/receivables';
import { isRent } from '@/business/schedules/records';
import { addAmounts, sumOf } from '@/core/money';

const CUSTOMERS = 'customer_basic_info';

type LateTerm = ReturnType<typeof lateRents>[number] & { contractId: string; contractCode: string };

export interface OverdueCustomer {
  customer: Stored;
  terms: readonly LateTerm[];
  /** The rents that are late. */
  overdueAmount: number;
  /** What their lateness has cost and wasn't paid yet. */
  unpaidLPCSum: number;
  /** Days since the oldest one fell due. */
  maxArrear: number;
}

const contractsByCustomer = allBy(({ content }) => content.formData.custId);
const contactsByCustomer = allBy(({ content }) => content.formData.customerId);
const recordsByCustomer = allBy(({ content }) => content.formData.uniqueId);

export const contractsOf = (store: Store, custId: string) =>
  contractsByCustomer(store.all(releasedOf('contract_main_info')), custId);

export const dayOf = (time?: Date): string => dayjs(time).format('YYYY-MM-DD');

/** How a customer stands on a day; nothing where no rent is late. */
export function overdueOf(store: Store, custId: string, date: string): OverdueCustomer | undefined {
  const customer = store.find(releasedOf(CUSTOMERS), custId);
  if (!customer) return undefined;
  const terms = contractsOf(store, custId).flatMap(({ id, content }) =>
    lateRents(store, id, date).map((term) => {
      return { ...term, contractId: id, contractCode: String(content.formData.ContractCode ?? '') };
    }),
  );
  const unpaid = terms.filter(({ overduePayment }) => overduePayment > 0);
  const unpaidLPCSum = sumOf(terms, 'upaidOverdueInterest');
  if (!unpaid.length && !unpaidLPCSum) return undefined;
  return {
    customer,
    terms,
    overdueAmount: sumOf(unpaid, 'overduePayment'),
    unpaidLPCSum,
    maxArrear: Math.max(0, ...unpaid.map(({ overdueDays }) => overdueDays)),
  };
}

/** The longest overdue come first. */
export function overdueCustomers(store: Store, date: string): OverdueCustomer[] {
  const ids = new Set(
    store.all(releasedOf('contract_main_info')).map(({ content }) => String(content.formData.custId)),
  );
  const late = [...ids].flatMap((id) => overdueOf(store, id, date) ?? []);
  return orderBy(late, ['maxArrear', 'overdueAmount'], ['desc', 'desc']);
}

/** What was noted of a customer, the newest first. */
export const recordsOf = (store: Store, custId: string): Stored[] =>
  orderBy(
    recordsByCustomer(store.all('collection_detail'), custId),
    [({ content }) => content.formData.traceDate ?? '', 'createdTime'],
    ['desc', 'desc'],
  );

/** Whom collectors call. */
const COLLECTION = '2';

/** A row of the collectors' lists, which go by these names. */
export function rowOf(store: Store, { customer, terms, ...sums }: OverdueCustomer) {
  const { custId, custName, collector, primaryMG, location } = customer.content.formData;
  const loans = contractsOf(store, customer.id).flatMap(({ id }) => loansOf(store, id));
  const receivables = loans.flatMap(({ id }) => receivableOf(store, id) ?? []);
  const open = receivables.flatMap((receivable) => openRentsOf(receivable));
  const contacts = contactsByCustomer(store.all('customer_contact_info'), customer.id).map(
    ({ content }) => content.formData,
  );
  const ours = contacts.filter(({ contactRole }) => contactRole === COLLECTION);
  const [last] = recordsOf(store, customer.id);
  const { traceDate, traceDetails, traceType, nextTraceDate } = last?.content.formData ?? {};
  return {
    id: customer.id,
    uniqueId: customer.id,
    bPNo: custId,
    custName,
    custEnglishName: englishNameOf(store, customer.id),
    collector,
    sales: primaryMG,
    city: location,
    ...sums,
    allCollection: addAmounts(sums.overdueAmount, sums.unpaidLPCSum),
    contractNo: [...new Set(terms.map(({ contractCode }) => contractCode))].join(','),
    lastPaymentDate: lastPaymentOn(receivables),
    outstandingAmount: sumOf(open, 'openAmount'),
    remainingAmount: sumOf(open, 'principal'),
    cellNum: ours.map(({ cellNum }) => cellNum),
    contact: ours.map(({ contact }) => contact),
    ...{ traceDate, traceDetails, traceType, nextTraceDate },
    // On the day itself it is time to call, too.
    followUpDays: nextTraceDate ? Math.max(0, dayjs(dayOf()).diff(String(nextTraceDate), 'day') + 1) : 0,
  };
}

/** The last day on which a rent was paid, or a part of it. */
export const lastPaymentOn = (receivables: readonly Receivable[]): string | undefined =>
  receivables
    .flatMap(({ content }) => content.debt.filter(isRent))
    .flatMap(({ collectItemInfo }) => collectItemInfo)
    .filter(({ reverseState, amountType }) => reverseState !== '1' && amountType === AMOUNT_TYPE.rent)
    .flatMap(({ thisCollectDate }) => thisCollectDate ?? [])
    .sort()
    .at(-1);

/** The same for lists in which `custId` is the customer's id. */
export const sheetRowOf = (store: Store, overdue: OverdueCustomer) => {
  const row = rowOf(store, overdue);
  return { ...row, custId: row.id, customerName_CN: row.custName };
};
