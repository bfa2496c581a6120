/*
 * Makes the personal entries of some example users, taking name, telephone and e-mail from the
 * user records so that both agree.
 */
import { examples as users } from '../../access/examples/sys_user';
import { entry, FORMS } from './parts/forms';

const ROWS: [username: string, department: string, position: string][] = [
  ['zhangwei', 'business-leasing', '客户经理'],
  ['wutong', 'business-leasing', '业务拓展经理'],
  ['huangbo', 'business-factoring', '客户经理'],
  ['chenjing', 'support-operations', '运营经理'],
  ['gaofei', 'support-operations', '运营主管'],
  ['wangqiang', 'support-finance', '财务经理'],
  ['tangli', 'support-finance', '财务总监'],
];

export const examples = ROWS.map(([username, department, position]) => {
  // A username without a user record still yields an entry, with blank name and contact details.
  const { name = '', telno = '', email = '' } = users.find((user) => user.username === username) ?? {};
  const values = { position, cellNum: telno, emailAdd: email };
  return entry(`personal-${username}`, name, { organizationID: `department-${department}` }, FORMS.person, values);
});
