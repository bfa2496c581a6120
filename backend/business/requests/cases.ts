/*
 * Sets up one rating approval, begun two days ago, with no steps taken.
 */
import type { Case } from '@backend/story/playing';

const LANGCHUAN = { custId: 'cust1004', custName: '北京朗川医疗科技有限公司' };

export const cases: Case[] = [
  { id: 'process4b', process: 'RatingApproval', by: 'huangbo', daysAgo: 2, context: LANGCHUAN, steps: [] },
];
