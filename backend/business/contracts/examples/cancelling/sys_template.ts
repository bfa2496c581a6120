/** Contracts that are voided or put back into force. */
import { at, type FieldRow, list, template } from '@backend/exampleData/templates';
import { text } from '@backend/server/texts';
import { omit } from 'lodash-es';

/**
 * The choices of contractType are spelled out here, while guaranteeType and state take theirs from
 * parameters. The keys of isState have to match the values of contractState: 0 is marked as over,
 * 1 as good.
 */
const CONTRACTS: FieldRow[] = [
  [
    'contractType',
    '合同类型',
    'Kind of contract',
    'SelectWidget',
    { isNoCondition: true },
    { enum: ['main', 'accessory'], enumNames: [text(['主合同', 'Main contract']), text(['从合同', 'Sub-contracts'])] },
  ],
  ['contractCode', '合同编号', 'Contract no.', 'InputWidget', at('contractCode', 130)],
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['traderDisplay', '交易对手', 'Counterparty', 'InputWidget', at('traderDisplay', 240)],
  [
    'guaranteeType',
    '合同种类',
    'Kind',
    'SelectParamWidget',
    { paramCode: 'contractKind', ...at('guaranteeType', 100) },
  ],
  ['amount', '合同金额', 'Amount', 'InputNumberWidget', { precision: 2, ...at('amount', 150) }],
  ['signDate', '签订日期', 'Signed on', 'DateWidget', at('signDate', 120)],
  [
    'state',
    '状态',
    'State',
    'SelectParamWidget',
    { paramCode: 'contractState', isState: { 0: 'over', 1: 'good' }, ...at('state', 100) },
  ],
];

/**
 * Kept apart because its listSchema is needed again below, where one column is taken out.
 */
const schema = list(CONTRACTS, { search: ['contractType', 'contractCode', 'custName', 'state'] });

/**
 * Both spreads are needed: the outer one keeps the rest of the schema, the inner one the rest of
 * listSchema, so that only displayColumns changes. Without a listSchema, omit would give an empty
 * object.
 */
export const examples = [
  template(
    'contractCancel',
    ['合同作废', 'Void contracts'],
    'contract_main_info_res',
    {
      ...schema,
      listSchema: {
        ...schema.listSchema,
        // Only asked for.
        displayColumns: omit(schema.listSchema?.displayColumns, 'contractType'),
      },
    },
    { serviceName: 'contract', category: 'credit' },
  ),
];
