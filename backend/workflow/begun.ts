/** Records that a process begins and that are filled in at its steps. */
import type { CollectionRule, Owned } from '@backend/server/collectionRules';
import { isEmpty, isEqual, pick } from 'lodash-es';
import { runningRecords } from './records';
import type { Several } from './several';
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

/** Whoever holds a step that fills them in changes what its form shows. */
export function ruleOfSeveral({ collection, pages }: Several): CollectionRule {
  return {
    remove: 'nobody',
    takes(document, user, store) {
      const before = store.find(collection, document.id ?? '');
      if (!before) return isEmptyDraft(document);
      const { flowId } = before.content.formData;
      const isSame = flowId === document.content.formData.flowId;
      return before.status !== 'RELEASE' && isSame && worksOn({ store, user }, String(flowId), pages);
    },
    filledIn: {
      pages,
      at: ({ content }, store) => runningRecords(store).filter(({ id }) => id === content.formData.flowId),
    },
  };
}
