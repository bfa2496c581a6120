/** The files in which templates leave and enter the system. */
import { saveAs } from '@/core/request';
import type { TemplateRecord } from './types';

export const isJsonFile = (fileName: string): boolean => /\.json$/i.test(fileName);

/** What the parameter page exports looks much like a template; these two members tell it apart. */
export const isParameterFile = (
  content: unknown,
): content is { param: { name: string; typeName: string }; paramItem: unknown } =>
  typeof content === 'object' && content !== null && 'param' in content && 'paramItem' in content;

/** Saves the whole record, as an import takes it back. */
export const saveTemplateFile = (template: TemplateRecord): void =>
  saveAs(new Blob([JSON.stringify(template, null, 2)]), `${template.content.title}.json`);

/** Saves the template's fields as a workbook: name, type and label. */
export async function saveFieldList({ content: { title = '', schema } }: TemplateRecord): Promise<void> {
  const { addSheet, newWorkbook, saveWorkbook } = await import('@/files/workbook');
  const workbook = await newWorkbook();
  const sheet = addSheet(workbook, title);
  sheet.columns = ['列名', '类型', '中文名'].map((header) => ({ header, width: 30 }));
  const fields = Object.entries(schema?.properties ?? {});
  sheet.addRows(fields.map(([name, { type, description }]) => [name, type, description || '未设置']));
  await saveWorkbook(workbook, title);
}
