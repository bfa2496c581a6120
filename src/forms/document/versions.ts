/** The links of a document to its sub-documents, and the earlier version that it is compared with. */
import type { DocumentSchema, FieldSchema, TemplateRecord } from '@/admin/templates/types';
import { type BusinessDocument, type SubObject, strict } from '@/core/documents';
import { taskGuide } from '@/core/taskGuide';
import { trStr } from '@/core/utilsI18n';
import type { FormPageState } from '@/engine/contract';
import { getSchemaValue } from '@/engine/schemaValue';
import type { SysDocumentProps } from './types';

type Entries = Record<string, FieldSchema>;

/** The links that a release or a new version follows, from the `children` of a relation template. */
export function generateSubObjs(children: Entries | undefined): SubObject[] {
  return Object.entries(children ?? {}).flatMap(([subSchemaCode, { properties = {} }]) => {
    const relatedFieldName = properties.relatedFieldName?.description;
    const relatedCommitFieldName = properties.relatedCommitFieldName?.description;
    if (!relatedFieldName || !relatedCommitFieldName) return [];
    const subObject = properties.children ? generateSubObjs(properties.children.properties) : undefined;
    return [{ subSchemaCode, relatedFieldName, relatedCommitFieldName, ...(subObject && { subObject }) }];
  });
}

interface RelationConfig {
  mainSchema: Record<string, string | undefined>;
  children: RelationChild[];
  dataProcessors?: string[];
}

export interface RelationChild {
  /** The template code of the sub-document. */
  code: string;
  name: string;
  /** As the template has it, in whatever language the page is: for what is stored. */
  storedName?: string;
  order?: string;
  collectionName?: string;
  relatedFieldName?: string;
  relatedCommitFieldName?: string;
  [key: string]: string | undefined;
}

/** A template that relates a document to its sub-documents, as screens lay out their tabs by it. */
export function getRelationConfig({ content }: Pick<TemplateRecord, 'content'>): RelationConfig {
  const { properties = {}, dataProcessors } = content.schema;
  const { mainCode, children } = properties;
  if (!mainCode?.properties || !children?.properties)
    throw new Error('the template has no "mainCode" or no "children"');
  const entries = Object.entries(children.properties).map(
    ([code, entry]): RelationChild => ({
      ...descriptions(entry.properties),
      code,
      name: trStr(entry.description) ?? '',
      storedName: entry.description,
    }),
  );
  const place = ({ order }: RelationChild) => Number(order) || 0;
  return {
    mainSchema: descriptions(mainCode.properties),
    children: entries.sort((one, other) => place(one) - place(other)),
    dataProcessors,
  };
}

const descriptions = (properties: Entries = {}) =>
  Object.fromEntries(Object.entries(properties).map(([key, { description }]) => [key, description]));

type Version = Partial<BusinessDocument> | undefined;

/** Whether a document was released after it was as it was before. */
export const wasReleased = (before: Version, latest: Version): boolean =>
  latest?.status === 'RELEASE' && (before?.status !== 'RELEASE' || before.commitId !== latest.commitId);

type Compared = Pick<FormPageState, 'id' | 'auditFormData' | 'collectionName'>;

interface ComparingPage {
  props: SysDocumentProps;
  state: object;
}

/** The version to compare with, if the owner or the schema asks for one. A failure leaves the page without it. */
export async function findHistoryDocument(
  page: ComparingPage,
  schema: DocumentSchema,
  state: Compared,
): Promise<BusinessDocument | undefined> {
  const { props } = page;
  if (props.historyDocument) return props.historyDocument;
  const { showDifference, showWorkItemDifference } = schema.versionConfig ?? {};
  try {
    if (props.showDifference || showDifference) return await earlierCommit(page, schema, state);
    if (props.showWorkItemDifference || showWorkItemDifference) return await earlierStep(page, state);
  } catch (error) {
    console.error('查询历史版本数据出错！', error);
  }
  return undefined;
}

async function earlierCommit(
  page: ComparingPage,
  schema: DocumentSchema,
  state: Compared,
): Promise<BusinessDocument | undefined> {
  const { auditFormData, collectionName = '' } = state;
  const { compareCommitId, serviceName = 'archive' } = page.props;
  const commitId =
    compareCommitId ||
    // The page itself doesn't hold the document yet while it opens.
    getSchemaValue<string>({ props: page.props, state }, schema, 'versionConfig.compareCommitId') ||
    commitBefore(auditFormData?.commitId);
  if (!commitId) return undefined;
  return (await strict.getDocumentByCommitId({ commitId, collectionName, serviceName }, { quiet: true })) ?? undefined;
}

/** Commits are counted from 1 behind the document's id, which may hold a "_" itself: before "a_b_3" came "a_b_2". */
function commitBefore(commitId = ''): string | undefined {
  const [, id, number] = commitId.match(/^(.*)_(\d+)$/) ?? [];
  return Number(number) > 1 ? `${id}_${Number(number) - 1}` : undefined;
}

/** The document as an earlier step of the running process left it. */
async function earlierStep(
  page: ComparingPage,
  { id, auditFormData, collectionName }: Compared,
): Promise<BusinessDocument | undefined> {
  const guide = taskGuide();
  if (!guide.inTaskGuideWorkSpace(page)) return undefined;
  const times = await guide.getAllCommitTime(await guide.getTaskGuideContextId(page));
  const flowId = await guide.getProcInstId(page);
  for (const commitTime of times) {
    const [version] = await strict.getDocumentsByFlowHistory(
      { flowId, commitTime, uniqueId: id, collection: collectionName, serviceName: page.props.serviceName },
      { quiet: true },
    );
    if (version && version.alteredTime !== auditFormData?.alteredTime) return version;
  }
  return undefined;
}
