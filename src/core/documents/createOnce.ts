import { generateId } from '@/core/ids';
import type { RequestOptions } from '@/core/request';
import { signedInUser } from '@/core/user';
import { strict } from './index';
import type { Operations } from './operations';
import type { BusinessDocument } from './types';

/** The mark of the document that a page has tried to create, until the server confirms it. */
const tried = new WeakMap<object, string>();

/**
 * Creates the document that a page holds, once: the answer to a creation can get lost after the work was done. The next
 * try of the same page then finds the document and changes it, where a second creation would leave two.
 */
export async function createOnce(
  page: object,
  order: Operations['createDocument'],
  how?: Pick<RequestOptions, 'quiet' | 'stays'>,
): Promise<BusinessDocument> {
  const mark = tried.get(page);
  const { schema, content, serviceName } = order;
  const [there] = mark
    ? await strict.getDocuments(
        { collectionName: schema.content.collectionName ?? '', serviceName, contentCondition: { creationId: mark } },
        how,
      )
    : [];
  const creationId = mark ?? generateId(signedInUser().currentUser?.id, 'created', 0);
  tried.set(page, creationId);
  // A change bears the mark as well: its answer can get lost like the first one.
  const marked = { ...order, content: { ...content, creationId } };
  const document = there
    ? await strict.updateDocument({ ...marked, id: there.id }, how)
    : await strict.createDocument(marked, how);
  tried.delete(page);
  return document;
}
