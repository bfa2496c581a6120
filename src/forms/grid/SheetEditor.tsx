/**
 * A sheet to work in with mouse and keyboard, as in any spreadsheet: typing replaces a cell, F2 or a double click edits
 * it, "=" begins a formula, blocks of cells go over the clipboard. One text box lies over the active cell and holds the
 * focus throughout, since input methods need a place to begin in. The owner holds the grid and hands the new one back.
 */
import {
  type ClipboardEvent,
  Component,
  type CSSProperties,
  createRef,
  type KeyboardEvent,
  type MouseEvent,
  memo,
  type ReactNode,
} from 'react';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { copiedCells, copiedFormulas, copiedText, movedCells, OWN_TYPE, pasteInto } from './clipboard';
import { type Layout, layoutOf, placesIn, rectangleOf } from './layout';
import { nextToFill, placeAfter, WAYS } from './moving';
import type { RowMove } from './references';
import { type CellMark, CircleAlert, type Marks, SheetTable, wrongCells } from './SheetTable';
import { cellsIn, type Place, type Selection, type SheetCell, type SheetGrid } from './sheet';
import { calculateExprCells, getKey } from './sheetCalc';
import { cellAt } from './structure';
import { DESIGN_TOOLS, drawTools, FILLING_TOOLS, type SheetTool } from './tools';
import { editedText, shownText, typeInto } from './typing';
import './sheet.css';

export interface SheetEditorProps {
  grid: SheetGrid;
  /**
   * Receives the whole new grid, computed, after each change. Formulas of other sheets follow the rows that moved; when
   * the change is undone, the same moves come once more.
   */
  onChange?: (grid: SheetGrid, moves?: readonly RowMove[], isUndone?: boolean) => void;
  /** The sheet is filled in and not designed. */
  hideToolbar?: boolean;
  /** In place of those for designing and filling in. */
  tools?: readonly SheetTool[];
  /** The sheet belongs to a customer: its rows are tied to those of the template, and a pasted block adds none. */
  isEdit?: boolean;
  /** Cells can be looked at and copied. */
  readonlyPage?: boolean;
  /** The first column stays in sight as well. */
  isNamed?: boolean;
  /** Computes the formulas in place. */
  compute?: (grid: SheetGrid) => void;
  /** Cells that somebody should look at, and why. */
  marksOf?: (grid: SheetGrid) => Marks;
  /** Names the formulas of other sheets that use these rows. */
  readersElsewhere?: (first: number, last: number) => string[];
  /** All sheets of the report, for tools that refer to others. */
  panes?: readonly unknown[];
  id?: string;
  onFocus?: () => void;
  onBlur?: () => void;
}

interface State {
  /** The cell that takes what is typed. */
  active?: Place;
  /** The cell that lies across from it in the selection. */
  corner?: Place;
  /** Has both in its corners. */
  selected?: Selection;
  /** What has been typed into the active cell so far. */
  text?: string;
  /** The text takes the place of the old one, so that arrows lead on to the next cell. */
  isReplacing?: boolean;
}

interface Step {
  grid: SheetGrid;
  moves?: readonly RowMove[];
}

const TOOL_STYLE: CSSProperties = {};
const MOST_UNDONE = 100;

export class SheetEditor extends Component<SheetEditorProps, State> {
  override state: State = {};

  private readonly table = createRef<HTMLTableElement>();
  private readonly input = createRef<HTMLTextAreaElement>();
  private readonly outline = createRef<HTMLDivElement>();
  private past: Step[] = [];
  private future: Step[] = [];
  /** The column in which a row of entries began: Enter leads back below it. */
  private begun?: number;

  /** Changes a copy of the grid, computes it and reports it. */
  change(edit: (grid: SheetGrid) => void, moves?: readonly RowMove[]): void {
    const grid = copyOf(this.props.grid);
    edit(grid);
    this.compute(grid);
    this.past = [...this.past.slice(-MOST_UNDONE), { grid: this.props.grid, moves }];
    this.future = [];
    this.props.onChange?.(grid, moves);
  }

  /** For tools that bring a new cell: it may not be there before the grid has come back. */
  goTo(place: Place): void {
    this.setState({ active: place, corner: place, selected: { start: place, end: place } }, () => {
      this.elementAt(place)?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
      this.input.current?.focus({ preventScroll: true });
    });
  }

  /** For tools that take the selected cells away. */
  clearSelection(): void {
    this.setState({ active: undefined, corner: undefined, selected: undefined, text: undefined });
  }

  undo = (): void => {
    const step = this.past.pop();
    if (!step) return;
    this.future.push({ grid: this.props.grid, moves: step.moves });
    this.props.onChange?.(step.grid, step.moves, true);
  };

  redo = (): void => {
    const step = this.future.pop();
    if (!step) return;
    this.past.push({ grid: this.props.grid, moves: step.moves });
    this.props.onChange?.(step.grid, step.moves);
  };

  private compute(grid: SheetGrid): void {
    const { compute = (all) => calculateExprCells({ grid: all }) } = this.props;
    compute(grid);
  }

  override componentDidUpdate(): void {
    this.layBoxes();
  }

  override render(): ReactNode {
    const { grid, hideToolbar, readonlyPage, isNamed, id } = this.props;
    const { tools = hideToolbar ? FILLING_TOOLS : DESIGN_TOOLS } = this.props;
    const { active, selected, text } = this.state;
    return (
      <div className="sheet">
        {!readonlyPage && <Toolbar editor={this} tools={tools} />}
        <CircleAlert grid={grid} />
        <ActiveCell place={active} cell={this.cell} text={text} mark={this.marks.get(this.cell)} />
        <div
          className={readonlyPage ? 'sheet-frame' : 'sheet-frame sheet-open'}
          role="application"
          onScroll={isNamed ? this.layBoxes : undefined}
          onMouseDown={this.handlePress}
          onMouseMove={this.handleDrag}
          onClick={this.handleTap}
          onDoubleClick={(event) => placeOf(event) && this.edit()}
          onKeyDown={this.handleKey}
        >
          <SheetTable ref={this.table} grid={grid} marks={this.marks} isNamed={isNamed} />
          {selected && <div ref={this.outline} className="sheet-selection" />}
          <textarea
            ref={this.input}
            id={id}
            className={text === undefined ? 'sheet-input' : 'sheet-input sheet-input-open'}
            aria-label={active ? `${getKey(active.i, active.j)} ${shownText(this.cell)}` : trStr('表格', 'Sheet')}
            // A keyboard on the screen would only cover what can't be typed into.
            inputMode={this.isLocked ? 'none' : undefined}
            enterKeyHint="next"
            rows={1}
            value={text ?? ''}
            onChange={({ target }) => this.handleTyping(target.value)}
            onCopy={this.handleCopy}
            onCut={this.handleCopy}
            onPaste={this.handlePaste}
            onFocus={this.handleFocus}
            onBlur={this.handleBlur}
          />
        </div>
      </div>
    );
  }

  // ---------------------------------------------------------------- cells and the boxes over them

  /** The active cell. */
  private get cell(): SheetCell {
    const { active } = this.state;
    return (active && cellAt(this.props.grid, active)) ?? NO_CELL;
  }

  private get isLocked(): boolean {
    return Boolean(this.props.readonlyPage || this.cell.readOnly);
  }

  private get layout(): Layout {
    return this.layoutFor(this.props.grid);
  }

  private get marks(): Marks {
    return this.marksFor(this.props.grid);
  }

  private readonly layoutFor = forNewest(layoutOf);
  private readonly marksFor = forNewest(
    (grid: SheetGrid): Marks => new Map([...wrongCells(grid), ...(this.props.marksOf?.(grid) ?? [])]),
  );

  private elementAt({ i, j }: Place): HTMLElement | undefined {
    return this.table.current?.rows[i]?.cells[j];
  }

  private readonly layBoxes = (): void => {
    const { active, selected } = this.state;
    this.lay(this.input.current, active, active);
    this.lay(this.outline.current, selected?.start, selected?.end);
  };

  /** Lays a box over the cells from one to another. */
  private lay(box: HTMLElement | null, from?: Place, to?: Place): void {
    const [first, last] = [from && this.elementAt(from), to && this.elementAt(to)];
    if (!box || !first || !last) return;
    const { offsetLeft: left, offsetTop: top } = first;
    const width = last.offsetLeft + last.offsetWidth - left;
    const height = last.offsetTop + last.offsetHeight - top;
    Object.assign(box.style, { left: `${left}px`, top: `${top}px`, minWidth: `${width}px`, minHeight: `${height}px` });
    // Over the column that stays in sight, under it for all others.
    box.classList.toggle('sheet-over', Boolean(this.props.isNamed && from?.j === 1));
  }

  // ---------------------------------------------------------------- selecting

  private select(active: Place, corner = active, isSeen = false): void {
    const { grid } = this.props;
    const cells = placesIn(this.layout, rectangleOf(grid, this.layout, active, corner));
    const [start = active, end = active] = [cells[0], cells.at(-1)];
    this.begun = undefined;
    this.setState({ active, corner, selected: { start, end }, text: undefined });
    if (!isSeen) this.elementAt(corner)?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }

  private selectAll(): void {
    const { grid } = this.props;
    const [last = []] = grid.slice(-1);
    if (grid.length > 1) this.select(FIRST, { i: grid.length - 1, j: last.length - 1 }, true);
  }

  /** A row by its number, a column by its letter, everything by the corner between them. */
  private selectByHead({ i, j }: Place): void {
    const { grid } = this.props;
    if (!i && !j) this.selectAll();
    else if (j === 0) this.select({ i, j: 1 }, { i, j: (grid[i]?.length ?? 1) - 1 }, true);
    else if (grid.length > 1) {
      const [first, last] = [this.layout[1]?.[j], this.layout.at(-1)?.[j]];
      if (first && last) this.select(first, last, true);
    } else this.select({ i, j });
  }

  /** False behind the last cell to fill in: the focus then leaves the sheet. */
  private tab(direction: 1 | -1): boolean {
    const { active = FIRST } = this.state;
    const next = nextToFill(this.props.grid, active, direction);
    if (!next || this.props.readonlyPage) return false;
    const begun = this.begun ?? active.j;
    this.select(next);
    if (next.i === active.i) this.begun = begun;
    return true;
  }

  /** To the next row; behind a row that was filled with Tab, below its first entry. */
  private enter(down: number): void {
    const { active = FIRST } = this.state;
    const from = this.begun && this.begun < active.j ? { i: active.i, j: this.begun } : active;
    this.select(placeAfter(this.props.grid, this.layout, from, { down }));
  }

  // ---------------------------------------------------------------- typing

  private readonly edit = (): void => {
    if (this.isLocked || this.cell === NO_CELL) return;
    this.setState({ text: editedText(this.cell), isReplacing: false }, () => {
      const { current: input } = this.input;
      const { type, expr } = this.cell;
      const end = input?.value.length ?? 0;
      input?.focus({ preventScroll: true });
      // A figure is more often replaced than mended.
      input?.setSelectionRange(type === 'number' && !expr ? 0 : end, end);
    });
  };

  private handleTyping(text: string): void {
    if (this.isLocked) return;
    this.setState(({ text: before, isReplacing }) => ({ text, isReplacing: before === undefined || isReplacing }));
  }

  /** Puts what was typed into the active cell. */
  commit(): void {
    const { active, text } = this.state;
    if (!active || text === undefined) return;
    this.setState({ text: undefined });
    if (text === editedText(this.cell)) return;
    this.change((grid) => {
      const cell = cellAt(grid, active);
      if (cell) typeInto(cell, text);
    });
  }

  private clear(): void {
    const { selected } = this.state;
    if (!selected || this.props.readonlyPage) return;
    this.change((grid) => {
      for (const cell of cellsIn({ grid, ...selected })) if (!cell.readOnly) typeInto(cell, '');
    });
  }

  /** Puts a text where the caret stands. */
  private insert(text: string): void {
    const { current: input } = this.input;
    if (!input) return;
    input.setRangeText(text, input.selectionStart, input.selectionEnd, 'end');
    this.handleTyping(input.value);
  }

  /** While a formula waits for its next value, a press names a cell. */
  private get isPointing(): boolean {
    const { text = '' } = this.state;
    const before = text.slice(0, this.input.current?.selectionStart ?? text.length);
    return text.trimStart().startsWith('=') && /[-=+*/^(,:]\s*$/.test(before);
  }

  // ---------------------------------------------------------------- mouse and touch

  private readonly handlePress = (event: MouseEvent): void => {
    const place = placeOf(event);
    if (!place || event.button !== 0) return;
    // The text box keeps the focus.
    event.preventDefault();
    if (place.i && place.j && this.isPointing) {
      this.insert(getKey(place.i, place.j));
      return;
    }
    this.commit();
    if (!place.i || !place.j) this.selectByHead(place);
    else if (event.shiftKey) this.select(this.state.active ?? place, place);
    else this.select(place);
    this.input.current?.focus({ preventScroll: true });
  };

  private readonly handleDrag = (event: MouseEvent): void => {
    const place = placeOf(event);
    const { active, corner, text } = this.state;
    if (event.buttons !== 1 || !place?.i || !place.j || !active || text !== undefined) return;
    if (place.i !== corner?.i || place.j !== corner.j) this.select(active, place);
  };

  /** A finger has no double click, and no keys to begin with. */
  private readonly handleTap = (event: MouseEvent): void => {
    const { nativeEvent } = event;
    const place = placeOf(event);
    const isFinger = nativeEvent instanceof PointerEvent && nativeEvent.pointerType === 'touch';
    if (place?.i && place.j && isFinger && this.state.text === undefined) this.edit();
  };

  // ---------------------------------------------------------------- keyboard and clipboard

  private readonly handleKey = (event: KeyboardEvent): void => {
    const { key, shiftKey, altKey } = event;
    // Keys that an input method uses to choose characters.
    if (event.nativeEvent.isComposing) return;
    const isTyping = this.state.text !== undefined;
    const name = event.ctrlKey || event.metaKey ? `Ctrl+${key.length === 1 ? key.toLowerCase() : key}` : key;
    const run = isTyping ? this.runTypingKey : this.runKey;
    if (run.call(this, altKey ? `Alt+${name}` : name, shiftKey)) event.preventDefault();
  };

  /** Whether the key meant something to the sheet. */
  private runTypingKey(key: string, isShifted: boolean): boolean {
    const { text = '', isReplacing } = this.state;
    const way = isReplacing && !text.startsWith('=') && key.startsWith('Arrow') && WAYS.get(key);
    if (key === 'Escape') this.setState({ text: undefined });
    else if (key === 'F2') this.setState({ isReplacing: !isReplacing });
    else if (key === 'Alt+Enter') this.insert('\n');
    else if (key === 'Enter' || key === 'Tab' || way) {
      this.commit();
      return this.runKey(key, isShifted && !way);
    } else return false;
    return true;
  }

  private runKey(key: string, isShifted: boolean): boolean {
    const { active = FIRST, corner = active } = this.state;
    const way = WAYS.get(key);
    if (way) {
      const to = placeAfter(this.props.grid, this.layout, isShifted ? corner : active, way);
      this.select(isShifted ? active : to, to);
    } else if (key === 'Tab') return this.tab(isShifted ? -1 : 1);
    else if (key === 'Enter') this.enter(isShifted ? -1 : 1);
    else if (key === 'F2') this.edit();
    else if (key === 'Delete' || key === 'Backspace') this.clear();
    else if (key === 'Ctrl+a') this.selectAll();
    else if (key === 'Ctrl+z' && !isShifted) this.undo();
    else if (key === 'Ctrl+y' || key === 'Ctrl+z') this.redo();
    else return false;
    return true;
  }

  private readonly handleCopy = (event: ClipboardEvent): void => {
    const { selected, text } = this.state;
    if (!selected || text !== undefined) return;
    event.preventDefault();
    const { type, clipboardData } = event;
    const isCut = type === 'cut' && !this.props.readonlyPage;
    clipboardData.setData('text/plain', copiedText(this.props.grid, selected));
    clipboardData.setData(OWN_TYPE, copiedFormulas(this.props.grid, selected, isCut));
    if (isCut) this.clear();
  };

  private readonly handlePaste = (event: ClipboardEvent): void => {
    const { selected, text } = this.state;
    if (!selected || text !== undefined) return;
    event.preventDefault();
    const { clipboardData } = event;
    const own = clipboardData.getData(OWN_TYPE);
    const pasted = clipboardData.getData('text/plain');
    if (!pasted || this.props.readonlyPage) return;
    const rows = own ? movedCells(own, selected.start) : copiedCells(pasted);
    let left = { locked: 0, beyond: 0 };
    this.change((grid) => {
      left = pasteInto({ grid, selected, rows, mayGrow: !this.props.isEdit });
    });
    tellWhatIsLeft(left);
  };

  private readonly handleFocus = (): void => {
    const first = this.props.grid.length > 1 ? FIRST : { i: 0, j: 1 };
    this.setState(({ active }) =>
      active ? null : { active: first, corner: first, selected: { start: first, end: first } },
    );
    this.props.onFocus?.();
  };

  private readonly handleBlur = (): void => {
    this.commit();
    this.props.onBlur?.();
  };
}

const FIRST: Place = { i: 1, j: 1 };
const NO_CELL: SheetCell = {};

/** What is worked out from the whole grid is needed at every key, and new only after a change. */
function forNewest<Result>(work: (grid: SheetGrid) => Result): (grid: SheetGrid) => Result {
  let newest: { grid: SheetGrid; result: Result } | undefined;
  return (grid) => {
    if (newest?.grid !== grid) newest = { grid, result: work(grid) };
    return newest.result;
  };
}

const copyOf = (grid: SheetGrid): SheetGrid => grid.map((row) => row.map((cell) => ({ ...cell })));

function placeOf({ target }: MouseEvent): Place | undefined {
  const cell = target instanceof Element ? target.closest<HTMLTableCellElement>('td, th') : null;
  const row = cell?.closest('tr');
  return cell && row ? { i: row.rowIndex, j: cell.cellIndex } : undefined;
}

function tellWhatIsLeft({ locked, beyond }: ReturnType<typeof pasteInto>): void {
  if (locked) {
    const [chinese, english] = [`${locked}个只读单元格未粘贴`, `${locked} read-only cells were left as they are`];
    message.warning(trStr(chinese, english));
  }
  if (beyond) {
    const [chinese, english] = [
      `${beyond}个值超出表格，未粘贴`,
      `${beyond} values lie beyond the sheet and were left out`,
    ];
    message.warning(trStr(chinese, english));
  }
}

/** Drawn once: the tools read the selection when they are pressed. */
const Toolbar = memo(function Toolbar({ editor, tools }: { editor: SheetEditor; tools: readonly SheetTool[] }) {
  return (
    // A press takes neither the focus from the sheet nor the text that is being typed.
    <div className="sheet-tools" role="toolbar" onMouseDown={(event) => event.preventDefault()}>
      {drawTools(editor, tools, TOOL_STYLE)}
    </div>
  );
});

interface ActiveCellProps {
  place?: Place;
  cell: SheetCell;
  text?: string;
  mark?: CellMark;
}

/** What the active cell holds, and what is wrong with it: a finger can't hover over it. */
const ActiveCell = ({ place, cell, text, mark }: ActiveCellProps): ReactNode => (
  <div className="sheet-active">
    <b>{place && getKey(place.i, place.j)}</b>
    <span>{text ?? editedText(cell)}</span>
    {mark && <em>{mark.reason}</em>}
  </div>
);
