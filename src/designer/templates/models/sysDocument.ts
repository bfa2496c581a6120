/** Business documents by the schema that describes them, for screens that read and write through the store. */
import { getTemplateByCode } from '@/admin/templates';
import type { FoundTemplate, TemplateContent, TemplateRecord } from '@/admin/templates/types';
import { type BusinessDocument, type DocumentContent, type FormValues, strict } from '@/core/documents';
import { message } from '@/core/notices';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { trSaveSuccess, trStr } from '@/core/utilsI18n';
import { SAVED } from '../schemaModels';

/**
 * T is what the callback receives. Each effect sets its own default for serviceName, and the
 * defaults differ, so a caller that means a certain service has to name it.
 */
interface Asked<T> {
  serviceName?: string;
  callback?: (answer: T) => unknown;
}

/**
 * What a new document needs; an update takes the same and an id.
 */
interface Written extends Asked<BusinessDocument> {
  schema: TemplateRecord;
  content: DocumentContent;
}

interface Found extends Asked<BusinessDocument[]> {
  /** The code of the template whose documents are wanted. */
  code: string;
  /** Values by which they belong to another record. */
  foreignKey?: FormValues;
}

/** Without a collection a call would reach documents that nobody meant. */
function collectionOf({ content }: FoundTemplate): string {
  // The content may be missing altogether; the empty object lets that case reach the check below
  // instead of failing on the destructuring.
  const { collectionName: name } = (content ?? {}) as Partial<TemplateContent>;
  // An empty name counts as a missing one. The throw happens while the arguments are put together,
  // so the document call that needed the name is not made.
  if (!name) throw new Error(trStr('没有指明集合', 'No collection is named'));
  return name;
}

/**
 * The reading effects name no field to keep, so currentDocument is put into the state only by
 * updateCurrentDocument.
 */
const sysDocument = serviceModel('sysDocument', {} as { currentDocument?: unknown }, ({ ask, done, put }) => ({
  createDocument: done(
    ({ schema, content, serviceName = 'sys' }: Written) => strict.createDocument({ schema, content, serviceName }),
    { say: SAVED },
  ),
  getDocumentById: ask(
    ({ id, schema, serviceName = '' }: Asked<BusinessDocument> & { id: string; schema: TemplateRecord }) =>
      strict.getDocumentById({ id, collectionName: collectionOf(schema), serviceName }),
  ),
  getDocuments: ask(async ({ code, foreignKey, serviceName = 'sys' }: Found) => {
    // The template has to be found first, since the caller knows its code and not its collection.
    // The foreign key then serves as the condition; without one the condition is undefined.
    const collectionName = collectionOf(await getTemplateByCode(code));
    return strict.getDocuments({ collectionName, condition: foreignKey, serviceName });
  }),
  updateDocument: done(
    ({ id, schema, content, serviceName = '' }: Written & { id: string }) =>
      strict.updateDocument({ id, schema, content, serviceName }),
    { say: SAVED },
  ),
  deleteDocument: done(
    async ({ id, schema, serviceName = 'sys' }: Asked<unknown> & { id: string; schema: TemplateRecord }) => {
      // Awaited so that a failed deletion rejects before `true` is returned. The answer of the
      // call itself is not passed on.
      await strict.deleteDocument({ id, collectionName: collectionOf(schema), serviceName });
      return true;
    },
  ),
  // Not wrapped in ask or done like its neighbours: it makes no request, so it puts the value and
  // shows the message of success itself.
  async updateCurrentDocument({ currentDocument }: { currentDocument: unknown }) {
    put({ currentDocument });
    message.success(trSaveSuccess());
  },
}));

declare module '@/core/store' {
  interface Models {
    sysDocument: ShapeOf<typeof sysDocument>;
  }
}
export default sysDocument;
