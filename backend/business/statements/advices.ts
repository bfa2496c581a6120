/**
 * What customers are told to pay on a day. No record holds an advice: its id names customer, day and contracts, and
 * everything else is computed from what is owed.
 */
import { receiverOf } from '@backend/business/invoices/billable';
import { loanOf } from '@backend/business/receipts/dues';
import type { Store } from '@backend/server/contract';
import { groupBy, uniq } from 'lodash-es';
import { openOf, type Receivable } from '@/business/receipts/receivables';
import type { Advice } from '@/business/statements/records';
import { sumOf } from '@/core/money';

/** The payments on an agreement that count, by their numbers. */
export interface Activations {
  from?: unknown;
  to?: unknown;
}

type Due = ReturnType<typeof duesIn>[number];

function duesIn(store: Store, { from, to }: Activations = {}) {
  return (store.all('account_receivable') as readonly unknown[] as readonly Receivable[]).flatMap(({ content }) => {
    const { contractId, contractCode, custId } = content.formData;
    const loan = loanOf(store, content.loanId)?.content.formData;
    const activationNo = Number(loan?.activationNo) || 0;
    if (content.awaitsPayout || activationNo < Number(from || 0) || activationNo > Number(to || Infinity)) return [];
    return content.debt.map((debt) => ({
      payer: debt.payer || String(custId ?? ''),
      contractId: String(contractId ?? ''),
      contractCode: String(contractCode ?? ''),
      loanNum: loan?.loanNum,
      term: debt.term > 0 ? debt.term : '',
      date: debt.planCollectDate,
      planCollectAmount: debt.planCollectAmount,
      collectedAmount: debt.collectedAmount,
      openAmount: openOf(debt),
    }));
  });
}

const SEPARATOR = '_';
const idOf = ([first, ...more]: readonly [Due, ...Due[]]): string =>
  [first.payer, first.date, ...uniq([first, ...more].map(({ contractId }) => contractId))].join(SEPARATOR);

const groupsOf = (dues: readonly Due[], keyOf: (due: Due) => string) =>
  Object.values(groupBy(dues, keyOf)) as [Due, ...Due[]][];

const isOpen = ({ openAmount, contractId }: Due) => openAmount > 0 && Boolean(contractId);

/** All that still have something to pay, the earliest first. */
export function advicesIn(store: Store, activations?: Activations): Advice[] {
  const dues = duesIn(store, activations).filter(isOpen);
  return groupsOf(dues, ({ payer, date }) => payer + date)
    .map((group) => {
      const id = idOf(group);
      const [{ payer, date }] = group;
      const { custName, custCode } = receiverOf(store, payer);
      return {
        ...{ id, uniqueId: id, rowKey: id, custId: payer, custCode, custName },
        role: DEBTOR,
        planCollectDate: date,
        shoouldCollectAmount: sumOf(group, 'openAmount'),
        contractCodeList: uniq(group.map(({ contractCode }) => contractCode)),
        contractState: RUNNING,
      };
    })
    .sort((one, other) => one.planCollectDate.localeCompare(other.planCollectDate));
}

const DEBTOR = '债务人';
/** Something is owed on its contracts. */
const RUNNING = '1';

/** The same by contract. */
export const adviceRowsByContract = (store: Store, activations?: Activations) =>
  groupsOf(duesIn(store, activations).filter(isOpen), ({ payer, date, contractId }) => payer + date + contractId).map(
    (group) => {
      const [{ payer, date, contractId, contractCode }] = group;
      const id = idOf(group);
      return {
        ...{ id, uniqueId: id, role: DEBTOR, collectedDate: date, custId: payer, contractId, contractCode },
        custName: receiverOf(store, payer).custName,
        openAmount: sumOf(group, 'openAmount'),
      };
    },
  );

/** What an advice lists, also what was paid since; nothing for whoever may not see it. */
export function readAdvice(store: Store, id: unknown, activations?: Activations) {
  const [payer = '', date = '', ...contracts] = String(id ?? '').split(SEPARATOR);
  const dues = duesIn(store, activations).filter(
    (due) => due.payer === payer && due.date === date && contracts.includes(due.contractId),
  );
  return dues.length ? { ...receiverOf(store, payer), date, dues, total: sumOf(dues, 'openAmount') } : undefined;
}
