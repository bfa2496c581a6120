/** How accounting books each kind of payment: a debit on an account, and what is owed to the payee as a vendor. */
import { released } from '@backend/story/records';
import { POSTING } from '@/business/factoring/paymentRequests';
import { PAYMENT_TYPE } from '@/business/receipts/payments';

const ACCOUNTS = { deposit: '2205010000', refund: '2203010000', other: '6602010000' } as const;

export const examples = Object.entries(ACCOUNTS).map(([kind, account]) =>
  released(
    `posting${kind}`,
    {
      paymentType: PAYMENT_TYPE[kind as keyof typeof ACCOUNTS],
      pk: [POSTING.PK1, POSTING.PK2],
      accountNo: [account, ''],
      isShow: ['true', 'false'],
    },
    { by: 'wangqiang', on: -600 },
  ),
);
