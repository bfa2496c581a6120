/** Sends a document's content to where its schema keeps it. Every function rejects unless the server confirmed. */
import { merge, set } from 'lodash-es';
import type { DocumentSchema, TemplateRecord } from '@/admin/templates/types';
import { type BusinessDocument, type DocumentContent, type FormValues, strict } from '@/core/documents';
import { evaluateRule, type HelperComponent } from '@/core/expressions';
import { checkConfigured, createOnce, type FailureKind, RequestFailure, strictRequest } from '@/core/request';
import { isObject } from '../schema';
import { isSuccess, isTableRow, resolved, silently, valueAtLocation } from './reading';

/** What came of a save: the record as it is stored now, and what the schema wants the user to be told. */
export interface Stored {
  id: string;
  document?: BusinessDocument & { commitId?: string };
  formData: FormValues;
  /** Replaces the usual message; null says nothing. */
  message?: string | null;
}

export interface Order {
  page: HelperComponent;
  schema: DocumentSchema;
  template?: TemplateRecord;
  serviceName: string;
  id: string;
  /** The state of the document that the content was made from. */
  revision?: string;
  content: DocumentContent;
  /** The usual message of a success and of a failure, which the schema's own may build upon. */
  messages: { success: string; failure: string };
}

export function store(order: Order): Promise<Stored> {
  const { create, modify } = order.schema.apiConfig ?? {};
  if (order.id && modify) return storeConfigured(order, modify);
  if (!order.id && create) {
    const send = (once?: object) => storeConfigured(order, create, once);
    // Without an id nobody finds it again to change it.
    const change = ({ id }: Stored) => (id ? store({ ...order, id }) : send());
    return createOnce(order.page, order.content, () => send(order.page), change);
  }
  return isTableRow(order.schema) && order.id ? storeRow(order) : storeDocument(order);
}

async function storeDocument({ page, id, revision, content, template, serviceName }: Order): Promise<Stored> {
  const schema = template ?? { content: {} };
  const document = id
    ? await strict.updateDocument({ id, revision, schema, content, serviceName })
    : await strict.createDocument({ schema, content, serviceName }, { once: page });
  return { id: document.id, document, formData: document.content?.formData ?? content.formData };
}

async function storeRow({ id, content, schema, template }: Order): Promise<Stored> {
  const { formData } = content;
  const values = Object.entries(schema.properties ?? {})
    .filter(([name]) => name !== 'Id')
    .map(([name, { type }]) => {
      // A column that isn't sent would keep what the user has cleared.
      const value = formData[name] ?? null;
      return [name, type === 'string' && value !== null ? String(value) : value];
    });
  const row = { ...Object.fromEntries(values), id } as FormValues;
  await strict.commonUpdate({ code: template?.content.collectionName ?? '', values: row });
  return { id, formData };
}

const REFUSALS: readonly FailureKind[] = ['refused', 'forbidden', 'missing'];

type Config = NonNullable<NonNullable<DocumentSchema['apiConfig']>['create']>;

async function storeConfigured(
  { page, schema, id, content, messages }: Order,
  config: Config,
  once?: object,
): Promise<Stored> {
  const { formData } = content;
  const { requestFormDataLocation: place } = config;
  const body = merge(resolved(config.body, page), place ? set({}, place, formData) : formData);
  const { url = '' } = config;
  const method = (config.method ?? (id ? 'PUT' : 'POST')).toUpperCase() as 'POST';
  checkConfigured(url, method);
  const known = { props: page.props, state: page.state, schema, body, content, formData };
  const wordingOf = (response: unknown) => (expression: string | undefined, usual: Record<string, string>) => {
    const text = expression && silently(() => evaluateRule(expression, { ...known, response, ...usual }));
    return text ? String(text) : undefined;
  };
  const response = await strictRequest(url, { once, method, body }).catch((failure: unknown) => {
    // Of a call without an answer nobody knows what it did, so it keeps the words for that.
    if (!(failure instanceof RequestFailure) || !REFUSALS.includes(failure.kind)) throw failure;
    const usual = { errorAlertMessage: failure.details.said ? failure.message : messages.failure };
    const said = wordingOf(failure.details.body)(config.errorAlertMessageExpression, usual);
    throw said
      ? new RequestFailure(failure.kind, { ...failure.details, inEnglish: undefined, said, isWhole: true })
      : failure;
  });
  const names = { ...known, response };
  const wording = wordingOf(response);
  if (!isSuccess(config.isSuccessExpression, names)) {
    const said = wording(config.errorAlertMessageExpression, { errorAlertMessage: messages.failure });
    throw new RequestFailure('refused', { said: said ?? messages.failure, isWhole: Boolean(said), body: response });
  }
  const said = wording(config.successAlertMessageExpression, { successAlertMessage: messages.success });
  const saved = valueAtLocation(response, config.responseFormDataLocation);
  const newId = valueAtLocation(response, config.responseIdLocation || 'id');
  const isField = (name: string) => name in formData || name in (schema.properties ?? {});
  return {
    id: id || (isObject(newId) ? '' : String(newId ?? '')),
    // A reply that brings none of the fields back, such as a bare "ok", says nothing about those that were sent.
    formData: isObject(saved) && Object.keys(saved).some(isField) ? saved : formData,
    message: config.hideSuccessAlertMessage ? null : said,
  };
}
