/** The deposits of all loans, for screens that need them. */
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

interface DepositRow {
  loanId: string;
  payer?: string;
  marginCollectAmount: number;
  marginRemain: number;
}

/**
 * Empty until the first query, so readers can go through it without a check for undefined.
 */
const state: { marginList: readonly DepositRow[] } = { marginList: [] };

/**
 * One effect posts the condition, and `keep` names the field of the state that its answer belongs
 * to. That name has to match the key in `state`.
 */
const receiptAndPayment = serviceModel(
  'receiptAndPayment',
  state,
  ({ strict }) => ({
    queryMarginList: strict(
      ({ condition }: { condition: object }) =>
        strictRequest<readonly DepositRow[]>('/api/rent/receiptAndPayment/marginList', {
          method: 'POST',
          body: condition,
        }),
      { keep: 'marginList' },
    ),
  }),
  {
    // Can ignore the former state because the list is its only field.
    setMarginList: (_: typeof state, { marginList }: typeof state) => ({ marginList }),
  },
);

declare module '@/core/store' {
  interface Models {
    receiptAndPayment: ShapeOf<typeof receiptAndPayment>;
  }
}

export default receiptAndPayment;
