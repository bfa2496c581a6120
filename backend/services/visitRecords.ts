/** Visits to customers that their managers bring along in a workbook. */
import exceljs from 'exceljs';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import dayjs from '@/core/dayjs';
import { uploaded } from '../calls';
import type { Call, Routes, Store } from '../contract';
import { paramTable } from '../paramTable';
import { findTemplate, save } from '../versions';

export const callers = 'staff';

const COLLECTION = 'customer_visitRecord_info';
const SCHEMA = 'visitRecordInfo';

/** Says why nothing was taken over. */
const refused = (chinese: string, english: string) => ({ code: 50001, message: `${chinese} / ${english}` });

export const routes: Routes = {
  'POST /api/customer/visitRecords/import': async (call: Call) => {
    const { file, links } = await uploaded(call);
    const customer = call.store.find('customer_basic_info', links.customerId ?? '');
    if (!customer) return refused('客户不存在', 'There is no such customer');
    const sheet = await sheetIn(file);
    if (!sheet) return refused('文件不是Excel工作簿', 'The file is no workbook');

    const schema = (findTemplate(call.store, SCHEMA)?.content.schema ?? {}) as DocumentSchema;
    const required = (schema.required ?? []) as readonly string[];
    const columns = columnsOf(call.store, schema, sheet.getRow(1));
    const visits: Record<string, unknown>[] = [];
    // Only rows that hold something: a sheet that is formatted to its end has a million others.
    const rows: exceljs.Row[] = [];
    sheet.eachRow((row, at) => at > 1 && rows.push(row));
    for (const row of rows) {
      const at = row.number;
      const visit: Record<string, unknown> = {};
      for (const { column, name, title, read } of columns) {
        const { text, value } = row.getCell(column);
        // Workbooks keep dates without a time zone.
        const content = read(value instanceof Date ? value.toISOString().slice(0, 10) : text.trim());
        if (content === undefined) return refused(`第${at}行的“${title}”有误`, `"${title}" is wrong in row ${at}`);
        if (content) visit[name] = content;
      }
      if (!Object.keys(visit).length) continue;
      const missing = required.find((name) => !visit[name]);
      if (missing) return refused(`第${at}行缺少必填内容`, `Something required is missing in row ${at}`);
      visits.push(visit);
    }
    if (!visits.length) return refused('文件中没有拜访记录', 'The file holds no visits');

    const { custName } = customer.content.formData;
    const { id } = customer;
    call.store.together(() => {
      for (const visit of visits) {
        const formData = {
          sell: call.user.id,
          ...visit,
          customerId: id,
          customerUniqueId: id,
          custName,
          _isValidate: true,
        };
        save(call.store, COLLECTION, { schemaUniqueCode: SCHEMA, content: { formData } }, call.user.id);
      }
    });
    return { code: 200, message: '操作成功' };
  },
};

async function sheetIn(file: File): Promise<exceljs.Worksheet | undefined> {
  const workbook = new exceljs.Workbook();
  try {
    await workbook.xlsx.load(await file.arrayBuffer());
    return workbook.worksheets[0];
  } catch {
    return undefined;
  }
}

/** The columns whose headings are fields of the form, in either language, and how their cells are read. */
function columnsOf(store: Store, { properties = {} }: DocumentSchema, headings: exceljs.Row) {
  return Object.entries(properties).flatMap(([name, field]) => {
    const titles = [field.description, field.enName];
    const column = headings.values && (headings.values as unknown[]).findIndex((one) => titles.includes(String(one)));
    return Number(column) > 0
      ? [{ column: Number(column), name, title: field.description, read: readerOf(store, field) }]
      : [];
  });
}

/** Answers nothing for what it can't read. */
function readerOf(store: Store, { uiSchema }: FieldSchema): (cell: string) => string | undefined {
  const { widgetName, uiConfig } = uiSchema?.uiWidget ?? {};
  if (widgetName === 'DateWidget') {
    return (cell) => {
      const day = cell && dayjs(cell);
      return day ? (day.isValid() ? day.format('YYYY-MM-DD') : undefined) : '';
    };
  }
  const among = (items: readonly Record<string, unknown>[], names: readonly string[], code: string) => (cell: string) =>
    cell ? (items.find((item) => names.some((name) => item[name] === cell))?.[code] as string | undefined) : '';
  if (uiConfig?.paramCode) {
    const table = paramTable(store, uiConfig.paramCode);
    return among((table?.content.formData.items ?? []) as never, ['shortName', 'enName', 'name'], 'name');
  }
  if (widgetName === 'RbacUserSelectWidget') {
    const users = store.all('sys_user').map(({ id, content }) => ({ ...content.formData, id }));
    return among(users, ['name', 'username'], 'id');
  }
  return String;
}
