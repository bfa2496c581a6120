import type { CollectionRule, Rules } from '@backend/server/collectionRules';
import type { SignedIn, Store } from '@backend/server/contract';
import { worksOn } from '@backend/workflow/sight';
import { isEqual, pick } from 'lodash-es';
import { handingIn, onlineCustomers } from '@/business/credit/documents/handingIn';
import type { FormValues } from '@/core/documents/types';
import { applicationOf, COLLECTING } from '../handingIn';
import { flowsOf } from '../limitLife';

/**
 * Customers hand them in themselves, where the application asks them to; the account manager does it for the others. What was
 * handed in is the staff's to remove.
 */
const handedIn: CollectionRule = {
  customer: 'custId',
  write: 'everybody',
  remove: 'staff',
  refusal:
    '客户资料只能在资料收集步骤中由负责提交的人员修改 / Documents are handed in at their step, by whoever is asked for them',
  takes: ({ content: { formData } }, user, store) => mayHandIn(user, store, formData),
};

const ROWS = ['lawCompanyFile', 'financialFile', 'otherFile'];

/** What is asked of a customer is what the firm had configured when the list was made. */
const asksAsConfigured: CollectionRule['objection'] = ({ id = '', content: { formData } }, store) => {
  if (!formData.custId) return undefined;
  const before = store.find('documentList_list_info', id) ?? store.find('documentList_list_info_res', id);
  const sources = before ? [before] : store.all('documentList_list_res');
  const rows = (fields: FormValues) => pick(fields, ROWS);
  return sources.some(({ content }) => isEqual(rows(content.formData), rows(formData)))
    ? undefined
    : '资料清单的项目不能修改 / The rows of a list of documents stay as configured';
};

export const rules: Rules = {
  // Customers see what is asked of them.
  documentList_list: { read: 'everybody', write: ['admin', 'CA'] },
  documentList_list_info: { ...handedIn, objection: asksAsConfigured },
  document_attached: handedIn,
};

/** Whether somebody may, now, hand in or take back what an application asks of a customer. */
export function mayHandIn(user: SignedIn, store: Store, { custId, applyId }: Record<string, unknown>): boolean {
  const flows = flowsOf(store, applyId);
  if (!flows.length) return true;
  return flows.some(({ id, content: { flowDefId, formData } }) => {
    const isAt = (page: string) => worksOn({ store, user }, id, [page]);
    if (isAt(COLLECTING.clarified)) return true;
    const application = applicationOf(store, String(flowDefId), formData);
    const isOnline = onlineCustomers(application).includes(String(custId));
    if (isAt(COLLECTING.online)) return isOnline;
    return isAt(COLLECTING.brought) && !(isOnline && handingIn(application)?.includes(String(custId)));
  });
}
