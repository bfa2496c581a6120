/**
 * A sheet to fill in with mouse and keyboard, as in any spreadsheet: typing replaces a cell, F2, Enter or a double click
 * edits it, "=" begins a formula, blocks of cells go over the clipboard. One text box lies over the active cell and
 * holds the focus throughout, since input methods need a place to begin in.
 */
import { PlusOutlined } from '@ant-design/icons';
import { Button } from 'antd';
import {
  type ClipboardEvent,
  Component,
  type CSSProperties,
  createRef,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
} from 'react';
import { trStr } from '@/core/utilsI18n';
import { CircleAlert, SheetTable } from './SheetTable';
import { cellsIn, type Place, type Selection, type SheetCell, type SheetGrid } from './sheet';
import { getKey } from './sheetCalc';
import { BackgroundTool, NumberCellTool, type SheetTool } from './tools';
import {
  appendColumn,
  appendRow,
  canAppendColumn,
  copiedText,
  editedText,
  pasteInto,
  shownText,
  typeInto,
} from './typing';
import './sheet.css';

export interface SheetEditorProps {
  grid: SheetGrid;
  /** Receives the whole new grid after each change. */
  onChange?: (grid: SheetGrid) => void;
  hideToolbar?: boolean;
  tools?: readonly SheetTool[];
  /** All sheets of the report, for tools that refer to others. */
  panes?: readonly unknown[];
  id?: string;
  onFocus?: () => void;
  onBlur?: () => void;
}

interface State {
  /** The cell that takes what is typed. */
  active?: Place;
  /** Has the active cell in one of its corners. */
  selected?: Selection;
  /** What has been typed into the active cell so far. */
  text?: string;
}

const TOOLS: readonly SheetTool[] = [NumberCellTool, BackgroundTool];
const TOOL_STYLE: CSSProperties = { marginRight: 4 };
const MOST_UNDONE = 100;

export class SheetEditor extends Component<SheetEditorProps, State> {
  override state: State = {};

  private readonly table = createRef<HTMLTableElement>();
  private readonly input = createRef<HTMLTextAreaElement>();
  private readonly outline = createRef<HTMLDivElement>();
  private past: SheetGrid[] = [];
  private future: SheetGrid[] = [];

  /** Changes a copy of the grid and reports it. */
  change(edit: (grid: SheetGrid) => void): void {
    const grid = copyOf(this.props.grid);
    edit(grid);
    this.past = [...this.past.slice(-MOST_UNDONE), this.props.grid];
    this.future = [];
    this.props.onChange?.(grid);
  }

  override componentDidUpdate(): void {
    const { active, selected } = this.state;
    this.lay(this.input.current, active, active);
    this.lay(this.outline.current, selected?.start, selected?.end);
  }

  override render(): ReactNode {
    const { grid, hideToolbar, tools = TOOLS, id } = this.props;
    const { active, selected, text } = this.state;
    return (
      <div className="sheet">
        {!hideToolbar && <div>{tools.map((tool) => tool.call(this, TOOL_STYLE))}</div>}
        <CircleAlert grid={grid} />
        <div
          className="sheet-frame"
          role="application"
          onMouseDown={this.handlePress}
          onMouseMove={this.handleDrag}
          onClick={this.handleTap}
          onDoubleClick={(event) => placeOf(event) && this.edit()}
          onKeyDown={this.handleKey}
        >
          <SheetTable ref={this.table} grid={grid} />
          {selected && <div ref={this.outline} className="sheet-selection" />}
          <textarea
            ref={this.input}
            id={id}
            className={text === undefined ? 'sheet-input' : 'sheet-input sheet-input-open'}
            aria-label={active ? `${getKey(active.i, active.j)} ${shownText(this.cell)}` : trStr('表格', 'Sheet')}
            inputMode={this.cell.type === 'number' ? 'decimal' : undefined}
            rows={1}
            value={text ?? ''}
            onChange={({ target }) => this.cell.readOnly || this.setState({ text: target.value })}
            onCopy={this.handleCopy}
            onCut={this.handleCopy}
            onPaste={this.handlePaste}
            onFocus={this.handleFocus}
            onBlur={this.handleBlur}
          />
        </div>
        <div>
          <Button type="link" size="small" icon={<PlusOutlined />} onClick={() => this.change(appendRow)}>
            {trStr('插入末行', 'Append row')}
          </Button>
          <Button
            type="link"
            size="small"
            icon={<PlusOutlined />}
            disabled={!canAppendColumn(grid)}
            onClick={() => this.change(appendColumn)}
          >
            {trStr('插入末列', 'Append column')}
          </Button>
        </div>
      </div>
    );
  }

  /** The active cell. */
  private get cell(): SheetCell {
    const { active } = this.state;
    return (active && this.props.grid[active.i]?.[active.j]) ?? NO_CELL;
  }

  private elementAt({ i, j }: Place): HTMLElement | undefined {
    return this.table.current?.rows[i]?.cells[j];
  }

  /** Lays a box over the cells from one to another. */
  private lay(box: HTMLElement | null, from?: Place, to?: Place): void {
    const [first, last] = [from && this.elementAt(from), to && this.elementAt(to)];
    if (!box || !first || !last) return;
    const { offsetLeft: left, offsetTop: top } = first;
    const width = last.offsetLeft + last.offsetWidth - left;
    const height = last.offsetTop + last.offsetHeight - top;
    Object.assign(box.style, { left: `${left}px`, top: `${top}px`, minWidth: `${width}px`, minHeight: `${height}px` });
  }

  private select(active: Place, corner = active): void {
    const start = { i: Math.min(active.i, corner.i), j: Math.min(active.j, corner.j) };
    const end = { i: Math.max(active.i, corner.i), j: Math.max(active.j, corner.j) };
    this.setState({ active, selected: { start, end }, text: undefined });
    this.elementAt(corner)?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }

  /** The corner of the selection that lies across from the active cell. */
  private get corner(): Place {
    const { active = FIRST, selected = { start: active, end: active } } = this.state;
    const { start, end } = selected;
    return { i: active.i === start.i ? end.i : start.i, j: active.j === start.j ? end.j : start.j };
  }

  /** Goes to a cell nearby, or draws the selection there. False at the edge. */
  private move(down: number, across: number, extend = false): boolean {
    const { active = FIRST } = this.state;
    const from = extend ? this.corner : active;
    const to = { i: from.i + down, j: from.j + across };
    if (to.i < 1 || to.j < 1 || !this.props.grid[to.i]?.[to.j]) return false;
    this.select(extend ? active : to, to);
    return true;
  }

  private readonly edit = (): void => {
    if (this.cell.readOnly || this.cell === NO_CELL) return;
    this.setState({ text: editedText(this.cell) }, () => {
      const { current: input } = this.input;
      input?.focus();
      input?.setSelectionRange(input.value.length, input.value.length);
    });
  };

  /** Puts what was typed into the active cell. */
  private commit(): void {
    const { active, text } = this.state;
    if (!active || text === undefined) return;
    this.setState({ text: undefined });
    if (text === editedText(this.cell)) return;
    this.change((grid) => {
      const cell = grid[active.i]?.[active.j];
      if (cell) typeInto(cell, text);
    });
  }

  private clear(): void {
    const { selected } = this.state;
    if (!selected) return;
    this.change((grid) => {
      for (const cell of cellsIn({ grid, ...selected })) if (!cell.readOnly) typeInto(cell, '');
    });
  }

  /** Takes the newest grid of one list back and puts the present one on the other. */
  private restore(from: SheetGrid[], to: SheetGrid[]): void {
    const grid = from.pop();
    if (!grid) return;
    to.push(this.props.grid);
    this.props.onChange?.(copyOf(grid));
  }

  // ---------------------------------------------------------------- mouse and touch

  private readonly handlePress = (event: MouseEvent): void => {
    const place = placeOf(event);
    if (!place || event.button !== 0) return;
    // The text box keeps the focus.
    event.preventDefault();
    this.commit();
    this.select(event.shiftKey ? (this.state.active ?? place) : place, place);
    this.input.current?.focus({ preventScroll: true });
  };

  private readonly handleDrag = (event: MouseEvent): void => {
    const place = placeOf(event);
    const { active, text } = this.state;
    if (event.buttons !== 1 || !place || !active || text !== undefined) return;
    if (place.i !== this.corner.i || place.j !== this.corner.j) this.select(active, place);
  };

  /** A finger has no double click, and no keys to begin with. */
  private readonly handleTap = (event: MouseEvent): void => {
    const { nativeEvent } = event;
    if (placeOf(event) && nativeEvent instanceof PointerEvent && nativeEvent.pointerType === 'touch') this.edit();
  };

  // ---------------------------------------------------------------- keyboard and clipboard

  private readonly handleKey = (event: KeyboardEvent): void => {
    const { key, shiftKey } = event;
    // Keys that an input method uses to choose characters.
    if (event.nativeEvent.isComposing) return;
    const isTyping = this.state.text !== undefined;
    if (this.runKey(event.ctrlKey || event.metaKey ? `Ctrl+${key.toLowerCase()}` : key, shiftKey, isTyping)) {
      event.preventDefault();
    }
  };

  /** Whether the key meant something to the sheet. */
  private runKey(key: string, isShifted: boolean, isTyping: boolean): boolean {
    if (key === 'Tab') {
      this.commit();
      return this.move(0, isShifted ? -1 : 1);
    }
    if (isTyping) {
      if (key === 'Escape') this.setState({ text: undefined });
      else if (key === 'Enter' && !isShifted) {
        this.commit();
        this.move(1, 0);
      } else return false;
      return true;
    }
    const step = STEPS.get(key);
    if (step) this.move(...step, isShifted);
    else if (key === 'Enter' || key === 'F2') this.edit();
    else if (key === 'Delete' || key === 'Backspace') this.clear();
    else if (key === 'Ctrl+z' && !isShifted) this.restore(this.past, this.future);
    else if (key === 'Ctrl+y' || key === 'Ctrl+z') this.restore(this.future, this.past);
    else return false;
    return true;
  }

  private readonly handleCopy = (event: ClipboardEvent): void => {
    const { selected, text } = this.state;
    if (!selected || text !== undefined) return;
    event.preventDefault();
    event.clipboardData.setData('text/plain', copiedText(this.props.grid, selected));
    if (event.type === 'cut') this.clear();
  };

  private readonly handlePaste = (event: ClipboardEvent): void => {
    const { selected, text } = this.state;
    if (!selected || text !== undefined) return;
    event.preventDefault();
    const pasted = event.clipboardData.getData('text/plain');
    if (pasted) this.change((grid) => pasteInto(grid, selected.start, pasted));
  };

  private readonly handleFocus = (): void => {
    const first = this.props.grid.length > 1 ? FIRST : { i: 0, j: 1 };
    this.setState(({ active }) => (active ? null : { active: first, selected: { start: first, end: first } }));
    this.props.onFocus?.();
  };

  private readonly handleBlur = (): void => {
    this.commit();
    this.props.onBlur?.();
  };
}

const FIRST: Place = { i: 1, j: 1 };
const NO_CELL: SheetCell = {};

const STEPS = new Map<string, [down: number, across: number]>([
  ['ArrowUp', [-1, 0]],
  ['ArrowDown', [1, 0]],
  ['ArrowLeft', [0, -1]],
  ['ArrowRight', [0, 1]],
]);

const copyOf = (grid: SheetGrid): SheetGrid => grid.map((row) => row.map((cell) => ({ ...cell })));

function placeOf({ target }: MouseEvent): Place | undefined {
  const cell = target instanceof Element ? target.closest<HTMLTableCellElement>('td, th') : null;
  const row = cell?.closest('tr');
  return cell && row ? { i: row.rowIndex, j: cell.cellIndex } : undefined;
}
