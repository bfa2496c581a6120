/** Records that a process begins and that are filled in at its steps. */
import type { CollectionRule, Owned } from '@backend/server/collectionRules';
import { isEmpty, isEqual, pick } from 'lodash-es';
import { worksOn } from './sight';
import { decidedIn } from './subjects';

/** Only processes begin what says anything. */
export const isEmptyDraft = ({ status, content }: Owned): boolean => status !== 'RELEASE' && isEmpty(content.formData);

/** Its process begins it, and whoever holds the step fills it in; `fixed` says what it is about. */
export const begun = (
  collection: string,
  fixed: readonly string[],
): CollectionRule & Required<Pick<CollectionRule, 'takes'>> => ({
  remove: 'nobody',
  takes(document, user, store) {
    const { id = '', content } = document;
    const before = store.find(collection, id)?.content.formData;
    if (!before) return isEmptyDraft(document);
    const running = decidedIn(store, collection, id);
    const isSame = isEqual(pick(content.formData, fixed), pick(before, fixed));
    return Boolean(running && isSame && worksOn({ store, user }, running.process.id, running.as.pages));
  },
});
