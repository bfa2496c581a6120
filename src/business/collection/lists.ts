/*
 * Declares the repayments list and gives its rows a noPayAmount: the rounded remainingAmount, or 0
 * where that is missing.
 */
import { roundTo } from '@/core/money';
import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/Collection/statementSum',
    title: ['还款状况', 'Repayments'],
    list: 'statementOfAccountSumApp',
    hide: ['add', 'remove', 'operations', 'selection'],
    isScreenOnPhone: true,
    props: {
      afterQuery: (rows) => rows.map((row) => ({ ...row, noPayAmount: roundTo(row.remainingAmount ?? 0) })),
    },
  },
];
