/** The sheets of a financial report. The same records make up the templates of reports and the customers' reports. */
import type { SheetCell, SheetGrid } from '@/forms/grid/sheet';

/** One sheet. Formulas of others name it by its place in the report, counted from 1. */
export interface SheetPane {
  key: string;
  title?: string;
  /** Whether the sheet can be removed. */
  closable?: boolean;
  content: PaneContent;
}

export interface PaneContent {
  formData?: PaneHeader;
  sheetData?: SheetGrid;
}

/** The header above a sheet; templates may ask for more. */
interface PaneHeader {
  name?: string;
  /** "1": an analysis, whose formulas read the other sheets and the report before. "0": a statement. */
  analysis?: string;
  /** "1": the exported sheet says its unit. */
  needUnit?: string;
  [other: string]: unknown;
}

export const isAnalysis = ({ content }: SheetPane): boolean => content.formData?.analysis === '1';

/** A sheet with an empty column A, and the width of its number column. */
export const newPane = (numbersWidth = 10, columnWidth?: number): SheetPane => ({
  key: String(Date.now()),
  title: NEW,
  closable: true,
  content: {
    formData: { name: NEW, analysis: '0' },
    sheetData: [
      [
        { value: null, readOnly: true, columnWidth: numbersWidth, textAlign: 'center' },
        { value: 'A', readOnly: true, textAlign: 'center', ...(columnWidth && { columnWidth }) },
      ],
    ],
  },
});

const NEW = '新模板';

/**
 * The rows of a customer's sheet where the template has them: rows that were added are left out, deleted ones are empty.
 * Whoever reads figures by their place reads them here.
 */
export function inTemplateRows(grid: SheetGrid): SheetGrid {
  if (!grid.some(([number]) => number?.templateRow)) return grid;
  const [header = []] = grid;
  const rows = new Map(grid.map((row) => [row[0]?.templateRow, row]));
  const last = Math.max(...grid.map(([number]) => number?.templateRow ?? 0));
  const emptyRow = (): SheetCell[] => header.map(() => ({}));
  return [header, ...Array.from({ length: last }, (_, at) => rows.get(at + 1) ?? emptyRow())];
}
