import type { ListRoute, QueryListHandle } from '@/lists/contract';
import { FLOW } from './records';

/** Loaded when something begins. */
const starting = () => import('./starting');

const withChosen = (flow: string) => async (list: QueryListHandle) =>
  (await starting()).startWith(flow, list.state.selectedRows);

export const lists: ListRoute[] = [
  {
    path: '/business/credit/FlowCreate',
    title: ['额度管理', 'Limits'],
    list: 'creditLimitQuery',
    service: 'credit',
    hide: ['add', 'remove', 'operations'],
    handlers: {
      startNewCredit: async () => (await starting()).startNewCredit(),
      startAddition: withChosen(FLOW.addition),
      startReview: withChosen(FLOW.review),
      startAmendment: withChosen(FLOW.amendment),
    },
  },
];
