/*
 * Lists whom a letter can go to, the debtor or a guarantor.
 */
import { typesOf } from '@backend/exampleData/params';

export const examples = [
  typesOf('资产管理')('letterRecipient', '收函人身份', [
    ['1', '债务人', 'Debtor'],
    ['2', '担保人', 'Guarantor'],
  ]),
];
