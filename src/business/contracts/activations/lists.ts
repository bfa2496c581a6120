/*
 * Declares the list of payouts, which is there for looking up only: the number of a loan links to
 * the page of that payout.
 */
import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/Contract/activations',
    title: ['放款信息', 'Payouts'],
    list: 'activationQuery',
    service: 'contract',
    hide: ['add', 'remove', 'selection', 'operations'],
    link: { column: 'loanNum', opens: '/Contract/activation?id={id}' },
    authority: 'staff',
  },
];
