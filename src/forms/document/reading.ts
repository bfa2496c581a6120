/** Finds the document that a page shows. Every failure rejects: an empty form must never stand for a lost answer. */
import { cloneDeep, omit, pick } from 'lodash-es';
import type { DocumentSchema } from '@/admin/templates/types';
import { type BusinessDocument, type FormValues, strict, where, whereForm } from '@/core/documents';
import { computeSettings, evaluateRule, findPropValue, orElse } from '@/core/expressions';
import { RequestFailure, readConfigured } from '@/core/request';
import { taskGuide } from '@/core/taskGuide';
import { isEmptyValue } from '@/core/values';
import type { SysDocumentProps } from './types';

interface Address {
  serviceName: string;
  collectionName: string;
}

interface ReadingPage {
  props: SysDocumentProps;
  state: object;
}

interface Found {
  /** None when the page is to start a new document. */
  document?: BusinessDocument;
  /** Its data as the document service has them now; nothing for an earlier state, and for what lies elsewhere. */
  stored?: FormValues;
}

export async function readDocument(page: ReadingPage, schema: DocumentSchema, address: Address): Promise<Found> {
  const { id = '', commitId, condition, initData, onDataInitByCondition } = page.props;
  if (initData && (id || !condition)) return { document: await initData(id, commitId, page) };
  const { queryOne, create } = schema.apiConfig ?? {};
  // A new document that will be created elsewhere isn't there yet.
  if (queryOne && (id || condition || !create))
    return { document: withFormData(id, await readElsewhere(page, schema)) };
  if (id && isTableRow(schema)) return { document: withFormData(id, await readRow(id, address)) };
  if (id) {
    const [atStep] = await readAtStep(page, { uniqueId: id }, address);
    if (atStep) return { document: atStep };
    const document = await readStored(id, commitId, address);
    return { document, stored: commitId ? undefined : cloneDeep(document.content.formData) };
  }
  if (!condition) return {};
  const then = hasValues(condition) ? await readAtStep(page, condition, address) : [];
  const found = then.length ? then : await readByCondition(condition, address);
  const before = then.length ? [] : cloneDeep(found);
  const [document] = (await onDataInitByCondition?.(found)) ?? found;
  return { document, stored: before.find((one) => one.id === document?.id)?.content.formData };
}

const withFormData = (id: string, formData: FormValues | undefined): BusinessDocument | undefined =>
  formData && { id, uniqueId: id, content: { formData } };

async function readStored(id: string, commitId: string | undefined, address: Address): Promise<BusinessDocument> {
  const document = commitId
    ? await strict.getDocumentByCommitId({ ...address, commitId })
    : await strict.getDocumentById({ ...address, id });
  if (!document) throw new RequestFailure('missing');
  return document;
}

/** Inside a process, the documents with these values as the last step left them, where the workspace asks for that. */
async function readAtStep(
  page: ReadingPage,
  { id, ...values }: FormValues,
  address: Address,
): Promise<BusinessDocument[]> {
  const guide = taskGuide();
  const isWanted = guide.inTaskGuideWorkSpace(page) && guide.isShowHistoryData(page) && !page.props.notQueryFlowHistory;
  if (!isWanted) return [];
  const { latestWid, latestTime } = await guide.getWorkItemAttrs(page);
  const { serviceName, collectionName } = address;
  const step = { flowId: await guide.getProcInstId(page), workItemId: latestWid, commitTime: latestTime };
  const documents = { ...(id !== undefined && { uniqueId: id }), ...values };
  return strict.getDocumentsByFlowHistory({ ...step, ...documents, collection: collectionName, serviceName });
}

const IDS = ['id', 'uniqueId'];

/** A condition without a value asks for nothing and finds nothing. */
function hasValues(condition: FormValues): boolean {
  const values = Object.values(condition);
  return values.length > 0 && !values.some(isEmptyValue);
}

async function readByCondition(condition: FormValues, address: Address): Promise<BusinessDocument[]> {
  if (!hasValues(condition)) return [];
  const searchFactors = [...where(pick(condition, IDS)), ...whereForm(omit(condition, IDS))];
  return strict.getDocumentsByCondition({ payLoad: { ...address, searchFactors } });
}

/** Forms whose documents are the rows of a relational table, named by the template's collection. */
export const isTableRow = ({ datasource }: DocumentSchema): boolean => datasource === 'mysql_table';

async function readRow(id: string, { collectionName }: Address): Promise<FormValues> {
  const [row] = await strict.commonQuery<FormValues>({ code: collectionName, values: { id } });
  if (!row) throw new RequestFailure('missing');
  return row;
}

async function readElsewhere(page: ReadingPage, schema: DocumentSchema): Promise<FormValues | undefined> {
  const {
    urlExpression = '',
    method = 'GET',
    params,
    isSuccessExpression,
    responseFormDataLocation,
  } = schema.apiConfig?.queryOne ?? {};
  const { props, state } = page;
  const values = resolved(params, page);
  const names = { props, state, schema, params: values };
  // A plain address is no expression.
  const url = String(silently(() => evaluateRule(urlExpression, names)) ?? urlExpression);
  const response = await readConfigured(url, method, values);
  if (!isSuccess(isSuccessExpression, { ...names, response })) {
    console.error('接口查询失败', response);
    throw new RequestFailure('refused', { body: response });
  }
  const found = valueAtLocation(response, responseFormDataLocation) as FormValues | undefined;
  const related = found?.relId;
  return typeof related === 'object' && related !== null ? { ...found, ...related } : found;
}

/** Settings that may be JSON text, as a record of their own with the expressions computed. */
export function resolved(setting: unknown, context: object): FormValues {
  const record: unknown = typeof setting === 'string' ? orElse({}, () => JSON.parse(setting) as object) : setting;
  return computeSettings(structuredClone((record ?? {}) as FormValues), context);
}

export const isSuccess = (expression: string | undefined, names: object): boolean =>
  silently(() => evaluateRule(expression ?? '', names)) === true;

/** The value at a place below a reply; the whole reply without a place. */
export function valueAtLocation(response: unknown, location?: string): unknown {
  if (!location) return response;
  const isBroken = location.includes('.') && findPropValue(response, location.replace(/\.[^.]*$/, '')) === undefined;
  return isBroken ? {} : findPropValue(response, location);
}

export function silently<T>(run: () => T): T | undefined {
  try {
    return run();
  } catch {
    return undefined;
  }
}
