/** The receivables have a form of their own, which is filled in and stored together with the application. */
import { partition } from 'lodash-es';
import { demandTemplate } from '@/admin/templates';
import { fieldsInOrder } from '@/admin/templates/fields';
import type { TemplateRecord } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { madeNow, resetInnerListId } from '@/core/ids';
import { message } from '@/core/notices';
import { RequestFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { labelOf } from '@/engine';
import type { FormPageHandle } from '@/engine/contract';
import { FACTORING } from './kinds';
import { SOLD, SOLD_ONCE } from './receivables';

/** The form with the receivables, and the field in which it holds them. Leases have none. */
const FORMS: Readonly<Record<string, { form: string; list: string }>> = {
  [FACTORING.own]: { form: 'accountsReceivableList1', list: SOLD },
  [FACTORING.revolving]: { form: 'factorApplyList', list: SOLD },
  [FACTORING.single]: { form: 'accountsReceivableListThird3', list: SOLD_ONCE },
};

export const receivableFormOf = async (businessType = ''): Promise<TemplateRecord | undefined> => {
  const { form } = FORMS[businessType] ?? {};
  return form ? demandTemplate(form, 'contract') : undefined;
};

/** Saving is for the application, with all that stands in it. */
const isSave = (onClick = ''): boolean => /save/i.test(onClick);

/** The application with the fields of another form behind its first group. */
export function withFieldsOf(other: TemplateRecord, template: TemplateRecord): TemplateRecord {
  const [own, added] = [template.content.schema, other.content.schema];
  const fields = fieldsInOrder(own);
  const first = fields[0]?.[1].group;
  const behind = fieldsInOrder(added)
    .filter(([name]) => !own.properties?.[name])
    .map(
      ([name, field]) => [name, { ...field, section: undefined, group: field.group ?? other.content.title }] as const,
    );
  const [basics, others] = partition(fields, ([, { group }]) => group === first);
  const properties = [...basics, ...behind, ...others].map(([name, field], at) => [
    name,
    { ...field, orderNum: at + 1 },
  ]);
  const schema = {
    ...added,
    ...own,
    properties: Object.fromEntries(properties),
    required: [...(own.required ?? []), ...(added.required ?? [])],
    buttons: [...(own.buttons ?? []), ...(added.buttons ?? []).filter(({ onClick }) => !isSave(onClick))],
  };
  return { ...template, content: { ...template.content, schema } };
}

/** Each row names its contract and says how much is sold, or nothing is taken over. */
function refuseIncomplete(rows: readonly FormValues[]): void {
  const refuse = (chinese: string, english: string) => new RequestFailure('refused', { said: trStr(chinese, english) });
  if (rows.some(({ ContractNo }) => !ContractNo)) {
    throw refuse('请确认导入模板的合同编号全部存在!', 'Each row of the workbook needs its contract number!');
  }
  if (rows.some(({ FFAmount }) => !FFAmount)) {
    throw refuse('请确认导入模板的转让的应收账款金额全部存在!', 'Each row of the workbook needs its amount!');
  }
}

/** What the buttons of the receivables do. Imported rows replace those that were there. */
export function receivableButtons(businessType: string, form: () => FormPageHandle | null) {
  const { list = '' } = FORMS[businessType] ?? {};
  const rowsOf = () => form()?.getSchema()?.properties?.[list];
  return {
    async doImportExcel(file?: File, read?: readonly FormValues[]): Promise<readonly FormValues[] | undefined> {
      const { chooseWorkbook, readSheet } = await import('@/lists/import/sheet');
      const chosen = file ?? (await chooseWorkbook());
      if (!chosen) return undefined;
      const columns = rowsOf()?.items ?? {};
      const rows = read ?? (await readSheet(chosen, columns));
      if (!rows.length) throw new Error(trStr('表格中没有可导入的数据', 'The workbook has no rows'));
      if (list === SOLD_ONCE) refuseIncomplete(rows);
      const { unreadableIn } = await import('@/lists/import/rows');
      const [wrong] = unreadableIn(rows, columns, {});
      if (wrong) throw new Error(wrong);
      const imported = resetInnerListId(rows.map((row) => ({ ...row, ...madeNow() })));
      form()?.formChangeHandler({ [list]: imported });
      if (!read) message.success(`${trStr('已导入', 'Imported')}: ${rows.length}`);
      return imported;
    },
    /** An empty workbook to fill in. */
    async onTemplateDownload(): Promise<void> {
      const { addSheet, adjustSheetColumnsWidth, newWorkbook, saveWorkbook } = await import('@/files/workbook');
      const title = labelOf({ schema: rowsOf() ?? {}, label: list });
      const workbook = await newWorkbook();
      const sheet = addSheet(workbook, title);
      sheet.addRow(fieldsInOrder(rowsOf()?.items ?? {}).map(([label, schema]) => labelOf({ schema, label })));
      adjustSheetColumnsWidth(sheet);
      await saveWorkbook(workbook, title);
    },
  };
}
