/** Contracts to be looked up. */
import { at, type FieldRow, list, money, template } from '@backend/exampleData/templates';

/**
 * `at` is spread last here and in the rows below, so a key it brings would win over one written
 * before it. Keep that order when you add options.
 */
const customer: FieldRow = [
  'custName',
  '客户名称',
  'Customer',
  'InputWidget',
  { isDefaultSearchLabel: true, ...at('custName') },
];
const code: FieldRow = ['contractCode', '合同编号', 'Contract no.', 'InputWidget', at('contractCode', 130)];
const signed: FieldRow = ['signDate', '签订日期', 'Signed on', 'DateWidget', at('signDate', 120)];
const state: FieldRow = [
  'state',
  '状态',
  'State',
  'SelectParamWidget',
  { paramCode: 'contractState', isState: { 0: 'over', 1: 'good' }, ...at('state', 100) },
];
const amount = money('amount', '合同金额', 'Amount', 150);

/**
 * Used by the list of sub-contracts alone. The field is called `guaranteeType`, while its options
 * come from `contractKind`.
 */
const kind: FieldRow = [
  'guaranteeType',
  '合同类型',
  'Kind',
  'SelectParamWidget',
  { paramCode: 'contractKind', ...at('guaranteeType', 144) },
];
const party: FieldRow = ['traderDisplay', '交易对手', 'Counterparty', 'InputWidget', at('traderDisplay', 260)];
/**
 * Feeds both the columns and the totals of the third list, so a sum added here is shown and
 * totalled at once. The other two lists take `amount` alone.
 */
const figures = [amount, money('paidOut', '放款金额', 'Paid out', 150), money('owed', '未收金额', 'Still owed', 150)];

/**
 * `totalUpFields` wants bare field names, so the first cell of each row in `figures` is taken:
 * `amount`, `paidOut` and `owed`. The names in `search` must match fields among the columns of the
 * same list.
 */
export const examples = [
  template(
    'contractQuery',
    ['合同查询', 'Contracts'],
    'contract_main_info_res',
    list([customer, code, signed, amount, state], { search: ['custName', 'contractCode', 'signDate'] }),
    'credit',
  ),
  template(
    'contractQueryOther',
    ['从合同查询', 'Sub-contracts'],
    'contract_accessory_info_res',
    list([customer, code, kind, party, signed, amount, state], {
      search: ['custName', 'contractCode', 'guaranteeType', 'traderDisplay'],
    }),
    'credit',
  ),
  template(
    'sdkhtTjQuery',
    ['合同统计', 'Contracts in total'],
    'contract_main_info_res',
    list([customer, code, signed, ...figures], {
      search: ['custName', 'contractCode', 'signDate'],
      totalUpFields: figures.map(([name]) => name),
    }),
    'credit',
  ),
];
