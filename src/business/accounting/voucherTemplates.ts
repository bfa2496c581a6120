/** Voucher templates travel between installations as files, and are tried out on amounts that somebody types. */
import { uniq } from 'lodash-es';
import { type DocumentContent, type FormValues, strict } from '@/core/documents';
import { message } from '@/core/notices';
import { saveAs, strictRequest, tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { listIn } from '@/core/values';
import type { FormPageHandle } from '@/engine/contract';
import { chooseFile } from '@/files/chooseFile';
import type { ListRow } from '@/lists/contract';
import { TEMPLATES, type TemplateLine } from './records';

/** The record without the marks of the list that showed it. */
export function saveTemplate(row: ListRow, title: string): void {
  const record = Object.fromEntries(Object.entries(row).filter(([key]) => !key.startsWith('_rowSpan_')));
  const name = String(row.content?.formData.name ?? '');
  saveAs(new Blob([JSON.stringify(record, null, 2)]), `${title}-${name}.json`);
}

interface TemplateFile {
  uniqueId?: string;
  content?: { formData?: { functionName?: unknown } };
}

/** Only what books an event is a template: nothing else may take the place of one. */
const isTemplate = (record: unknown): record is TemplateFile =>
  Boolean((record as TemplateFile | null)?.content?.formData?.functionName);

const FAILED = [
  '导入失败！请将模板发送至开发人员检查！',
  'This can’t be imported: please send the file to the developers!',
] as const;
const MALFORMED = [
  '模板数据格式有问题，请将模板发送至开发人员检查！',
  'This file is malformed: please send it to the developers!',
] as const;

/** Answers whether templates were stored. */
export async function importTemplates(kind: 'one' | 'many'): Promise<boolean> {
  const file = await chooseFile('.json');
  if (!file) return false;
  if (!/\.json$/i.test(file.name)) message.warning(trStr('请导入json格式模板！', 'Please choose a JSON file!'));
  const documents = templatesIn(await file.text(), kind);
  if (!documents) {
    if (kind === 'one') message.error(trStr(...FAILED));
    else message.warning(trStr(...MALFORMED));
    return false;
  }
  try {
    await strict.upsertDocuments({ ...TEMPLATES, documents });
  } catch (failure) {
    if (kind === 'one') message.error(trStr(...FAILED));
    else tellFailure(failure);
    return false;
  }
  message.success(trStr('导入完成', 'Imported'));
  return true;
}

export function templatesIn(text: string, kind: 'one' | 'many'): readonly TemplateFile[] | undefined {
  let read: unknown;
  try {
    read = JSON.parse(text);
  } catch {
    return undefined;
  }
  const records: readonly unknown[] = kind === 'one' ? [read] : Array.isArray(read) ? read : [];
  const isWhole = records.length > 0 && records.every(isTemplate);
  return isWhole && (kind === 'one' || (records[0] as TemplateFile).uniqueId) ? (records as TemplateFile[]) : undefined;
}

interface Parameter {
  fieldName?: string;
  fieldType?: string;
  fieldValue?: unknown;
}

/** The amounts that a template asks for, to be filled in. */
export const amountsOf = ({ content }: ListRow): readonly Parameter[] =>
  uniq(listIn<TemplateLine>(content?.formData.entryList).map(({ amountField }) => amountField)).map((fieldName) => ({
    ...{ id: fieldName, uniqueId: fieldName },
    ...{ fieldName, fieldType: 'number' },
  }));

/** Texts go as they are, all others as numbers. */
export const parametersOf = (rows: readonly Parameter[]): FormValues =>
  Object.fromEntries(
    rows.map(({ fieldName = '', fieldType, fieldValue }) => [
      fieldName,
      fieldType === 'string' ? fieldValue : Number(fieldValue),
    ]),
  );

/** Shows the lines that the template makes of what is typed in the form. */
export async function tryTemplate({ content }: ListRow, form: FormPageHandle): Promise<void> {
  const { functionName, filter } = content?.formData ?? {};
  const condition = (name: string, conditionValue: unknown, operation: string) => ({
    ...{ conditionKey: `content.formData.${name}`, conditionValue, operation },
  });
  const body = {
    filterCondition: [condition('functionName', functionName, 'is'), condition('filter', filter, 'in')],
    paramObject: parametersOf(listIn<Parameter>(form.getFormData().paramList)),
  };
  try {
    const made = await strictRequest<{ content?: DocumentContent }>('/api/archive/voucher', { method: 'POST', body });
    await form.updateFormData({ entryList: made?.content?.entryList });
  } catch (failure) {
    tellFailure(failure);
  }
}
