import type { ReactNode } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { strictInPlace } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { DocumentGroup } from '@/files/checklists/DocumentKinds';
import { getFileList } from '@/files/service';
import { COMPANY, type CustomerId } from '../records';
import { ensureList, filesOf, findList } from './documentLists';
import { DOCUMENT_LISTS, type DocumentFlags, type DocumentList, type FlowFlag, GROUPS } from './records';
import { applies, categoryOf, isRequired } from './rules';

export interface ApplicationDocumentsProps {
  custId: CustomerId;
  applyId: string;
  readonlyPage?: boolean;
  /** The list as it was when a step had ended. */
  id?: string | null;
  custName?: string;
  custEnglishName?: string;
  flowFlag?: FlowFlag;
  /** Kept with the list. */
  flowDocumentFlag?: unknown;
  /** What the application says of the customer's documents. */
  refData?: DocumentFlags;
}

/** The documents that a customer hands in for an application, with their files. */
export function ApplicationDocuments(props: ApplicationDocumentsProps): ReactNode {
  const { custId, applyId, id, readonlyPage = false, flowFlag, refData } = props;
  const question = JSON.stringify([custId, applyId, id, readonlyPage, flowFlag, refData]);
  const { value, ...lookUp } = useLookUp(question, () => read(props));
  if (!value) return <Unanswered {...lookUp} rows={6} columns={1} />;
  const { list, category, counts } = value;
  if (!list) return <Nothing>{trStr('没有保存过资料清单', 'No list of documents was saved')}</Nothing>;

  const flags = refData ?? list.content.formData;
  const groups = GROUPS.map(({ name, title }) => ({
    title,
    rows: (list.content.formData[name] ?? []).filter((row) => applies(row, category, flags)),
  })).filter(({ rows }) => rows.length);
  if (!groups.length) {
    return (
      <Nothing>
        {trStr('该类客户没有需要提交的资料', 'Nothing is asked of customers of this kind. Check the business field.')}
      </Nothing>
    );
  }
  return groups.map(({ title, rows }) => (
    <DocumentGroup
      key={title[0]}
      title={trStr(...title)}
      isReadonly={readonlyPage}
      kinds={rows.map((row) => ({
        key: row.id,
        name: trStr(row.dataName) ?? '',
        isRequired: isRequired(row, category, flags),
        condition: filesOf({ custId, applyId }, row),
        fileCount: counts[row.id],
      }))}
    />
  ));
}

/** Whoever works on the application first makes the list; a reader never does. */
async function read({ readonlyPage, id, flowFlag, refData, ...props }: ApplicationDocumentsProps) {
  const { custId, applyId, custName, custEnglishName, flowDocumentFlag } = props;
  const listOf = () => {
    if (id) return strictInPlace.getDocumentById<DocumentList>({ ...DOCUMENT_LISTS, id });
    if (readonlyPage) return findList({ custId, applyId });
    const { getconfFlag, ...kept } = refData ?? {};
    return ensureList({ custId, applyId, flowFlag, values: { ...kept, custName, custEnglishName, flowDocumentFlag } });
  };
  const [list, customer, files] = await Promise.all([
    listOf(),
    strictInPlace.getDocumentByUniqueId({ ...COMPANY, id: custId }),
    getFileList({ content: { formData: { custId, applyId } } }),
  ]);
  const counts: Record<string, number> = {};
  for (const { content } of files) {
    const row = String(content.formData.fileId);
    counts[row] = (counts[row] ?? 0) + 1;
  }
  return { list, counts, category: categoryOf(customer?.content.formData, flowFlag) };
}
