/** What a supplementary agreement changes in a factoring contract. */
import {
  amount,
  type FieldRow,
  fields,
  innerList,
  list,
  RESET,
  SAVE,
  SEARCH,
  START,
  template,
  titledLists,
  together,
} from '@backend/exampleData/templates';
import type { Title } from '@backend/server/texts';
import { ACCEPTED_CHARGES, TERMS } from '../drawdowns/parts/terms';

/**
 * The rules given here replace any that amount brings along, so the smallest sum a receivable can
 * have is 0.01.
 */
const positive = { ...amount, rules: [{ min: 0.01 }] };

/**
 * Each row gives the field, its Chinese and English titles, its widget and any options. The search
 * below names ContractCode and custName, so a field renamed here has to be renamed there.
 */
const CONTRACTS: FieldRow[] = [
  ['ContractCode', '合同编号', 'Contract no.', 'InputWidget', { width: 140 }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true }],
  ['sellerName', '卖方', 'Seller', 'InputWidget', { width: 240 }],
  ['principal', '合同金额', 'Amount', 'InputNumberWidget', { width: 140, ...amount }],
];

/**
 * The two lists of receivables differ in the field that holds the sum, which is why its name is
 * handed in. Both name accountsReceivableTransfer as the target of their calculation, so the form
 * needs a field of that name, whichever list is shown.
 */
const sold = (list: string, title: Title, sum: string, showExpression: string): FieldRow =>
  innerList(
    list,
    ...title,
    [
      ['invoiceNo', '发票号码', 'Invoice no.'],
      ['invoiceDate', '开票日期', 'Invoice date', 'DateWidget'],
      [sum, '发票金额', 'Amount', 'InputNumberWidget', { must: true, ...positive }],
      ['dueDate', '到期日', 'Due on', 'DateWidget'],
    ],
    { showExpression, linkCalc: [{ function: 'receivablesLeft', target: 'accountsReceivableTransfer' }] },
  );

/**
 * Both lists of receivables test accountsReceivableListThird3, one for its absence and the other
 * for its presence, so the two conditions exclude each other. Changing one without the other would
 * show both lists or neither. The sum paid for is disabled because it is the target that the lists
 * calculate.
 */
const CHANGE = {
  type: 'object' as const,
  ...together(
    fields([
      ['custName', '客户名称', 'Customer', 'DisplayWidget'],
      ['ContractCode', '合同编号', 'Contract no.', 'DisplayWidget'],
      ['sellerName', '卖方', 'Seller', 'DisplayWidget'],
      ['startDate', '起始日期', 'Needed from', 'DateWidget', { must: true }],
      ['supplementReason', '变更原因', 'Reason', 'TextAreaWidget', { must: true, colspan: 12, maxLength: 500 }],
    ]),
    fields(
      [
        ...TERMS,
        ['accountsReceivableTransfer', '受让金额', 'Paid for', 'InputNumberWidget', { ...amount, disabled: true }],
      ],
      { group: ['融资条件', 'Terms'] },
    ),
    // What is sold once stands in a list of its own.
    titledLists(
      sold(
        'accountsReceivableList1',
        ['应收账款', 'Receivables'],
        'amount',
        '!rootFormData.accountsReceivableListThird3',
      ),
      sold(
        'accountsReceivableListThird3',
        ['转让的应收账款', 'Receivables sold'],
        'FFAmount',
        '!!rootFormData.accountsReceivableListThird3',
      ),
    ),
    titledLists(innerList('chargeList', '费用', 'Charges', ACCEPTED_CHARGES)),
  ),
  buttons: [SAVE],
  uiSchema: { facts: ['ContractCode'] },
};

const contract = { serviceName: 'contract', category: 'payment' };

/**
 * The list reads contract_main_info_res while the form works on contract_main_info. The start page
 * finds the list by the code supplementContracts, so the two have to change together.
 */
export const examples = [
  template(
    'supplementContracts',
    ['保理合同', 'Factoring contract'],
    'contract_main_info_res',
    list(CONTRACTS, { search: ['ContractCode', 'custName'], searchButtons: [START, SEARCH, RESET] }),
    contract,
  ),
  template('factorSupplement', ['补充协议', 'Supplementary agreement'], 'contract_main_info', CHANGE, contract),
];
