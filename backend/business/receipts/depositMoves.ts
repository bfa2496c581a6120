/** Deposits with all that went in and out. */
import type { Store } from '@backend/server/contract';
import { orderBy } from 'lodash-es';
import type { DepositMove, Receivable } from '@/business/receipts/receivables';
import { ROW } from '@/business/schedules/records';
import { sumOf } from '@/core/money';
import { depositLeft } from './receivables';

export interface Move extends Pick<DepositMove, 'date' | 'amount'> {
  id: string;
  kind: DepositMove['kind'];
}

/**
 * Here margin lists dated moves, unlike the margin of the receivable, whose entries hold the
 * collected amounts and their own moves.
 */
interface DepositOfLoan {
  receivable: Receivable;
  payer: string;
  marginCollectAmount: number;
  marginRemain: number;
  margin: Move[];
}

/** One for each loan and payer. */
export function depositsOf(store: Pick<Store, 'all'>): DepositOfLoan[] {
  return (store.all('account_receivable') as readonly unknown[] as readonly Receivable[]).flatMap((receivable) => {
    const { margin = [] } = receivable.content;
    // Entries without a payer count as the payer '', and so share one group. A receivable without
    // margin entries gives no deposit at all, even if its debts have a deposit row.
    const payers = new Set(margin.map(({ payer = '' }) => payer));
    return [...payers].map((payer) => {
      const own = margin.filter((one) => (one.payer ?? '') === payer);
      const taken = own.flatMap(({ moves = [] }) => moves);
      // The payer '' becomes undefined again for depositLeft. Sorting by date is stable, so on the
      // same day what was paid in stands before what was taken out.
      return {
        receivable,
        payer,
        marginCollectAmount: sumOf(own, 'marginCollectAmount'),
        marginRemain: depositLeft(receivable, payer || undefined),
        margin: orderBy([...paidIn(receivable, payer), ...taken], 'date'),
      };
    });
  });
}

/**
 * Payments into a deposit are read from the debts, not from the margin entries. Reversed ones are
 * left out, and one without a day of its own takes the planned day of its debt.
 */
const paidIn = ({ content: { debt } }: Receivable, payer: string): Move[] =>
  debt
    .filter((one) => one.term === ROW.deposit && (one.payer ?? '') === payer)
    .flatMap(({ collectItemInfo, planCollectDate }) =>
      collectItemInfo
        .filter(({ reverseState }) => reverseState !== '1')
        .map(({ itemId, thisCollectDate = planCollectDate, thisCollectAmount }) => {
          return { id: itemId, kind: 'fill', date: thisCollectDate, amount: thisCollectAmount } as const;
        }),
    );

/** What went into a deposit, or out of it. */
export const movesOf = (
  store: Pick<Store, 'all'>,
  { activationId, payer }: { activationId: unknown; payer: unknown },
  isWanted: (kind: Move['kind']) => boolean,
): Move[] =>
  depositsOf(store)
    .filter((one) => one.receivable.content.loanId === activationId && one.payer === (payer ?? ''))
    .flatMap(({ margin }) => margin.filter(({ kind }) => isWanted(kind)));
