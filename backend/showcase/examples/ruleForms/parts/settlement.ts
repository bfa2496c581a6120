/** What is asked before a save of contracts, limits and settlements. What is filled in at first can be saved. */
import { type FieldRow, innerList } from '@backend/exampleData/templates';
import { grouped, ownGroup } from './groups';

const AMOUNT = { precision: 2 };
/**
 * Copies are counted in whole numbers, hence no decimals.
 */
const copies = (name: string, chinese: string, english: string, defaultValue: number): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { precision: 0, defaultValue },
];
const amount = (name: string, chinese: string, english: string, defaultValue: number): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { ...AMOUNT, defaultValue },
];
/**
 * Its choices are the codes '1' to '3' of exampleResolution in pm_param.ts.
 */
const way = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'SelectParamWidget',
  { paramCode: 'exampleResolution' },
];
/**
 * Makes a list of dated amounts. The three payment plans below differ only in name and title, so a
 * column added here appears in each.
 */
const payments = (name: string, chinese: string, english: string): FieldRow =>
  innerList(name, chinese, english, [
    ['payDate', '计划日期', 'Planned for', 'DateWidget'],
    ['compensationAmount', '计划金额', 'Planned amount', 'InputNumberWidget', AMOUNT],
  ]);

/**
 * The defaults add up: 2 for party A, 1 for party B and 1 for the registration make the 4 copies.
 * ContractNumVerify reports a sum that differs, so change them together. loanNums holds several
 * loans and is therefore an array.
 */
const CONTRACT: FieldRow[] = [
  copies('ContractNum', '合同份数', 'Copies', 4),
  copies('ContractNumPartyA', '甲方份数', 'For party A', 2),
  copies('ContractNumPartyB', '乙方份数', 'For party B', 1),
  copies('ContractNumRegister', '登记份数', 'For the registration', 1),
  [
    'loanNums',
    '调整的放款',
    'Adjusted loans',
    'SelectDocumentsTreeWidget',
    { serviceName: 'contract', collectionName: 'contract_loan_info_res', displayFiledName: 'loanNum' },
    { type: 'array' },
  ],
  ['AdjDate', '调整日期', 'Adjusted on', 'DateWidget'],
];

/**
 * These defaults fit one another as well: the total of 80 equals the sum after the split and stays
 * under the limit of 100, and leasing takes 30 of it.
 */
const LIMITS: FieldRow[] = [
  amount('maxAmount', '限额', 'Limit', 100),
  amount('totalLimitAmount', '借调后额度总额', 'Total limit', 80),
  amount('totalLimitAmountNew', '拆分后额度合计', 'After the split', 80),
  amount('leasingAmount', '租赁额度', 'For leasing', 30),
];

const SHARED = innerList('shareCustomers', '共享客户', 'Shared with', [
  ['custName', '客户名称', 'Customer'],
  ['borrowAmount', '借用金额', 'Borrowed', 'InputNumberWidget', AMOUNT],
]);

/**
 * waysOfResslution and waysOfResolution are two fields whose names differ only in spelling; giving
 * them one name would let one answer overwrite the other. causeOfBankruptcy holds an amount,
 * whatever its name says.
 */
const SETTLEMENT: FieldRow[] = [
  way('waysOfResslution', '和解方式', 'Way of resolution'),
  ['causeOfBankruptcy', '和解金额/转让价款', 'Amount or price', 'InputNumberWidget', AMOUNT],
  way('waysOfResolution', '破产处置方式', 'Way in bankruptcy'),
  ['isApplyExecute', '申请强制执行', 'Enforcement', 'RadioParamWidget', { paramCode: 'exampleYesNo' }],
];

/**
 * contractFile finds its files by the number in fileUploadId, so that number has to be in the form
 * first. It is only displayed, as a changed number would no longer lead to the same files.
 */
const AGENCY: FieldRow[] = [
  ['contractNumber', '代理合同编号', 'Contract no.'],
  ['fileUploadId', '附件编号', 'Number of its files', 'DisplayWidget'],
  [
    'contractFile',
    '代理合同',
    'Contract',
    'FileUploadWidget',
    { fileListProps: { condition: { fileId: '$:context.rootFormData.fileUploadId' } } },
  ],
];

/**
 * Opening a new form fetches a serial number with the prefix AG into fileUploadId, on which the
 * file list depends; fieldName must stay equal to that row's name. Lists go through ownGroup,
 * plain rows come with a title. isContractNumRegister is the text 'true', not a boolean.
 */
export const settlementSchema = grouped(
  [
    [['合同调整', 'Contract adjustment'], CONTRACT],
    [['额度', 'Limits'], LIMITS],
    ownGroup(SHARED),
    [['和解与破产', 'Settlement and bankruptcy'], SETTLEMENT],
    ownGroup(payments('compromiseInfo', '和解金额支付计划', 'Plan of the settlement')),
    ownGroup(payments('plansTopayInfo', '转让价款支付计划', 'Plan of the transfer')),
    ownGroup(payments('settlementInfo', '受偿金额支付表', 'Amounts received')),
    [['诉讼代理', 'Legal agency'], AGENCY],
  ],
  {
    initFormData: [
      {
        function: 'generateCustomerNo',
        params: {
          fieldName: 'fileUploadId',
          prefix: 'AG',
          url: '/api/param/serialNumber?moduleCode=exampleAgency&pattern=00000',
        },
      },
    ],
    beforeSave: [
      {
        function: 'ContractNumVerify',
        params: { isContractNumRegister: 'true', errorMessage: '合同份数不等于各方份数之和' },
      },
      { function: 'payStatus' },
      { function: 'borrowSumLimit' },
      { function: 'checkSplit' },
      { function: 'compromise' },
      { function: 'bankruptSave' },
      { function: 'savejudgment' },
      { function: 'saveAgency' },
    ],
  },
);
