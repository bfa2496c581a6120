import type { Rules } from '@backend/server/collectionRules';
import type { SignedIn, Store, Stored } from '@backend/server/contract';
import { namesOthers } from '@backend/server/customers';
import { sameBut } from '@backend/store/sameValues';
import { isEqual } from 'lodash-es';
import type { FormValues } from '@/core/documents/types';
import { idsIn } from '@/core/values';
import { documentsOf, findDefinition } from '../definitions';
import { processes, workItems } from '../records';
import { followingKeys, hasItem, hasPart, hasSentOn, mayTell, worksOn } from '../sight';
import { mayBring } from '../subjects';

/** By these others see that something is in a process. */
const ENGINES = ['flowState', 'flowDefId'];

type Content = Stored['content'];

/** Whoever could name what is in somebody else's process would decide on that, too, or hold it up. */
function keepsSubject(before: Content, { flowDefId, formData }: Content, user: SignedIn, store: Store): boolean {
  const definition = findDefinition(String(flowDefId));
  return (definition ? documentsOf(definition) : []).every((one) => {
    const [id, known] = [formData[one.key] ?? '', before.formData[one.key] ?? ''];
    return id === known || (!known && mayBring({ store, user }, one, id));
  });
}

const changedIn = (before: FormValues, after: FormValues): string[] =>
  Object.keys({ ...before, ...after }).filter((key) => !isEqual(before[key], after[key]));

export const rules: Rules = {
  flow_data_config: { read: 'everybody', write: ['template:edit'] },
  // Customers ask for drawdowns themselves.
  flow_request: { customer: 'custId', write: 'everybody' },
  opinion_edit_info: {
    customer: [],
    write: 'everybody',
    // The form at a step opens with what stands here, so only whoever has the step puts words there.
    takes({ content }, user, store) {
      return idsIn(content.formData.workItem).every((id) => {
        const item = workItems.find(store, id);
        return !item || hasItem(user, item);
      });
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
      const { isToldByStaff } = findDefinition(String(content.flowDefId)) ?? {};
      if (user.isPartner && isToldByStaff) return sameBut([], content.formData, before.formData);
      if (!keepsSubject(before, content, user, store)) return false;
      if (!mayTell({ store, user }, id, changedIn(before.formData, content.formData))) return false;
      if (!processes.find(store, id) || worksOn({ store, user }, id)) return true;
      const sees = { store, user };
      return hasSentOn(sees, id) && sameBut(followingKeys(sees, id), content.formData, before.formData);
    },
    isOf({ id = '' }, user, store) {
      const process = processes.find(store, id);
      return Boolean(process && hasPart({ store, user }, process));
    },
  },
};
