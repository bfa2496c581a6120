/** Contracts that end. */
import { at, type FieldRow, form, list, money, RESET, SEARCH, START, template } from '@backend/exampleData/templates';

const contract = { serviceName: 'contract', category: 'payment' };

/**
 * The three amounts are built by the money helper with one width of 150; the other rows are
 * written out, with at given the field's own name.
 */
const CONTRACTS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['contractCode', '合同编号', 'Contract no.', 'InputWidget', at('contractCode', 130)],
  ['signDate', '签订日期', 'Signed on', 'DateWidget', at('signDate', 120)],
  money('owed', '未收金额', 'Still owed', 150),
  money('amount', '合同金额', 'Amount', 150),
  money('marginRemain', '保证金余额', 'Left of the deposit', 150),
];

/**
 * The deposit to refund is disabled, so the user sees it but cannot change it. The end date is the
 * one mandatory field, and the remark stops at 500 characters.
 */
const FINISH: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['contractCode', '合同编号', 'Contract no.', 'DisplayWidget'],
  ['marginRemain', '待退还保证金', 'Deposit to refund', 'InputNumberWidget', { precision: 2, disabled: true }],
  ['finishDate', '结清日期', 'Ended on', 'DateWidget', { must: true }],
  ['remark', '说明', 'Remark', 'TextAreaWidget', { colspan: 12, maxLength: 500 }],
];

/**
 * The code contractFinishStart is the queryCode in the flow_data_config of this folder, so both
 * have to be renamed together. The facts repeat two field names of FINISH.
 */
export const examples = [
  template(
    'contractFinishStart',
    ['合同结清', 'End of a contract'],
    'contract_main_info_res',
    list(CONTRACTS, { search: ['custName', 'contractCode'], searchButtons: [START, SEARCH, RESET] }),
    contract,
  ),
  template(
    'contractFinish',
    ['合同结清', 'End of a contract'],
    'contract_finish_info',
    { ...form(FINISH), uiSchema: { facts: ['finishDate', 'marginRemain'] } },
    contract,
  ),
];
