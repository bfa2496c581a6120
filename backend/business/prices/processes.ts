/** Processes on the price of credit; those on limits stand in limits.ts. */
import { approval, type ProcessDefinition } from '@backend/workflow/definition';
import {
  beginAssignment,
  beginSpecialPrice,
  demandSameAmount,
  isEarned,
  keepStandard,
  renewAmount,
  settleAssignment,
  settleSpecialPrice,
  specialPriceFacts,
} from './prices';

/** The calculation is kept with the price that it gave. */
const PRICED = {
  forms: ['specialPriceApply'],
  besides: ['CalcId', 'standard', 'roe', 'guarantorRating', 'transactionRating'],
};

/**
 * In the first process, beginSpecialPrice saves a draft whose id travels as specialPriceApplyId;
 * renewAmount, demandSameAmount, keepStandard, isEarned and specialPriceFacts find the draft again
 * by that key. specialPriceFacts gives toCEO: '0' lets the second step end the case, while '1',
 * which it also gives when the draft is not found, leaves the entry without a condition, step 3.
 * If the limit's factoring amount has changed, demandSameAmount throws with REOPEN, and
 * renewAmount copies the new amount when step 1 is opened. The collection names repeat
 * SPECIAL_PRICES and ASSIGNMENTS in prices.ts, so they have to change together.
 */
export const definitions: ProcessDefinition[] = [
  approval({
    key: 'specialPriceApply',
    name: ['特殊价格审批流程', 'Special price approval'],
    subject: {
      key: 'specialPriceApplyId',
      collection: 'pricing_special_apply',
      form: 'specialPriceApply',
      amount: 'forfaitingAmount',
      immaterial: ['reason'],
    },
    // Whose price it is stays as it began. The page says who decides, too, but the documents count.
    keeps: { toCEO: 'pricing/SpecialPrice', custId: null, limitId: null, CAId: null, specialPriceApplyId: null },
    onStart: beginSpecialPrice,
    knows: specialPriceFacts,
    demands: demandSameAmount,
    onEnd: settleSpecialPrice,
    unit: ['specialPrice', ['特殊价格申请', 'Special price application'], 'pricing/SpecialPrice', PRICED, isEarned],
    steps: [
      [1, ['特殊价格申请', 'Special price application'], ['Sales'], { onOpened: renewAmount, onSent: keepStandard }],
      [
        2,
        ['部门负责人审批', 'Approval by the head of division'],
        ['SalesHead'],
        { next: [{ to: 'end', when: ({ context }) => context.toCEO === '0' }, { to: 3 }] },
      ],
      // What the CEO sends back comes straight back.
      [3, ['总经理审批', 'Approval by the CEO'], ['CEO'], { attributes: { backToCurrent: 'true' } }],
    ],
  }),
  approval({
    key: 'specialPriceApprove',
    name: ['客户特殊价格审批流程', 'Special price of a customer'],
    subject: {
      key: 'assignmentId',
      collection: 'allocation_price_Tab',
    },
    keeps: { assignmentId: null, custId: null },
    onStart: beginAssignment,
    onEnd: settleAssignment,
    unit: [
      'assignLabels',
      ['定价标签分配', 'Pricing label assignment'],
      'pricing/AssignLabels',
      'assignLabelsTabulate',
    ],
    steps: [
      [1, ['特殊价格申请', 'Special price application'], ['Sales']],
      [2, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead']],
      [3, ['总经理审批', 'Approval by the CEO'], ['CEO']],
    ],
  }),
  approval({
    key: 'spriceSchema',
    name: ['特殊还款结构审批流程', 'Special repayment structure'],
    subject: {
      key: 'schemaApplyId',
      collection: 'special_schema_apply',
      immaterial: ['reason'],
    },
    unit: [
      'specialSchema',
      ['特殊还款结构', 'Special repayment structure'],
      'pricing/SpecialSchema',
      'specialSchemaApply',
    ],
    steps: [
      [1, ['特殊还款结构申请', 'Application'], ['Sales']],
      [2, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead']],
    ],
  }),
];
