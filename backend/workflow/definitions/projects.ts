/*
 * Describes one process, the approval of a lease project, in steps 1, 3 and 8. The head of
 * division has operations of his own in step 3, among them handing the case to the CFO. Stations
 * are found by act, so gaps in the numbering do no harm.
 */
import { approval, approve, sendBack, submitToRole, veto } from '../definition';

export const definitions = [
  approval({
    key: 'projectApproval',
    name: ['租赁项目审批流程', 'Lease project approval'],
    subject: {
      key: 'projectUniqueId',
      collection: 'project_basic_info',
      decided: ['custName', 'amount', 'guaranteeWay'],
    },
    unit: ['project', ['项目信息', 'Project'], 'projects/Project'],
    more: [['collateral', ['担保', 'Collateral'], 'collateral/ProjectCollateral']],
    steps: [
      [1, ['立项申请', 'Project application'], ['Sales']],
      [
        3,
        ['部门负责人审批', 'Approval by the head of division'],
        ['SalesHead'],
        { operations: [approve(), submitToRole('CFO', ['提交分管领导', 'To an executive']), sendBack(), veto()] },
      ],
      [8, ['项目评审', 'Review meeting'], ['CRO']],
    ],
  }),
];
