/** The instalments in which a factoring contract is paid back, as its parties sign them. */
import { contractsIn } from '@backend/business/contracts/examples/accessories/parts/rows';
import { SEALS } from '@backend/business/contracts/examples/drawdownContracts/parts/seals';
import {
  apart,
  at,
  type FieldRow,
  fields,
  form,
  innerList,
  list,
  officeTemplate,
  RESET,
  SAVE,
  SEARCH,
  START,
  template,
  together,
} from '@backend/exampleData/templates';

const contract = { serviceName: 'contract', category: 'credit' };
/**
 * The schedule form and the form of its seals are bound to this same collection.
 */
const SCHEDULES = 'contract_instalment_info';
/**
 * A plain set of options to spread into a row, unlike the money function that other template files
 * import to build whole rows.
 */
const money = { precision: 2, ...apart };

/**
 * The names custName, sellerName, singleFactorProtocolCode and principal return as placeholders in
 * SCHEDULE, so renaming one here means renaming it there. Only the kind of text is mandatory.
 */
const BASICS: FieldRow[] = [
  ['custName', '债务人', 'Debtor', 'DisplayWidget'],
  ['sellerName', '卖方', 'Seller', 'DisplayWidget'],
  ['singleFactorProtocolCode', '协议编号', 'Agreement no.', 'DisplayWidget'],
  ['principal', '还款本金', 'Principal', 'InputNumberWidget', { precision: 2, disabled: true }],
  ['isFormContract', '合同文本', 'Text', 'RadioParamWidget', { must: true, paramCode: 'isFormContract' }],
  ['remark', '说明', 'Remark', 'TextAreaWidget', { colspan: 12, maxLength: 500 }],
];

/**
 * The sixth element of the amount rows declares them as numbers although they use the
 * DisplayWidget. Apart from loanNum, which is not printed, each name is a placeholder in the
 * repeated row of SCHEDULE.
 */
const INSTALMENT: FieldRow[] = [
  ['loanNum', '借据编号', 'Loan no.', 'DisplayWidget', { width: 110, ...apart }],
  ['term', '期次', 'Term', 'DisplayWidget', { width: 64, ...apart }],
  ['payDate', '还款日', 'Due on', 'DisplayWidget', { width: 120, isDefaultSearchLabel: true, ...apart }],
  ['principal', '本金', 'Principal', 'DisplayWidget', { width: 150, ...money }, { type: 'number' }],
  ['interest', '利息', 'Interest', 'DisplayWidget', { width: 130, ...money }, { type: 'number' }],
  ['currentRent', '还款金额', 'Instalment', 'DisplayWidget', { width: 150, ...money }, { type: 'number' }],
];

/**
 * Here principal is labelled as what is left of the contract, whereas in INSTALMENT it is the part
 * of a single instalment.
 */
const CONTRACTS: FieldRow[] = [
  ['custName', '债务人', 'Debtor', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['sellerName', '卖方', 'Seller', 'InputWidget', at('sellerName', 260)],
  ['contractCode', '协议编号', 'Agreement no.', 'InputWidget', at('contractCode', 130)],
  ['signDate', '签订日期', 'Signed on', 'DateWidget', at('signDate', 120)],
  ['principal', '未还本金', 'Principal left', 'InputNumberWidget', { precision: 2, ...at('principal', 150) }],
];

/**
 * Text of the printed schedule. The loop over instalmentList opens in the first cell of a table
 * row and closes in the last, so that the row repeats for each instalment: three instalments print
 * three rows. Inside the loop {principal} means the instalment's principal, above it the total to
 * repay. The header, the agreement line and the tables take the other names from BASICS, and
 * lessor.name from outside the form.
 */
const SCHEDULE = `
header: {singleFactorProtocolCode}
footer: 第[page]页 共[pages]页
# 分期还款计划表
协议编号：{singleFactorProtocolCode}
|---|-----------|
| 保理公司 | {lessor.name} |
| 债务人 | {custName} |
| 卖方 | {sellerName} |
| 还款本金（元） | {principal} |
## 还款计划
| 期次 | 还款日 | 本金（元） | 利息（元） | 还款金额（元） |
|---|---|---|---|---|
| {#instalmentList}{term} | {payDate} | {principal} | {interest} | {currentRent}{/instalmentList} |
债务人按本计划表还款。本计划表自各方盖章之日起生效，为保理协议的组成部分。
|-----|-----|
| 保理公司（盖章） | 债务人（盖章） |
| {lessor.name} | {custName} |
| 日期： | 日期： |
`;

/**
 * The schedule form is put together by hand from two groups of fields, the second holding the
 * inner list, which is disabled and has no add or remove button; saving is its one button. For the
 * file list, buttons is set to an empty list after the spread, which overrides what contractsIn
 * may supply. The office template names instalmentSchedule as its form, so that code ties the
 * printed text to the fields it is filled from.
 */
export const examples = [
  template(
    'instalmentScheduleStart',
    ['分期还款计划', 'Instalment schedule'],
    'contract_main_info_res',
    list(CONTRACTS, { search: ['custName', 'contractCode'], searchButtons: [START, SEARCH, RESET] }),
    contract,
  ),
  template(
    'instalmentSchedule',
    ['分期还款计划表', 'Instalment schedule'],
    SCHEDULES,
    {
      type: 'object',
      ...together(
        fields(BASICS, { group: '基本信息' }),
        fields(
          [
            innerList('instalmentList', '还款计划', 'Repayment plan', INSTALMENT, {
              noAddButton: true,
              noRemoveButton: true,
              disabled: true,
            }),
          ],
          { group: ['还款计划', 'Repayment plan'] },
        ),
      ),
      buttons: [SAVE],
      uiSchema: { facts: ['singleFactorProtocolCode', 'principal'] },
    },
    contract,
  ),
  template('instalmentSeals', ['分期还款计划表签署', 'Seals of a schedule'], SCHEDULES, form(SEALS), contract),
  template(
    'instalmentFile',
    ['分期还款计划表文件', 'Text of a schedule'],
    'contract_accessory_list',
    { ...contractsIn('code', 'kind', 'trader', 'missing'), buttons: [] },
    contract,
  ),
  officeTemplate('gradationDeliverSchedule', '分期还款计划表', SCHEDULE, { form: 'instalmentSchedule' }),
];
