/*
 * One company on the blacklist, marked by blackStatus 'in'.
 */
import { written } from '../../story/records';

export const examples = [
  written('black1', { custName: '苏州昌汇商贸有限公司', unifiedCreditCode: '91320506MA9B3C2D4E', blackStatus: 'in' }),
];
