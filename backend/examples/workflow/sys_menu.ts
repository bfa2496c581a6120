import { menu } from '../../exampleAccess';

const STAFF = ['staff'];

export const examples = menu('menu-workflow', [
  ['menu-to-do', ['待办任务', 'To do'], '', '/taskguide/workList', STAFF],
  ['menu-under-way', ['在办任务', 'Under way'], '', '/taskguide/passUnClosedWorkList', STAFF],
  ['menu-ended', ['办结任务', 'Ended'], '', '/taskguide/passClosedWorkList', STAFF],
  ['menu-told', ['办结抄送', 'Ended copies'], '', '/taskguide/passClosedCopyWorkList', STAFF],
]);
