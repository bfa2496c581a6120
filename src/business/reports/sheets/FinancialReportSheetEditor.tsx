import type { ReactNode } from 'react';
import { SheetEditor } from '@/forms/grid';
import type { SheetGrid } from '@/forms/grid/sheet';
import type { SheetPane } from '../panes';

export interface ReportSheetProps {
  grid: SheetGrid;
  /** Receives the whole new grid, computed, after each change. */
  onChange?: (grid: SheetGrid) => void;
  /** Figures are filled in; without it the sheet itself is designed. */
  hideToolbar?: boolean;
  /** The sheet belongs to a customer: suspicious figures are marked. */
  isNotTemplate?: boolean;
  /** Rows that the customer's figures are mapped to can't be deleted. */
  isEdit?: boolean;
  /** Nothing can be changed, only looked at and copied. */
  readonlyPage?: boolean;
  /** All sheets of the report, this one among them. */
  panes?: readonly SheetPane[];
  /** Receives the other sheets when their formulas had to follow a row that moved here. */
  onPanesChange?: (panes: SheetPane[]) => void;
}

/** One sheet of a financial report, to fill in or to design. The owner holds the grid and hands the new one back. */
export const FinancialReportSheetEditor = ({ grid, onChange, hideToolbar }: ReportSheetProps): ReactNode => (
  <SheetEditor grid={grid} onChange={onChange} hideToolbar={hideToolbar} />
);
