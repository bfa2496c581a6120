/** Takes over a report from the file that the list of templates writes. */
import { isPlainObject } from 'lodash-es';
import { parsed } from '@/components/editors/json';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { chooseFile } from '@/files/chooseFile';
import type { SheetPane } from './panes';
import { saveSuite } from './saving';
import { CUSTOMER_SUITE, type Suite, type SuiteHeader } from './suites';

/** Lets the user choose the file; true once the customer has a new report. */
export async function importSuite(custId: string): Promise<boolean> {
  const file = await chooseFile('.json');
  if (!file) return false;
  const content = suiteIn(await file.text());
  if (!content) {
    message.error(trStr('文件不是财报，未导入', 'The file holds no report; nothing was imported'));
    return false;
  }
  const { checks: _, ...header } = content.formData;
  await saveSuite({
    place: CUSTOMER_SUITE,
    content: { formData: { ...header, custId }, panes: content.panes },
    once: file,
  });
  message.success(trStr('导入成功！', 'Imported'));
  return true;
}

/** The header and the sheets in a text, if they are there as a report has them. */
export function suiteIn(text: string): Pick<Suite['content'], 'formData' | 'panes'> | undefined {
  const { content } = recordIn(parsed(text)?.value);
  const { formData, panes } = recordIn(content);
  const isPane = (pane: unknown) => {
    const { key, content: own } = recordIn(pane);
    const { formData: header, sheetData } = recordIn(own);
    return typeof key === 'string' && isPlainObject(header) && isGrid(sheetData);
  };
  if (!isPlainObject(formData) || !Array.isArray(panes) || !panes.length || !panes.every(isPane)) return undefined;
  return { formData: formData as SuiteHeader, panes: panes as SheetPane[] };
}

const isGrid = (grid: unknown): boolean =>
  Array.isArray(grid) && grid.length > 0 && grid.every((row) => Array.isArray(row) && row.every(isCell));

/** Drawing takes as long as a cell is wide: a file must not stop the page of everybody who opens the report. */
const MOST_ROWS = 10_000;
const MOST_COLUMNS = 100;

const isCell = (cell: unknown): boolean => {
  const { value, expr, rowSpan, colSpan, templateRow } = recordIn(cell);
  const isText = (one: unknown) => one === undefined || one === null || typeof one === 'string';
  const isUpTo = (most: number, one: unknown) => !one || Number(one) <= most;
  return (
    isPlainObject(cell) &&
    (isText(value) || typeof value === 'number') &&
    isText(expr) &&
    isUpTo(MOST_COLUMNS, colSpan) &&
    [rowSpan, templateRow].every((one) => isUpTo(MOST_ROWS, one))
  );
};

const recordIn = (value: unknown) => (isPlainObject(value) ? value : {}) as Record<string, unknown>;
