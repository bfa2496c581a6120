import { menu } from '../../exampleAccess';

export const examples = menu('menu-credit', [
  ['menu-credit-limits', ['额度管理', 'Limits'], '', '/business/credit/FlowCreate', ['staff']],
]);
