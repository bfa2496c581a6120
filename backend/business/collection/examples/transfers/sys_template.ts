/** Customers who are late go over to another collector. */
import { type FieldRow, form, late, list, RESET, SEARCH, START, template } from '@backend/exampleData/templates';
import { OVERDUE } from '../parts/columns';

/**
 * Spread into the options of fields that are only shown; the few fields without it are the ones to
 * fill in.
 */
const fixed = { disabled: true };
/**
 * Named like the key of the condition in `TRANSFER`, where it is put in by shorthand.
 */
const roleCodes = ['Collector'];

/**
 * Just two fields are left to the applicant: the new collector, who must be a user with one of
 * `roleCodes`, and the reason, of at most 500 characters. The rest describes the case as it
 * stands. The days late are whole numbers, the amount has two decimals.
 */
const TRANSFER: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { ...fixed, isDefaultSearchLabel: true }],
  ['custCode', '客户编号', 'Customer no.', 'InputWidget', fixed],
  ['contractNo', '合同编号', 'Contract no.', 'InputWidget', fixed],
  ...late(
    'maxArrear',
    ['maxArrear', '逾期天数', 'Days late', 'InputNumberWidget', { ...fixed, precision: 0 }],
    ['overdueAmount', '逾期金额', 'Late', 'InputNumberWidget', { ...fixed, precision: 2 }],
  ),
  ['lastPaymentDate', '最近还款日', 'Last paid', 'DateWidget', fixed],
  ['sales', '客户经理', 'Manager', 'RbacUserSelectWidget', fixed],
  ['applyDate', '申请日期', 'Asked for on', 'DateWidget', fixed],
  ['collectorPredue', '现催收员', 'Collector now', 'RbacUserSelectWidget', fixed],
  ['collectorNew', '新催收员', 'New collector', 'RbacUserSelectWidget', { must: true, condition: { roleCodes } }],
  ['transferReason', '移交原因', 'Why', 'TextAreaWidget', { must: true, colspan: 12, maxLength: 500 }],
];

/** Hands the customers that are ticked to the start screen. */
const HAND_OVER = { btnName: '移交', enName: 'Hand over', type: 'primary', onClick: 'onSelectFinish' };

/**
 * The start screen shows who has the customer now, with separate fields for the collector who
 * calls and the one who visits. All of it is locked, so there is nothing to do here but start.
 */
const START_OF: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { ...fixed, colspan: 12, isDefaultSearchLabel: true }],
  ['custCode', '客户编号', 'Customer no.', 'InputWidget', { ...fixed, colspan: 12 }],
  ['collectorPredueOld', '电话催收员', 'Calls now', 'RbacUserSelectWidget', fixed],
  ['collectorFieldOld', '现场催收员', 'Visits now', 'RbacUserSelectWidget', fixed],
];

/**
 * The three templates follow the path of a hand-over: customers are ticked in `casesToTransfer`,
 * `caseTransferStart` shows whom it concerns, and `caseTransfer` is the application itself. The
 * list reads customers, while both forms belong to `case_transfer_info`. Its search fields have to
 * be names of columns in `OVERDUE`.
 */
export const examples = [
  template('caseTransferStart', '案件移交', 'case_transfer_info', form(START_OF, [START]), {
    serviceName: 'contract',
    category: 'payment',
  }),
  template('caseTransfer', ['案件移交', 'Hand-over of cases'], 'case_transfer_info', form(TRANSFER), {
    serviceName: 'contract',
    category: 'payment',
  }),
  template(
    'casesToTransfer',
    '案件移交',
    'customer_basic_info_res',
    list(OVERDUE, {
      search: ['custName', 'collector'],
      searchButtons: [HAND_OVER, SEARCH, RESET],
    }),
    'payment',
  ),
];
