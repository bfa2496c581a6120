/** Whom a payment goes to, and how accounting books that: two lists that all payments have. */
import { amount, type FieldRow, innerList } from '@backend/exampleData/templates';

/**
 * An amount that users see but can't type in.
 */
export const computed = { ...amount, disabled: true };
/**
 * For lists whose rows are supplied, so there are no buttons to add or remove any.
 */
export const given = { noAddButton: true, noRemoveButton: true };

/**
 * Choosing an account fills in payee, payeeId and the three bank fields through mapValues, and
 * payeeChangeProcessor is linked to the same choice. Both payee names come from custName. The
 * amount must be at least 0.01 and has a linked calculation of its own,
 * payeeAmountToPostInstruction.
 */
const PAYEES: FieldRow[] = [
  [
    'payee',
    '收款人',
    'Payee',
    'SelectSchemaWidget',
    {
      must: true,
      width: 260,
      serviceName: 'customer',
      code: 'custAccountInfo',
      mapValues: {
        payee: 'content.formData.custName',
        payeeEn: 'content.formData.custName',
        payeeId: 'content.formData.customerId',
        bankAccountName: 'content.formData.bankAccountName',
        openingBank: 'content.formData.openingBank',
        bankAccountNo: 'content.formData.bankAccountNo',
      },
      linkCalc: [{ function: 'payeeChangeProcessor' }],
    },
  ],
  ['bankAccountName', '户名', 'Bank Account Name', 'InputWidget', { width: 210 }],
  ['openingBank', '开户行', 'Opening Bank', 'InputWidget', { width: 150 }],
  ['bankAccountNo', '银行账号', 'Bank Account No.', 'InputWidget', { width: 210 }],
  [
    'payeeAmount',
    '收款金额',
    'Amount',
    'InputNumberWidget',
    { must: true, ...amount, rules: [{ min: 0.01 }], linkCalc: [{ function: 'payeeAmountToPostInstruction' }] },
  ],
];

/**
 * Nothing here is entered by hand: two columns are display only and the amount is locked.
 */
const POSTINGS: FieldRow[] = [
  ['PK', '记账码', 'Posting key', 'DisplayWidget', { width: 160 }],
  ['accountNO', '科目或供应商编号', 'Account or vendor no.', 'DisplayWidget'],
  ['rmbValue', '金额', 'Amount', 'InputNumberWidget', { ...computed, editableInList: false, width: 160 }],
];

/** Nobody adds, removes or opens these rows. */
export const whole = { hideOperationColumn: true };

/**
 * Payees come first, as the posting lines depend on them through the linked calculations. Only the
 * posting list gets given and whole; payees can be added and removed.
 */
export const PAID_TO: readonly FieldRow[] = [
  innerList('bankInstructionsList', '收款人', 'Payees', PAYEES, {
    linkCalc: [{ function: 'postInstructionProcessor' }],
  }),
  innerList('postInstructionList', '入账指令', 'Posting lines', POSTINGS, given, whole),
];
