/**
 * Business partners see the documents of their own organisation, and those that belong to none. What shapes everybody's
 * screens is for the staff to change.
 */
import { forbidden } from './calls';
import type { SignedIn, Store, Stored } from './contract';
import { joinable, runPipeline } from './pipelines';

const OF_EVERYBODY = ['sys_template', 'langs', 'image_icon', 'business_rule_config'];

export function visibleTo(user: SignedIn, store: Store): Store {
  if (!user.isPartner) return store;

  const isTheirs = ({ content }: Pick<Stored, 'content'>) =>
    [content.formData?.organizationId, content.formData?.customerOrganizationId].every(
      (owner) => !owner || owner === user.organizationId,
    );
  const refuseOthers = (collection: string, document: Pick<Stored, 'content'> | undefined) => {
    if (OF_EVERYBODY.includes(collection) || (document && !isTheirs(document))) throw forbidden();
  };
  const all = (collection: string) => store.all(collection).filter(isTheirs);

  return {
    all,
    find(collection, id) {
      const found = store.find(collection, id);
      return found && isTheirs(found) ? found : undefined;
    },
    put(collection, document, by) {
      const id = document.id ?? document.uniqueId;
      refuseOthers(collection, id ? store.find(collection, id) : undefined);
      refuseOthers(collection, document);
      return store.put(collection, document, by);
    },
    remove(collection, ids) {
      for (const id of ids) refuseOthers(collection, store.find(collection, id));
      return store.remove(collection, ids);
    },
    aggregate: (collection, stages) => runPipeline(all(collection), stages, joinable(collection, all)),
    together: (writes) => store.together(writes),
    nextNumber: (key) => store.nextNumber(key),
  };
}
