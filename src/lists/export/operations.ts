/** What the export buttons of a list do. */
import type { TDocumentDefinitions } from 'pdfmake/interfaces';
import { addAmounts } from '@/core/money';
import { message } from '@/core/notices';
import { saveAs } from '@/core/request';
import { settings } from '@/core/settings';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import { passwordNames, withoutPasswords } from '@/engine/passwords';
import { sheetName } from '@/files/workbook';
import type { ListRow } from '../contract';
import type { QueryListController, ShowProgress } from '../QueryListController';
import { withProgress } from './progress';
import { type CellValue, exportListDataToSheet, type SheetTarget } from './sheet';
import { saveListAsWorkbook } from './workbook';

const titleOf = (list: QueryListController) =>
  englishIfKnown(list.state.template?.content.title ?? '') || trStr('列表', 'List');

/** The rows that an export writes: all of the search, unless the screen chooses others. */
async function rowsToExport(list: QueryListController, show: ShowProgress) {
  const rows = await list.collectRows(show);
  const chosen = (await list.props.wrapExportDataSource?.(rows, list, list.state.selectedRows)) ?? rows;
  if (!chosen.length) message.warning(trStr('暂无数据可导出!', 'There is nothing to export!'));
  return chosen;
}

/** Under the names of the template, unless the screen has others. */
export function exportWorkbook(
  list: QueryListController,
  names: { fileName?: string; sheetName?: string } = {},
): Promise<void> {
  return withProgress(trStr('正在导出', 'Exporting'), async (show) => {
    show(0, 1);
    // Asking for the rows is the first half of the work, writing them the second.
    const rows = await rowsToExport(list, (done, total) => show(done, total * 2));
    if (!rows.length) return;
    const title = titleOf(list);
    const faulty = await saveListAsWorkbook(
      list,
      {
        rows,
        fileName: englishIfKnown(list.setting('exportExcelConfig.fileName') ?? '') || title,
        sheetName: sheetName(englishIfKnown(list.setting('exportExcelConfig.sheetTitle') ?? '') || title),
        ...names,
      },
      (done, total) => show(total + done, total * 2),
    );
    if (faulty) {
      message.warning(
        trStr(
          `${faulty}行数据未能转换，已按原值导出`,
          `${faulty} rows could not be converted and hold their stored values`,
        ),
      );
    }
  });
}

export async function exportJson(list: QueryListController): Promise<void> {
  await list.onQuery({ exportFlag: true });
  const { schema = {}, dataSourceExport } = list.state;
  const text = JSON.stringify(withoutPasswords(dataSourceExport, passwordNames(schema)), null, 2);
  saveAs(new Blob([text], { type: 'json' }), `${list.state.template?.content.title || '导出JSON'}.json`);
}

interface PdfCell {
  text: string;
  /** Figures stay on one line. */
  noWrap?: boolean;
  rowSpan?: number;
  colSpan?: number;
}

/** The page grows with the table, but viewers cut off a page of more than 14,400 points; a row may have three lines. */
const ON_ONE_PAGE = 300;

const WATERMARK = { color: 'rgba(223, 223, 223, 1)', opacity: 0.2, fontSize: 36, angle: -45 };

export function exportPdf(list: QueryListController): Promise<void> {
  return withProgress(trStr('正在导出', 'Exporting'), async (show) => {
    show(0, 1);
    const rows = await rowsToExport(list, show);
    if (!rows.length) return;
    const { width: needed, ...table } = await tableOf(list, rows);
    const { isWatermark, ...watermark } = list.setting<Record<string, unknown>>('exportPdfConfig.watermark') ?? {};
    // A page that is too narrow for its columns would break every word.
    const width = Math.max(Number(list.setting('exportPdfConfig.width') ?? 600), needed);
    const description: TDocumentDefinitions = {
      pageSize: { width, height: rows.length > ON_ONE_PAGE ? width * Math.SQRT2 : 'auto' },
      content: [{ style: 'tableExample', table }],
      styles: { tableHeader: { bold: true, fontSize: 11 }, tableExample: { fontSize: 11, alignment: 'center' } },
      defaultStyle: { font: 'msyh' },
      ...(isWatermark === true && { watermark: { text: settings.watermarkText, ...WATERMARK, ...watermark } }),
    };
    const { createPdf } = await import('@/files/pdf');
    const file = await createPdf(description);
    saveAs(file, list.setting('exportPdfConfig.fileName') ?? `${titleOf(list)}.pdf`);
  });
}

const FIGURES = /^[-\d.,:% ]+$/;

/** In points, at the size of the table's texts. */
const CHARACTER = 6.2;
const PADDING = 9;
const MARGIN = 40;

/** Collects the list as the cells of a table whose columns share its width as they do on the screen. */
async function tableOf(list: QueryListController, rows: readonly ListRow[]) {
  const body: PdfCell[][] = [];
  const columns: { width?: number }[] = [];
  let headerRows = 1;
  const collector: SheetTarget = {
    addRow(values: CellValue[], index) {
      body[index] = values.map((value) => ({ text: String(value), noWrap: FIGURES.test(String(value)) }));
    },
    getRow(number) {
      headerRows = number;
      return { eachCell: (style) => body[number - 1]?.forEach((_, at) => void style({}, at + 1)) };
    },
    mergeCells(top, left, bottom, right) {
      const cell = body[top - 1]?.[left - 1];
      if (!cell) return;
      if (bottom > top) cell.rowSpan = bottom - top + 1;
      if (right > left) cell.colSpan = right - left + 1;
    },
    getColumn(number) {
      columns[number - 1] ??= {};
      return columns[number - 1] as object;
    },
  };
  await exportListDataToSheet(list, collector, { rows });
  const widths = columns.map(({ width = 0 }, at) => {
    const longest = Math.max(0, ...body.map((row) => (row[at]?.noWrap ? row[at].text.length : 0)));
    return Math.max(width, longest) * CHARACTER + PADDING;
  });
  const all = addAmounts(...widths);
  return {
    headerRows,
    dontBreakRows: true,
    body,
    widths: widths.map((width) => `${(width / all) * 100}%`),
    width: all + 2 * MARGIN,
  };
}
