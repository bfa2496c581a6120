/** Mails about customers. */
import { recordsOf } from '../access';
import { bodyOf, unprocessable } from '../calls';
import { ok, type Routes } from '../contract';

/**
 * Both calls find a role by its code, go through all users and hand a mail to `deliver` for each
 * one concerned who has an address. Users without an address are passed over, and the answer is
 * the same however many mails went out.
 */
export const callers = 'staff';

export const routes: Routes = {
  /** The account managers and the risk department learn that no more business is done with a customer. */
  'POST /api/contract/prohibitedSendMailSendMail': (call) => {
    const { custId, relationshipProhibitedReason = '' } = bodyOf(call);
    const { store, deliver } = call.internals;
    // The id alone does not tell a company from a person, so both collections are asked and the
    // first hit counts.
    const found = ['customer_basic_info', 'customer_person_info'].map((name) => store.find(name, String(custId)));
    const customer = found.find(Boolean)?.content.formData;
    if (!customer) throw unprocessable('客户不存在 / There is no such customer');
    const managers = [customer.primaryMG, customer.assistMG, customer.bdMG];
    // If no role has this code, `risk` is undefined and matches no role that has an id; the
    // managers are still told.
    const risk = recordsOf(store, 'sys_role').find(({ code }) => code === 'CRO')?.id;
    for (const user of recordsOf(store, 'sys_user')) {
      // One condition for each user, so a manager who also has the role gets one mail, not two.
      const isTold = managers.includes(user.id) || user.roles.some(({ id }) => id === risk);
      if (isTold && user.email) {
        deliver(user.email, `${customer.custName}: 中止关系 / relationship stopped. ${relationshipProhibitedReason}`);
      }
    }
    return ok();
  },
  /** Operations learn that a guarantee was released, and prepare the papers. */
  'POST /api/contract/guaranteeReliefSendMail': (call) => {
    const { store, deliver } = call.internals;
    const operations = recordsOf(store, 'sys_role').find(({ code }) => code === 'OP')?.id;
    const { custName = '', guarantorName = '' } = bodyOf(call);
    for (const user of recordsOf(store, 'sys_user')) {
      if (!user.email || !user.roles.some(({ id }) => id === operations)) continue;
      deliver(user.email, `${custName}: 担保解除 / guarantee released. ${guarantorName}`);
    }
    return ok();
  },
};
