import type { SignedIn, Store, Stored } from '../contract';
import { namesOthers } from '../customers';
import type { Rules } from '../rules';
import { sameBut } from '../sameValues';
import { flowsOf, isOnLimits } from '../workflow/limitLife';
import { processes, workItems } from '../workflow/records';
import { hasItem, hasPart, hasSentOn, worksOn } from '../workflow/sight';

/** By these others see that something is in a process. */
const ENGINES = ['flowState', 'flowDefId'];

/** What is written when an operation has ended the step already. */
const FOLLOWING = ['applyAmtTotal', 'saleFirstCommit'];

type Content = Stored['content'];

/**
 * A process on limits stays with its application: the one that it began with, or that its first step has written. Under
 * another one's id it would decide on what is in somebody else's process.
 */
function keepsApplication(before: Content, { flowDefId, formData }: Content, user: SignedIn, store: Store): boolean {
  const { applyId } = formData;
  const known = before.formData.applyId;
  if (!isOnLimits(flowDefId) || (applyId ?? '') === (known ?? '')) return true;
  const application = store.find('limit_credit_apply', String(applyId));
  return (
    !known && application?.status === 'NEW' && application.createdUserId === user.id && !flowsOf(store, applyId).length
  );
}

export const rules: Rules = {
  flow_data_config: { read: 'everybody', write: ['template:edit'] },
  // Customers ask for drawdowns themselves.
  flow_request: { customer: 'custId', write: 'everybody' },
  opinion_edit_info: {
    customer: [],
    write: 'everybody',
    // The form at a step opens with what stands here, so only whoever has the step puts words there.
    takes({ content }, user, store) {
      const { workItem } = content.formData;
      const item = typeof workItem === 'string' ? workItems.find(store, workItem) : undefined;
      return !item || hasItem(user, item);
    },
  },
  // The steps of a process share its record.
  flow_business_record: {
    write: 'everybody',
    // It goes with its process.
    remove: 'nobody',
    // Transitions go by what it says, and so does what is approved: only whoever works on a step of the process changes it.
    takes({ id = '', content }, user, store) {
      if (user.isPartner && namesOthers(store, user.id, content.formData)) return false;
      const before = store.find('flow_business_record', id)?.content ?? { formData: {} };
      if (ENGINES.some((name) => content[name] !== before[name])) return false;
      // Customers only hand in their documents there.
      if (user.isPartner && isOnLimits(content.flowDefId)) return sameBut([], content.formData, before.formData);
      if (!keepsApplication(before, content, user, store)) return false;
      if (!processes.find(store, id) || worksOn({ store, user }, id)) return true;
      return sameBut(FOLLOWING, content.formData, before.formData) && hasSentOn({ store, user }, id);
    },
    isOf({ id = '' }, user, store) {
      const process = processes.find(store, id);
      return Boolean(process && hasPart({ store, user }, process));
    },
  },
};
