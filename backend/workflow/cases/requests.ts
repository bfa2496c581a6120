/*
 * Sample requests as data, one still without any step and one submitted on the day it began; the
 * customers are constants that form their contexts.
 */
import type { Case } from '../cases';

const LANGCHUAN = { custId: 'cust1004', custName: '北京朗川医疗科技有限公司' };
const TUOYAN = { custId: 'cust1007', custName: '上海拓研医疗设备股份有限公司' };

export const cases: Case[] = [
  { id: 'process4b', process: 'RatingApproval', by: 'huangbo', daysAgo: 2, context: LANGCHUAN, steps: [] },
  {
    id: 'process9',
    process: 'manufactureLoanApproval',
    by: 'huangbo',
    daysAgo: 2,
    context: { ...TUOYAN, requestId: 'request9' },
    steps: [['huangbo', 'submit', 2]],
  },
];
