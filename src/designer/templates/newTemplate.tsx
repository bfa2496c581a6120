/*
 * Asks in a dialog for the kind of a new template and turns the answer into what its page starts
 * with. The table of kinds drives both halves: it supplies the options and further fields of the
 * dialog, and the function that makes the start from the entered values. Saving sends nothing; it
 * leaves the start in a variable of the call, which the step after saving hands to the caller, so
 * that order matters.
 */
import { Form, Select } from 'antd';
import type { ComponentType } from 'react';
import type { DocumentSchema } from '@/admin/templates/types';
import { Field } from '@/components/Fields';
import { openRecord } from '@/components/RecordDialog';
import { trStr } from '@/core/utilsI18n';
import type { TemplateStart } from './TemplatePage';
import { LeaseItemSchemaTypeForm, QuotationTemplateTypeForm } from './typeForms';

/**
 * Without Fields the dialog asks for nothing but the kind.
 */
interface Kind {
  text: readonly [chinese: string, english: string];
  /** What has to be said of such a template. */
  Fields?: ComponentType;
  /**
   * Receives the values without `kind`. The names it picks have to match the field names of the
   * form in Fields.
   */
  startOf(values: Record<string, string>): TemplateStart;
}

/** A list that users can search as soon as it has fields and columns. */
const EMPTY_LIST: DocumentSchema = {
  type: 'object',
  title: '',
  properties: {},
  buttons: [
    { btnName: '查询', enName: 'Search', type: 'primary', onClick: 'onQuery' },
    { btnName: '重置', enName: 'Reset', onClick: 'onReset' },
    { btnName: '导出', enName: 'Export', onClick: 'onExport' },
  ],
  listSchema: { displayColumns: {}, isCloseModalOnSave: true },
};

/** A chart of its own rows, until a data source with a query is set. */
const PLAIN_CHART: DocumentSchema = {
  type: 'object',
  listSchema: { datasource: '', collectionName: '', command: '[]' },
  bizchartSchema: {
    type: 'Chart',
    props: {
      data: [
        { name: 'A', value: 30_000 },
        { name: 'B', value: 50_000 },
      ],
    },
    children: [{ type: 'Geom', props: { type: 'interval', position: 'name*value' } }],
  },
};

/**
 * The keys are the values of the select, in this order. 'blank' is also the initial value of the
 * dialog, so renaming it takes a change in both places.
 */
const KINDS: Readonly<Record<string, Kind>> = {
  blank: { text: ['空白模板', 'Blank template'], startOf: () => ({}) },
  list: { text: ['查询列表', 'List with search'], startOf: () => ({ schema: EMPTY_LIST }) },
  chart: { text: ['图表', 'Chart'], startOf: () => ({ schema: PLAIN_CHART }) },
  leaseItem: {
    text: ['租赁物或担保品模板', 'Lease item or collateral'],
    Fields: LeaseItemSchemaTypeForm,
    // The value of the type is the Chinese text of its option, so that text becomes the title
    // whatever language is shown.
    startOf: ({ schemaType, schemaName }) => ({ title: schemaType, uniqueCode: schemaName, category: 'lease' }),
  },
  quotation: {
    text: ['报价模板', 'Quotation'],
    Fields: QuotationTemplateTypeForm,
    // The same result from other field names: this form calls them `type` and `code`.
    startOf: ({ type, code }) => ({ title: type, uniqueCode: code, category: 'lease' }),
  },
};

/** Asks what kind of template is wanted; the page of the new one begins with the answer. */
export function beginTemplate(onChosen: (start: TemplateStart) => unknown): void {
  // Lives in this call, so dialogs opened one after another don't share an answer.
  let start: TemplateStart = {};
  openRecord<Record<string, string>>({
    title: trStr('新增模板', 'New template'),
    initial: { kind: 'blank' },
    saveText: trStr('下一步', 'Next'),
    // `kind` is taken out here, which leaves startOf only the further fields.
    async save({ kind = '', ...values }) {
      // An unknown kind gives an empty start, the same as 'blank'.
      start = KINDS[kind]?.startOf(values) ?? {};
    },
    fields: <KindFields />,
    onSaved: () => onChosen(start),
  });
}

function KindFields() {
  // Watching the field draws the form again when the kind changes. While there is no value yet,
  // the lookup finds nothing and only the select shows.
  const { Fields: Further } = KINDS[Form.useWatch('kind') as string] ?? {};
  return (
    <>
      <Field name="kind" label={trStr('种类', 'Kind')} size="full">
        <Select options={Object.entries(KINDS).map(([value, { text }]) => ({ value, label: trStr(...text) }))} />
      </Field>
      {Further && <Further />}
    </>
  );
}
