/** What a customer hands in for an application, and what is there of it. */
import { groupBy } from 'lodash-es';
import { type BusinessDocument, strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { isMissing, type Paper } from '@/files/checklists/PaperTable';
import { getFileList } from '@/files/service';
import type { FileRecord } from '@/files/types';
import { COMPANY, type CustomerId } from '../records';
import { type DocumentFlags, type DocumentList, type FlowFlag, GROUPS, type Group, SCHEDULES } from './records';
import { applies, categoryOf, isRequired } from './rules';

export interface Asked {
  custId: CustomerId;
  applyId: string;
  flowFlag?: FlowFlag;
  /** What the application says of the customer's documents. */
  flags?: DocumentFlags;
}

/** The documents of the list that apply to the customer. */
export async function readPapers(
  { custId, applyId, flowFlag, flags = {} }: Asked,
  { content: { formData } }: DocumentList,
): Promise<{ group: Group; papers: Paper[] }[]> {
  const [customer, files] = await Promise.all([
    strict.getDocumentByUniqueId({ ...COMPANY, id: custId }),
    getFileList({ content: { formData: { custId, applyId } } }),
  ]);
  const category = categoryOf(customer?.content.formData, flowFlag);
  const filesOf = groupBy(files, ({ content }) => content.formData.fileId);
  return GROUPS.map((group) => ({
    group,
    papers: (formData[group.name] ?? [])
      .filter((row) => applies(row, category, flags))
      .map((row) => ({
        key: row.id,
        name: trStr(row.dataName) ?? '',
        isRequired: isRequired(row, category, flags),
        condition: { custId, fileId: row.id, applyId },
        files: byTime(filesOf[row.id] ?? []),
      })),
  }));
}

/** Whom the customer's word is good for: all of its applications. */
const statementOf = (custId: CustomerId) => ({ custId, mark: 'honestStatement' });

/** What every customer adds: that all of it is true, and the schedule of its business. */
export interface Additions {
  statement: Paper;
  schedule?: BusinessDocument;
}

export async function readAdditions({ custId, applyId }: Pick<Asked, 'custId' | 'applyId'>): Promise<Additions> {
  const [files, [schedule]] = await Promise.all([
    getFileList({ content: { formData: statementOf(custId) } }),
    strict.getDocuments({ ...SCHEDULES, condition: { custId, applyId } }),
  ]);
  const name = trStr('诚信证明', 'Honest statement');
  const condition = { ...statementOf(custId), applyId };
  return { statement: { key: 'honestStatement', name, isRequired: true, condition, files: byTime(files) }, schedule };
}

const byTime = (files: readonly FileRecord[]) =>
  files.toSorted((one, other) => (one.createdTime ?? '').localeCompare(other.createdTime ?? ''));

/** What is said of the first addition that isn't there. */
export async function missingAddition(place: Pick<Asked, 'custId' | 'applyId'>): Promise<string | undefined> {
  const { statement, schedule } = await readAdditions(place);
  if (isMissing(statement)) return trStr('请上传诚信证明', 'Please upload the honest statement');
  return schedule ? undefined : trStr('请维护资料附表信息', 'Please fill in the schedule');
}
