/** Puts together what a form page opens with: template, reference data, and the document or the start of a new one. */
import { isTemplate } from '@/admin/templates';
import type { DocumentSchema, TemplateRecord } from '@/admin/templates/types';
import type { BusinessDocument, FormValues } from '@/core/documents';
import { readCustomerNames } from '@/core/lookups';
import { trStr } from '@/core/utilsI18n';
import type { FormPageState } from '@/engine/contract';
import { loadWidgets } from '@/engine/registry';
import { getRefData } from '@/engine/rules/refData';
import type { SysDocumentPage } from '../SysDocument';
import { completeWithDefaults, type JsonSchema } from '../schema';
import { withFieldDefaults } from './fieldDefaults';
import { initFormData } from './hooks';
import { readDocument } from './reading';
import { findHistoryDocument } from './versions';

interface Opened {
  state: Partial<FormPageState> & Pick<FormPageState, 'currentFormData'>;
  /** None for a new one. */
  document?: BusinessDocument;
  /** Its data as the document service has them now; nothing for what lies elsewhere. */
  stored?: FormValues;
}

/**
 * Returns the state rather than setting it on the page, so the helpers below are handed the new
 * state explicitly while page.state still holds the old one.
 */
export async function openDocument(page: SysDocumentPage): Promise<Opened> {
  const { props } = page;
  const { code = '', serviceName = 'archive' } = props;
  // Awaited before the parallel reads, because they need the schema and the collection name. A
  // page with its own getSchema makes no request here.
  if (!props.getSchema) await props.dispatch({ type: 'sysTemplate/getTemplateByCode', code, serviceName });
  const schema = page.getSchema();
  if (!schema) throw new Error(trStr(`表单模板“${code}”不存在`, `There is no form template "${code}"`));

  const { template } = page;
  const collectionName = template?.content.collectionName;
  // The last two results are dropped but still waited for: withFieldDefaults looks up widget
  // definitions, which loadWidgets must have brought in by then. One rejection makes the whole
  // opening reject.
  const [ownRefData, { document, stored }, relationConfig] = await Promise.all([
    getRefData(schema, props, { schemaCode: code }),
    readDocument(page, schema, { serviceName, collectionName: collectionName ?? '' }),
    readRelationConfig(page, schema),
    loadWidgets(schema),
    props.dispatch({ type: 'params/getSchemaParam', schema }),
  ]);
  // On the same key, the page's own reference data wins over what the schema asked for.
  const refData = { ...ownRefData, ...props.refData };
  const state = { ...page.state, code, schema, template, collectionName, refData, relationConfig };

  if (!document) {
    const currentFormData = await newFormData(page, schema, state);
    await readCustomerNames(currentFormData);
    // What isn't stored yet can be shown beside what it replaces.
    const { historyDocument } = props;
    // Spread after state, so that an id or content left in page.state from an earlier document
    // can't cling to a new one.
    const nothing = { id: '', auditFormData: undefined, currentContent: undefined };
    return { state: { ...state, ...nothing, currentFormData, historyDocument } };
  }
  // Runs before the content is taken out, so changes it makes to the document reach the form.
  // Where stored is set, it is a separate copy and keeps the values as they were read.
  await props.onDataInit?.(document);
  const { content, id, uniqueId, commitId } = document;
  await readCustomerNames(content?.formData ?? {});
  const read = { ...state, id: id || uniqueId, auditFormData: document };
  return {
    document,
    stored,
    state: {
      ...read,
      commitId,
      currentContent: content,
      currentFormData: completeWithDefaults(schema as JsonSchema, content?.formData ?? {}),
      historyDocument: await findHistoryDocument(page, schema, read),
    },
  };
}

async function newFormData(page: SysDocumentPage, schema: DocumentSchema, state: FormPageState): Promise<FormValues> {
  const { initFormData: first, appendData, readonlyPage } = page.props;
  // appendData wins: with { a: 1 } as initFormData and { a: 2 } as appendData, the form starts
  // with a = 2.
  const content = { formData: { ...first, ...appendData } };
  // What a template fills in may take a number from its counter: a preview does without.
  const { formData } = state.refData.__preview
    ? content
    : await initFormData(schema, content, page.props, state, page.childForms[0]);
  // Comes before withFieldDefaults, which passes over fields that already have a value.
  const complete = completeWithDefaults(schema as JsonSchema, formData);
  if (readonlyPage || state.refData.__preview) return complete;
  return withFieldDefaults({ schema, formData: complete, refData: state.refData, component: page });
}

async function readRelationConfig(
  { props }: SysDocumentPage,
  { relationConfigCode }: DocumentSchema,
): Promise<TemplateRecord | undefined> {
  // A code from the page goes before the schema's. Only null or undefined falls through to the
  // schema; any other value that isn't text ends without a request.
  const code = props.relationConfigCode ?? relationConfigCode;
  if (typeof code !== 'string') return undefined;
  const template = await props.dispatch({ type: 'sysTemplate/getTemplateByCode', code });
  return isTemplate(template) ? template : undefined;
}
