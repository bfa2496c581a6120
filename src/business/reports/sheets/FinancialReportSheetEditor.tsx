import { type ReactNode, useRef } from 'react';
import { ROW_TOOLS, SheetEditor } from '@/forms/grid';
import type { RowMove } from '@/forms/grid/references';
import type { SheetGrid } from '@/forms/grid/sheet';
import { computeSheet } from '../analysis';
import type { SheetPane } from '../panes';
import { isArticulationWarn, warningsIn } from '../warnings';
import { DESIGN_TOOLS } from './designTools';
import { type FormulaChange, followersOf, readersIn, takenBack, withFormulas } from './following';
import './reportSheet.css';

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
  /**
   * In place of `onChange` when formulas of other sheets had to follow a row that moved here: receives all sheets, this
   * one with its new grid among them. Whoever lets templates be designed needs it.
   */
  onPanesChange?: (panes: SheetPane[]) => void;
}

/**
 * One sheet of a financial report, to fill in or to design. The owner holds the grid and hands the new one back; another
 * sheet needs another `key`, or its changes could be undone into this one.
 */
export function FinancialReportSheetEditor(props: ReportSheetProps): ReactNode {
  const { grid, onChange, hideToolbar, isNotTemplate, isEdit, readonlyPage, panes = [], onPanesChange } = props;
  const number = panes.findIndex(({ content }) => content.sheetData === grid) + 1;
  const followed = useRef(new WeakMap<readonly RowMove[], FormulaChange[]>());

  const report = (next: SheetGrid, moves?: readonly RowMove[], isUndone?: boolean) => {
    const changes = moves && number ? changesOf(moves, isUndone) : [];
    if (!changes.length || !onPanesChange) return onChange?.(next);
    const all = withFormulas(panes, changes);
    onPanesChange(
      all.map((pane, at) => (at === number - 1 ? { ...pane, content: { ...pane.content, sheetData: next } } : pane)),
    );
  };
  const changesOf = (moves: readonly RowMove[], isUndone?: boolean) => {
    if (isUndone) return takenBack(followed.current.get(moves) ?? []);
    const changes = followersOf(panes, number, moves);
    followed.current.set(moves, changes);
    return changes;
  };

  return (
    <div className="report-sheet">
      <SheetEditor
        grid={grid}
        onChange={report}
        hideToolbar={hideToolbar}
        tools={hideToolbar ? ROW_TOOLS : DESIGN_TOOLS}
        isEdit={isEdit}
        readonlyPage={readonlyPage}
        isNamed
        compute={(next) => {
          computeSheet(next, panes);
          if (isNotTemplate) tick(next);
        }}
        marksOf={isNotTemplate && hideToolbar ? warningsIn : undefined}
        readersElsewhere={(first, last) => (number && !isEdit ? readersIn(panes, number, first, last) : [])}
      />
    </div>
  );
}

/** Cells that remind of figures to check hold a tick from then on. */
function tick(grid: SheetGrid): void {
  for (const [row, cells] of grid.entries()) {
    for (const [col, { articulationWarn }] of cells.entries()) {
      if (articulationWarn) isArticulationWarn(articulationWarn, grid, { row, col });
    }
  }
}
