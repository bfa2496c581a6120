/** What follows for the contracts of a deal when their list has changed, or what the list is about. */
import { listChanged } from '@backend/business/loans/amendedContracts';
import { forbidden } from '@backend/server/calls';
import { type Call, ok, type Routes } from '@backend/server/contract';
import { need } from '@backend/store/versions';
import { worksOn } from '@backend/workflow/sight';
import { decidedIn } from '@backend/workflow/subjects';
import { removeUnlisted } from '../accessoryContracts';

export const callers = 'staff';

const LISTS = 'contract_accessory_list';

/** The list, and the process in which the user is working on it. */
function workedOn({ params, user, internals }: Call) {
  const { store } = internals;
  const list = need(store.find(LISTS, params.id ?? ''));
  const running = decidedIn(store, LISTS, list.id);
  if (!running || !worksOn({ store, user }, running.process.id, running.as.pages)) throw forbidden();
  return { store, list, context: running.process.content.formData };
}

export const routes: Routes = {
  'POST /api/contract/accessoryList/:id/removeUnlisted': (call) => {
    const { store, list } = workedOn(call);
    store.together(() => removeUnlisted(store, list));
    return ok();
  },
  'POST /api/contract/accessoryList/:id/listChanged': (call) => {
    const { store, context } = workedOn(call);
    store.together(() => listChanged({ store, user: call.user, context }));
    return ok();
  },
};
