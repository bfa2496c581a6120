/** Receipts: the columns of the bank's statement, and the lists in which they are claimed and verified. */
import {
  at,
  EXPORT,
  type FieldRow,
  form,
  list,
  money,
  RESET,
  SEARCH,
  shown,
  template,
} from '@backend/exampleData/templates';
import type { ButtonRecord } from '@/admin/templates/types';

const rent = { serviceName: 'rent', category: 'payment' };

/**
 * Each row starts with its field name. RECEIPT and transflowQuery below pick rows by that first
 * element, so a renamed field must be renamed in their filters too.
 */
const STATEMENT: FieldRow[] = [
  ['transCode', '流水号', 'Receipt no.', 'InputWidget', at('transCode', 120)],
  ['transDate', '交易日期', 'Received', 'DateWidget', at('transDate', 110)],
  ['custAccountName', '付款户名', 'Payer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custAccountName') }],
  ['transType', '交易方式', 'How', 'DisplayWidget', { displayFun: 'trStr', ...at('transType', 90) }],
  ['currency', '币种', 'Currency', 'SelectParamWidget', { paramCode: 'Currency', ...at('currency', 80) }],
  money('transAmount', '交易金额', 'Amount', 130),
];

/**
 * Leaves out transType and currency, so four of the six statement rows come first here.
 * transflowQuery adds the two back at its end, after the verification columns, while
 * verificationManage does without them.
 */
const RECEIPT: FieldRow[] = [
  ...STATEMENT.filter(([name]) => name !== 'transType' && name !== 'currency'),
  money('unVerifiedAmount', '交易余额', 'Left', 130),
  shown('custName', '客户名称', 'Customer', 190),
  money('verifiedAmount', '已核销金额', 'Verified', 130),
  [
    'verificationStatus',
    '核销状态',
    'State',
    'SelectParamWidget',
    {
      paramCode: 'verificationStatus',
      isState: { 1: 'good', 2: 'waiting', 3: 'running', 4: 'over', 6: 'over' },
      ...at('verificationStatus', 140),
    },
  ],
];
/**
 * Both receipt lists search by these names, so each must be the first element of a row in RECEIPT.
 * custName and verificationStatus come from the rows added there, not from STATEMENT.
 */
const SEARCHED = ['transCode', 'custAccountName', 'custName', 'transDate', 'verificationStatus'];

/** Shown to whoever may press them; the server checks it again. */
const button = (btnName: string, enName: string, onClick: string, more?: Partial<ButtonRecord>): ButtonRecord => ({
  ...{ btnName, enName, onClick },
  showExpression: 'props.mayConfirm',
  ...more,
});

/**
 * All of these read transflow_collection, so a field name means the same in each. The statement
 * form passes an empty list of buttons, while batchVerification leaves that argument out and takes
 * what form gives by default. In the button helper the extra settings are spread last: 'Verify'
 * gains its primary type that way, and a showExpression passed there would replace the common one.
 */
export const examples = [
  template('transflow', ['银行流水', 'Bank transactions'], 'transflow_collection', form(STATEMENT, []), rent),
  template(
    'batchVerification',
    ['批量核销确认', 'Verify the receipts'],
    'transflow_collection',
    form([['entryDate', '入账日期', 'Entered on', 'DateWidget', { must: true }]]),
    rent,
  ),
  template(
    'verificationManage',
    ['核销管理', 'Verification'],
    'transflow_collection',
    list(RECEIPT, { search: SEARCHED, searchButtons: [SEARCH, RESET] }),
    rent,
  ),
  template(
    'transflowQuery',
    ['网银流水核销', 'Receipts'],
    'transflow_collection',
    list([...RECEIPT, ...STATEMENT.filter(([name]) => name === 'transType' || name === 'currency')], {
      search: SEARCHED,
      searchButtons: [SEARCH, RESET, EXPORT],
      totalUpFields: ['transAmount', 'unVerifiedAmount'],
      buttons: [
        button('未认款结转', 'Enter unclaimed receipts', 'carryUnclaimed'),
        button('删除', 'Delete', 'removeFlows'),
        button('批量解除', 'Give up claims', 'relieveFlows'),
        button('导入', 'Import', 'doImportExcel'),
        button('批量核销', 'Verify', 'verifyFlows', { type: 'primary' }),
      ],
    }),
    rent,
  ),
];
