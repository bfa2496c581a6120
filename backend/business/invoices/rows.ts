/** The rows of the invoice lists. */
import type { Call, Store } from '@backend/server/contract';
import { oncePerDocument } from '@backend/store/finding';
import dayjs from 'dayjs';
import { orderBy } from 'lodash-es';
import { type Bill, type Due, stageOf } from '@/business/invoices/records';
import { billableByLoan } from './billable';
import { type BillDocument, billedInVain, type billingOf, billingsOf, billsIn } from './bills';

export const dayAt = ({ now }: Pick<Call, 'now'>): string => dayjs(now()).format('YYYY-MM-DD');

/** Names a row: a rent can be two of them. */
const rowIdOf = ({ debtId, paymentType }: Pick<Due, 'debtId' | 'paymentType'>) => `${debtId}x${paymentType}`;

/** What is due, with how far it is billed. What calls send back of an amount due stands together under `result`. */
export const dueRows = (store: Store, today: string) => {
  const dues = billableByLoan(store);
  return [...dues, billedInVain(store, dues)].flatMap((own) => rowsFor(store, own, today));
};

export const rowsFor = (store: Store, dues: readonly Due[], today: string) =>
  rowsOf(dues, billingsOf(store, dues, today));

const rowsOf = oncePerDocument((dues: readonly Due[], billings: ReturnType<typeof billingsOf>) =>
  billings.flatMap((billing, at) => {
    const due = dues[at];
    return due ? [rowOf(due, billing)] : [];
  }),
);

function rowOf(due: Due, billing: ReturnType<typeof billingOf>) {
  const { contractId, projectId, custId, paymentType, planCollectDate, taxRate, debtId, planCollectAmount } = due;
  const uniqueId = rowIdOf(due);
  const result = { contractId, projectId, custId, paymentType, planCollectDate, taxRate, debtId, planCollectAmount };
  // A field first, see `oncePerDocument`.
  return { uniqueId, ...due, ...billing, id: uniqueId, result };
}

export type DueRow = ReturnType<typeof dueRows>[number];

/** Bills with their fields at the top. */
export const billRow = ({ id, content }: BillDocument) => {
  const bill: Bill = content.formData;
  return {
    ...bill,
    id,
    uniqueId: id,
    stage: stageOf(bill),
    activationNoToInt: Number(bill.activationNo) || '',
  };
};

/** The newest first, and above them those that wait for their invoice. */
export const billRows = (store: Store) =>
  orderBy(billsIn(store).map(billRow), [({ billDate }) => billDate ?? 'z'], ['desc']);
