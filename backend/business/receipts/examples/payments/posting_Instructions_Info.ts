/** How accounting books each kind of payment: a debit on an account, and what is owed to the payee as a vendor. */
import { released } from '@backend/story/records';
import { POSTING } from '@/business/factoring/paymentRequests';
import { PAYMENT_TYPE } from '@/business/receipts/payments';

const ACCOUNTS = { deposit: '2205010000', refund: '2203010000', other: '6602010000' } as const;

/** The fee without its tax, the tax, and what the payee gets. */
const lawFee = released(
  'postinglawFee',
  {
    paymentType: PAYMENT_TYPE.lawFee,
    pk: [POSTING.PK1, POSTING.PK1, POSTING.PK2],
    accountNo: ['1221010000', '2221010000', ''],
    isShow: ['true', 'true', 'false'],
  },
  { by: 'wangqiang', on: -600 },
);

const others = Object.entries(ACCOUNTS).map(([kind, account]) =>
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

export const examples = [...others, lawFee];
