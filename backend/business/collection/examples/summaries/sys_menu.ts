/*
 * Adds the summaries of credit limits and of repayments to the credit menu. Both entries are open
 * to the same roles.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * Holds for both entries, so a role added here sees both summaries.
 */
const ALL = ['staff', 'custAccount'];

export const examples = menu('menu-credit', [
  ['menu-limit-summary', ['额度汇总', 'Limit summary'], '', '/business/credit/limitCollectQuery', ALL],
  ['menu-repayments', ['还款状况', 'Repayments'], '', '/Collection/statementSum', ALL],
]);
