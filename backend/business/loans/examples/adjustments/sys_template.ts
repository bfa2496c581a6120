/** Running contracts that are repaid otherwise. */
import {
  amount,
  apart,
  at,
  type FieldRow,
  form,
  list,
  RESET,
  SEARCH,
  START,
  template,
  wide,
} from '@backend/exampleData/templates';

const contract = { serviceName: 'contract', category: 'credit' };
/**
 * Shared by both start lists, which thereby offer starting the process next to searching and
 * resetting.
 */
const searchButtons = [START, SEARCH, RESET];

/**
 * The spread of at comes after amount, so where both set an option the one from at counts. The
 * names custName, contractCode and loanNum are repeated as search fields in contractAdjustStart.
 */
const LOANS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['contractCode', '合同编号', 'Contract no.', 'InputWidget', at('contractCode', 130)],
  ['loanNum', '借据编号', 'Loan no.', 'InputWidget', at('loanNum', 120)],
  ['amount', '放款金额', 'Loan', 'InputNumberWidget', { ...amount, ...at('amount', 150) }],
  ['owed', '未收金额', 'Still owed', 'InputNumberWidget', { ...amount, ...at('owed', 150) }],
];

/**
 * The default search label sits on the project name here and not on the customer as in LOANS,
 * since a row stands for a project.
 */
const PROJECTS: FieldRow[] = [
  ['projectNo', '项目编号', 'Project no.', 'InputWidget', { width: 110, ...apart }],
  ['projectName', '项目名称', 'Project', 'InputWidget', { isDefaultSearchLabel: true, ...apart }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { width: 260, ...apart }],
  ['amount', '融资金额', 'Financed', 'InputNumberWidget', { width: 160, ...amount, ...apart }],
];

/**
 * Only the reason and the content are to be filled in, and both are mandatory; the facts above
 * them are displayed or disabled. The showExpression of agreedRepayMent is the text 'false', an
 * expression and not a boolean.
 */
const EXPLANATION: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['contractCode', '合同编号', 'Contract no.', 'DisplayWidget'],
  ['loanNum', '借据编号', 'Loan no.', 'DisplayWidget'],
  ['adjDate', '调整日期', 'Adjusted on', 'DisplayWidget'],
  ['loanAmount', '放款金额', 'Loan', 'InputNumberWidget', { ...amount, disabled: true }],
  ['reason', '调整原因', 'Reason', 'TextAreaWidget', { must: true, ...wide }],
  ['content', '调整内容', 'What changes', 'TextAreaWidget', { must: true, ...wide }],
  ['agreedRepayMent', '约定还款明细', 'Agreed repayments', 'DisplayWidget', { showExpression: 'false' }],
];

/**
 * In contractAdjustExplain, uiSchema is set after the spread of the form, so it replaces as a
 * whole any uiSchema the form brings along. Its facts are field names of EXPLANATION and must be
 * renamed with them.
 */
export const examples = [
  template(
    'contractAdjustStart',
    ['可调整的合同', 'Contracts to adjust'],
    'contract_main_info_res',
    list(LOANS, { search: ['custName', 'contractCode', 'loanNum'], searchButtons }),
    contract,
  ),
  template(
    'projectAdjustProcessZQCZStart',
    ['可调整合同的项目', 'Projects whose contract can be adjusted'],
    'project_basic_info_res',
    list(PROJECTS, { search: ['projectNo', 'projectName', 'custName'], searchButtons }),
    contract,
  ),
  template(
    'contractAdjustExplain',
    ['合同调整说明', 'What is adjusted'],
    'contract_adjust_info',
    { ...form(EXPLANATION), uiSchema: { facts: ['contractCode', 'loanAmount'] } },
    contract,
  ),
];
