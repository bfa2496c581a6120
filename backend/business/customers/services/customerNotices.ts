/** Mails about customers. */
import { recordsOf } from '@backend/server/access';
import { bodyOf, unprocessable } from '@backend/server/calls';
import { type Call, ok, type Routes } from '@backend/server/contract';

export const callers = 'staff';

export const routes: Routes = {
  /** The account managers and the risk department learn that no more business is done with a customer. */
  'POST /api/contract/prohibitedSendMailSendMail': (call) => {
    const { custId, relationshipProhibitedReason = '' } = bodyOf(call);
    const { store } = call.internals;
    const found = ['customer_basic_info', 'customer_person_info'].map((name) => store.find(name, String(custId)));
    const customer = found.find(Boolean)?.content.formData;
    if (!customer) throw unprocessable('客户不存在 / There is no such customer');
    const managers = [customer.primaryMG, customer.assistMG, customer.bdMG];
    const text = `${customer.custName}: 中止关系 / relationship stopped. ${relationshipProhibitedReason}`;
    tell(call, text, 'CRO', managers);
    return ok();
  },
  /** Operations learn that a guarantee was released, and prepare the papers. */
  'POST /api/contract/guaranteeReliefSendMail': (call) => {
    const { custName = '', guarantorName = '' } = bodyOf(call);
    tell(call, `${custName}: 担保解除 / guarantee released. ${guarantorName}`, 'OP');
    return ok();
  },
};

/** Sends a mail to all who hold a role, and to some others. */
function tell({ internals: { store, deliver } }: Call, text: string, roleCode: string, others: unknown[] = []): void {
  const role = recordsOf(store, 'sys_role').find(({ code }) => code === roleCode)?.id;
  for (const user of recordsOf(store, 'sys_user')) {
    const isTold = others.includes(user.id) || user.roles.some(({ id }) => id === role);
    if (isTold && user.email) deliver(user.email, text);
  }
}
