/** A statement of the bank that is still to be imported. */
import { nameOf } from '@backend/story/customers';
import { statement } from '@backend/story/receipts';
import { written } from '@backend/story/records';

/**
 * These six stand in the order of the cells in `rows`: a column added here has to be added there,
 * too.
 */
const HEAD = ['流水号', '交易日期', '付款户名', '交易方式', '币种', '交易金额'];

/**
 * A `payerName` of the receipt's own wins; `payer` is looked up only where there is none. 21600 is
 * written as 21600.00.
 */
const rows = statement.map(({ transCode, date, amount, payer, payerName = nameOf(payer ?? '') }) => {
  return [transCode, date, payerName, '网银转账', '人民币', amount.toFixed(2)];
});

export const examples = [
  written(
    'statement',
    {
      name: '银行对账单.xlsx',
      typeName: 'xlsx',
      catalogId: 'catalog-statements',
      exampleText: [HEAD, ...rows].map((row) => row.join('\t')).join('\n'),
    },
    { by: 'wangqiang' },
  ),
];
