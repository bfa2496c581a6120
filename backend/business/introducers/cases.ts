/*
 * Provides one sample application to admit an introducer, begun a day ago and with no steps taken
 * yet.
 */
import type { Case } from '@backend/story/playing';

export const cases: Case[] = [
  {
    id: 'process0',
    process: 'introducerAccess',
    by: 'wutong',
    daysAgo: 1,
    context: {
      custId: 'cust1009',
      custName: '上海启衡新能源有限公司',
      custEnName: 'Shanghai Qiheng New Energy',
      businessUnit: '2',
      introducerCategory: '1',
      IATemplate: '0',
      primaryMG: 'user-wutong',
      IntroducerStates: ',',
    },
    steps: [],
  },
];
