/*
 * Defines two lists of what went into and out of a deposit, alike but for path, title and list
 * code.
 */
import type { ListRoute } from '@/lists/contract';

const authority = ['Finance', 'CFO'];

/** Of the deposit that one payer has paid for one loan. */
const ofDeposit = {
  service: 'contract',
  hide: ['add', 'remove', 'selection', 'operations'],
  authority,
  // The loan and the payer come from the address, and a missing one becomes an empty string.
  props: ({ activationId = '', payer = '' }) => ({ refData: { activationId, payer } }),
} satisfies Partial<ListRoute>;

export const lists: ListRoute[] = [
  {
    ...ofDeposit,
    path: '/Contract/marginFills',
    title: ['保证金补足明细', 'Paid into the deposit'],
    list: 'marginFillDetail',
  },
  {
    ...ofDeposit,
    path: '/Contract/marginOffsets',
    title: ['保证金抵扣明细', 'Taken from the deposit'],
    list: 'marginOffsetDetail',
  },
];
