/*
 * Puts three pages for managing, splitting and borrowing limits under the credit menu, all of them
 * for staff.
 */
import { menu } from '../../exampleAccess';

export const examples = menu('menu-credit', [
  ['menu-credit-limits', ['额度管理', 'Limits'], '', '/business/credit/FlowCreate', ['staff']],
  ['menu-credit-split', ['额度拆分', 'Split limits'], '', '/business/credit/Split', ['staff']],
  ['menu-credit-borrow', ['额度借调', 'Borrow limits'], '', '/business/credit/Borrow', ['staff']],
]);
