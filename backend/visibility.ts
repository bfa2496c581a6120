/**
 * Business partners see the documents of their own organisation, and what the staff wrote for nobody in particular. They
 * change their own only; what shapes everybody's work is for the staff to change. Of the staff they learn the names, but
 * neither telephone nor mail address.
 */
import { omit, once } from 'lodash-es';
import { partnersIn } from './access';
import { forbidden } from './calls';
import type { SignedIn, Store, Stored } from './contract';
import { joinable, runPipeline } from './pipelines';

const OF_EVERYBODY =
  /^(sys_template|langs|image_icon|business_rule_config|fileManagement|uni_rating_template|pm_\w+)(_res|_his)?$/;

type Owned = Pick<Stored, 'content'> & Partial<Stored>;

export function visibleTo(user: SignedIn, store: Store): Store {
  if (!user.isPartner) return store;

  const partners = once(() => partnersIn(store));
  /** The organisations that a document names own it, or else the partner who wrote it. */
  const ownerOf = (collection: string, { id, createdUserId, content }: Owned): 'themselves' | 'others' | 'nobody' => {
    const isOwn = (organizationId: unknown) => organizationId === user.organizationId;
    const { organizationId, customerOrganizationId } = content.formData ?? {};
    const named = [organizationId, customerOrganizationId].filter(Boolean);
    if (named.length) return named.every(isOwn) ? 'themselves' : 'others';
    const writtenIn = partners().get((collection === 'sys_user' ? id : createdUserId) ?? '');
    if (!writtenIn) return 'nobody';
    return writtenIn.some(isOwn) ? 'themselves' : 'others';
  };
  /** The document as partners see it, or nothing. */
  const seen = (collection: string, document: Stored): Stored | undefined => {
    const owner = ownerOf(collection, document);
    if (owner === 'others') return undefined;
    if (collection !== 'sys_user' || owner === 'themselves') return document;
    return { ...document, content: { formData: omit(document.content.formData, ['telno', 'email']) } };
  };
  const refuseChange = (collection: string, id: string | undefined) => {
    const before = id ? store.find(collection, id) : undefined;
    if (OF_EVERYBODY.test(collection) || (before && ownerOf(collection, before) !== 'themselves')) throw forbidden();
  };
  const all = (collection: string) => store.all(collection).flatMap((document) => seen(collection, document) ?? []);

  return {
    all,
    find(collection, id) {
      const found = store.find(collection, id);
      return found && seen(collection, found);
    },
    put(collection, document, by) {
      refuseChange(collection, document.id);
      // Under the identity of another document, it would stand among that one's versions.
      refuseChange(collection, document.uniqueId);
      if (ownerOf(collection, document) === 'others') throw forbidden();
      return store.put(collection, document, by);
    },
    remove(collection, ids) {
      for (const id of ids) refuseChange(collection, id);
      return store.remove(collection, ids);
    },
    aggregate: (collection, stages) => runPipeline(all(collection), stages, joinable(collection, all)),
    together: (writes) => store.together(writes),
    nextNumber: (key) => store.nextNumber(key),
  };
}
