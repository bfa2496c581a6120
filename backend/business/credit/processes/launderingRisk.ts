/** Customers are graded by how likely they launder money: twice, by different people. */
import { approval, approve, opinion, type ProcessDefinition, sendBack, veto } from '@backend/workflow/definition';

/**
 * One tuple feeds both the process as a whole and its last step; "as const" keeps each position's
 * own type, so that id and page can be taken out by place.
 */
const UNIT = [
  'LaunderMoneyRiskGrade',
  ['洗钱风险等级', 'Risk of money laundering'],
  'credit/CustomerAssess',
  { forms: ['LaunderMoneyRiskGrade'], besides: ['evaluator', 'time', 'reEvaluator', 'reTime'] },
] as const;
const [id, , page] = UNIT;

/**
 * The Sales role grades first, its head approves, and CA grades again at act 6. That step names
 * its units and operations itself: it reuses the id and page of UNIT, so both assessments open the
 * same page, and adds an opinion.
 */
export const definitions: ProcessDefinition[] = [
  approval({
    key: 'customerAssessApply',
    name: ['客户洗钱风险评估流程', 'Money-laundering risk of a customer'],
    subject: {
      key: 'creditUniqueId',
      collection: 'customer_launder_grade',
      form: 'LaunderMoneyRiskGrade',
      immaterial: ['reGrounds'],
    },
    unit: UNIT,
    steps: [
      [1, ['初次评估', 'First assessment'], ['Sales']],
      [2, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead']],
      [
        6,
        ['重新评估', 'Repeated assessment'],
        ['CA'],
        {
          units: [{ id, name: '洗钱风险等级', page }, opinion()],
          operations: [approve(), sendBack(), veto()],
        },
      ],
    ],
  }),
];
