import { menu } from '../../exampleAccess';

const STAFF = ['staff'];

export const examples = menu('menu-workflow', [
  ['menu-start-hire', ['发起起租审批', 'Start a lease'], '', '/taskguide/start/onHireApprovalProcess', ['Sales']],
  ['menu-start-refund', ['发起账款退回', 'Refund accounts'], '', '/taskguide/start/refundOfAccountsProcess', ['Sales']],
  ['menu-to-do', ['待办任务', 'To do'], '', '/taskguide/workList', STAFF],
  ['menu-under-way', ['在办任务', 'Under way'], '', '/taskguide/passUnClosedWorkList', STAFF],
  ['menu-ended', ['办结任务', 'Ended'], '', '/taskguide/passClosedWorkList', STAFF],
  ['menu-told', ['办结抄送', 'Ended copies'], '', '/taskguide/passClosedCopyWorkList', STAFF],
]);
