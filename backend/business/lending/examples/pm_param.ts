/*
 * Gives the coded choices for paying interest and for kinds of bills.
 */
import { typesOf } from '@backend/exampleData/params';

const type = typesOf('融资管理');

/**
 * The bill form starts with `billKind` '1'.
 */
export const examples = [
  type('repaymentMethod', '付息方式', [
    ['0', '按期付息', 'Interest by terms'],
    ['1', '利随本清', 'Interest with the principal'],
  ]),
  type('billKind', '票据种类', [
    ['1', '银行承兑汇票', 'Accepted by a bank'],
    ['2', '商业承兑汇票', 'Accepted by a company'],
  ]),
];
