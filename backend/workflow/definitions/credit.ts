/** Processes on the price of credit; those on limits stand in limits.ts. */
import { approval, type ProcessDefinition } from '../definition';

export const definitions: ProcessDefinition[] = [
  approval({
    key: 'specialPriceApply',
    name: ['特殊价格审批流程', 'Special price approval'],
    subject: {
      key: 'specialPriceApplyId',
      collection: 'pricing_special_apply',
      decided: ['annualInterestRate', 'selledReceivables', 'forfaitingAmount'],
    },
    keeps: { toCEO: 'pricing/SpecialPrice' },
    unit: ['specialPrice', ['特殊价格申请', 'Special price application'], 'pricing/SpecialPrice'],
    steps: [
      [1, ['特殊价格申请', 'Special price application'], ['Sales']],
      [
        2,
        ['部门负责人审批', 'Approval by the head of division'],
        ['SalesHead'],
        // Unless its page has found the price good enough.
        { next: [{ to: 'end', when: ({ context }) => context.toCEO === '0' }, { to: 3 }] },
      ],
      // What the CEO sends back comes straight back.
      [3, ['总经理审批', 'Approval by the CEO'], ['CEO'], { attributes: { backToCurrent: 'true' } }],
    ],
  }),
];
