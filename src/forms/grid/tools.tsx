/** Entries of a sheet's toolbar. Each works on the selected cells. */
import {
  BgColorsOutlined,
  ClearOutlined,
  DeleteColumnOutlined,
  DeleteRowOutlined,
  DollarOutlined,
  InsertRowBelowOutlined,
  InsertRowRightOutlined,
  MergeCellsOutlined,
  PlusOutlined,
  PlusSquareOutlined,
  RedoOutlined,
  UndoOutlined,
} from '@ant-design/icons';
import { Button, Tooltip } from 'antd';
import { type CSSProperties, Fragment, type ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { ask, message } from '@/core/notices';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { canAppendColumn } from './clipboard';
import { layoutOf, placesIn, rectangleOf } from './layout';
import { ReaderNames } from './ReaderNames';
import { readersOfRows, sumsUntil } from './references';
import type { SheetEditor } from './SheetEditor';
import {
  cellsIn,
  type Place,
  type Selection,
  type SheetGrid,
  setCellsBackgroundColor,
  setCellsKeyValue,
  setClearValue,
} from './sheet';
import {
  addColumn,
  addOwnRow,
  addRows,
  isOwnRow,
  mergeCells,
  removeColumn,
  removeOwnRows,
  removeRows,
  unmergeCell,
} from './structure';

/** Draws an entry; called with its editor, and the style that all entries share. */
export type SheetTool = (this: SheetEditor, style: CSSProperties) => ReactNode;

/**
 * The pair is spread straight into `trStr`, so Chinese has to come first.
 */
type Words = readonly [chinese: string, english: string];

interface ToolSettings {
  title: Words;
  icon: ReactNode;
  /**
   * What it returns is dropped, even a promise, so a tool that waits for something has to tell the
   * user about the outcome itself.
   */
  use: (editor: SheetEditor, selected: Selection) => unknown;
  /** Said when no cell is selected; without it the entry does nothing then. */
  hint?: Words;
  /** Works without a selection too. */
  isFree?: boolean;
  isDanger?: boolean;
  /** Everybody knows the icon. */
  isPlain?: boolean;
}

/**
 * Passed to `use` when a free tool is pressed without a selection, so that tools needn't check for
 * undefined. It doesn't mean that the top left cell was chosen, so a free tool must not act on it.
 */
const NOWHERE: Selection = { start: { i: 0, j: 0 }, end: { i: 0, j: 0 } };

/**
 * Makes an entry from its settings. `draw` has to be a plain function, because `drawTools` hands
 * it the editor as `this`; the arrow function inside keeps that `this` for the later click.
 */
export const sheetTool = ({ title, icon, use, hint, isFree, isDanger, isPlain }: ToolSettings): SheetTool =>
  function draw(style) {
    const press = () => {
      // What is being typed belongs to the grid that the tool changes.
      flushSync(() => this.commit());
      // Read only after the flush: before it, updates that `commit` asked for might still be
      // pending, and the tool would work on an outdated selection.
      const { selected } = this.state;
      if (selected || isFree) void use(this, selected ?? NOWHERE);
      else if (hint) message.warning(trStr(...hint));
    };
    const text = trStr(...title);
    // There are few tools for filling in, so that their words have room.
    const isNamed = this.props.hideToolbar && !isPlain;
    // The `aria-label` names the button for screen readers even when only the icon is drawn.
    const button = (
      <Button type="link" size="small" danger={isDanger} icon={icon} aria-label={text} style={style} onClick={press}>
        {isNamed && text}
      </Button>
    );
    return isNamed ? button : <Tooltip title={text}>{button}</Tooltip>;
  };

/** Changes the selected cells only. */
export const cellTool = ({
  change,
  ...tool
}: Omit<ToolSettings, 'use'> & { change: (area: Selection & { grid: SheetGrid }) => void }): SheetTool =>
  sheetTool({ ...tool, use: (editor, selected) => editor.change((grid) => change({ grid, ...selected })) });

/**
 * The position serves as key, which holds as long as a list keeps its order from one drawing to
 * the next.
 */
export const drawTools = (editor: SheetEditor, tools: readonly SheetTool[], style: CSSProperties): ReactNode =>
  tools.map((tool, at) => <Fragment key={at}>{tool.call(editor, style)}</Fragment>);

/** Entries that belong together, apart from the next ones. */
export const toolGroup = (...tools: readonly SheetTool[]): SheetTool =>
  function draw(style) {
    // A group is a `SheetTool` itself, so lists can mix groups with single entries; the editor has
    // to be passed on to the inner ones.
    return <span className="sheet-tool-group">{drawTools(this, tools, style)}</span>;
  };

export const UndoTools = toolGroup(
  sheetTool({
    title: ['撤销', 'Undo'],
    icon: <UndoOutlined />,
    isFree: true,
    isPlain: true,
    use: (editor) => editor.undo(),
  }),
  sheetTool({
    title: ['重做', 'Redo'],
    icon: <RedoOutlined />,
    isFree: true,
    isPlain: true,
    use: (editor) => editor.redo(),
  }),
);

export const NumberCellTool = cellTool({
  title: ['数字框', 'Number cells'],
  icon: <DollarOutlined />,
  // The first cell of the area decides for all of them. If it has a type, whichever it is, the
  // whole area gets null; otherwise all become number cells. With number, none, none the first
  // press sets null three times, and the next one makes three number cells.
  change: (area) => setCellsKeyValue({ ...area, key: 'type', value: cellsIn(area)[0]?.type ? null : 'number' }),
  hint: ['请选择要进行数字操作的单元格！', 'Please select the cells that hold numbers!'],
});

export const BackgroundTool = cellTool({
  title: ['背景/取消背景', 'Background / no background'],
  icon: <BgColorsOutlined />,
  change: setCellsBackgroundColor,
});

export const ClearValueTool = cellTool({
  title: ['清除value', 'Clear value'],
  icon: <ClearOutlined />,
  change: ({ grid, start, end }) => setClearValue(grid, start, end),
  hint: ['请选择要进行清除value操作的单元格！', 'Please select the cells whose value to clear!'],
});

// ---------------------------------------------------------------- rows and columns

/** Inserts a row below another; formulas of other sheets follow, unless the row is a customer's own. */
const insertRow = (editor: SheetEditor, after: number): void => {
  // Worked out before the change, on the grid that `after` refers to.
  const sums = sumsUntil(editor.props.grid, after).join(nameSeparator());
  // A customer's own row goes in without a list of moves. Any other row is reported at the index
  // where it lands: inserted below row 4, it is row 5.
  if (editor.props.isEdit) editor.change((grid) => addOwnRow(grid, after));
  else editor.change((grid) => addRows(grid, 1, after), [{ rowIndex: after + 1 }]);
  editor.goTo({ i: after + 1, j: 1 });
  if (sums) message.warning(trStr(`新增的行不计入：${sums}`, `The new row isn't counted in: ${sums}`));
};

const AppendRowTool = sheetTool({
  title: ['插入末行', 'Append row'],
  icon: <PlusOutlined />,
  isFree: true,
  // The last index is the row to insert below: in a grid of 6 rows that is 5, and the new row gets
  // index 6.
  use: (editor) => insertRow(editor, editor.props.grid.length - 1),
});

const InsertRowTool = sheetTool({
  title: ['下方插入行', 'Insert row below'],
  icon: <InsertRowBelowOutlined />,
  // Only the top row of the selection counts: with rows 2 to 4 selected, the new row becomes row
  // 3.
  use: (editor, { start }) => insertRow(editor, start.i),
  hint: ['请选择要插入行的参考位置！', 'Please select where to insert the row!'],
});

/** Formulas can't name the cells behind column Z. */
const addColumnTo = (editor: SheetEditor, after?: Place): void => {
  // Asked for insertions in the middle too, since they also make the sheet one column wider.
  if (canAppendColumn(editor.props.grid)) editor.change((grid) => addColumn(grid, after));
  else message.warning(trStr('最多26列！', 'A sheet has 26 columns at most!'));
};

const AppendColumnTool = sheetTool({
  title: ['插入末列', 'Append column'],
  icon: <PlusSquareOutlined />,
  isFree: true,
  use: (editor) => addColumnTo(editor),
});

const InsertColumnTool = sheetTool({
  title: ['右侧插入列', 'Insert column to the right'],
  icon: <InsertRowRightOutlined />,
  use: (editor, { start }) => addColumnTo(editor, start),
  hint: ['请选择要插入列的参考位置！', 'Please select where to insert the column!'],
});

const DeleteRowsTool = sheetTool({
  title: ['删除行', 'Delete rows'],
  icon: <DeleteRowOutlined />,
  isDanger: true,
  use: (editor, selected) => deleteRows(editor, selected),
  hint: ['请选择要删除的行！', 'Please select the rows to delete!'],
});

/**
 * Goes through the refusals first, then the question about formulas, and touches the grid only
 * after all of them. It relies on `start` not lying below `end`, as the slice of rows would be
 * empty otherwise.
 */
async function deleteRows(editor: SheetEditor, { start: { i: first }, end: { i: last } }: Selection): Promise<void> {
  const { grid, isEdit } = editor.props;
  const rows = grid.slice(first, last + 1);
  // A selection that reaches into row 0 is refused as a whole; its other rows aren't deleted
  // either.
  if (first === 0) {
    message.warning(trStr('首行不能删除！', 'The first row can’t be deleted!'));
    return;
  }
  // A single row that isn't the customer's own is enough to refuse the deletion.
  if (isEdit && !rows.every(isOwnRow)) {
    message.warning(trStr('有映射关系的科目不能删除！', 'Items with a mapping can’t be deleted!'));
    return;
  }
  if (!(await mayGo(editor, first, last))) return;
  // One move for each row, all with the same index: once row 3 is gone, the next one to go is at 3
  // again. Rows 3 to 5 therefore give three moves with index 3.
  const moves = rows.map(() => ({ rowIndex: first, flag: 'remove' }) as const);
  if (isEdit) editor.change((all) => removeOwnRows(all, first, last));
  else editor.change((all) => removeRows(all, first, last), moves);
  // The selected rows are gone, and the same indexes would now mean the rows that moved up.
  editor.clearSelection();
  // Column 1 holds the names, read from the rows kept from before the deletion. `map` has made a
  // new list, so `reverse` doesn't disturb `rows`; the names a, b and c read "c,b,a".
  const names = rows
    .map((row) => row[1]?.value ?? '')
    .reverse()
    .join(',');
  if (isEdit) message.success(trStr(`“${names}”删除成功!`, `“${names}” deleted!`));
}

/** A formula that names a deleted row counts the one above it from then on, maybe for the second time. */
async function mayGo({ props }: SheetEditor, first: number, last: number): Promise<boolean> {
  // Readers in this sheet are listed as cell and formula, such as "C5 = A1+B1". Those in other
  // sheets come from `readersElsewhere`, which a sheet may lack.
  const here = readersOfRows(props.grid, first, last).map(({ key, expr }) => `${key} = ${expr}`);
  const readers = [...here, ...(props.readersElsewhere?.(first, last) ?? [])];
  if (!readers.length) return true;
  // The answer to the question decides. The focus is on the cancel button, so that pressing Enter
  // by habit doesn't delete anything.
  return ask({
    title: trStr('删除行', 'Delete rows'),
    content: (
      <>
        {trStr(
          '以下公式用到要删除的行，删除后将改用上一行：',
          'These formulas use the rows; they will use the row above instead:',
        )}
        <ReaderNames readers={readers} />
      </>
    ),
    okText: trStr('删除', 'Delete'),
    okButtonProps: { danger: true },
    autoFocusButton: 'cancel',
  });
}

const DeleteColumnTool = sheetTool({
  title: ['删除列', 'Delete column'],
  icon: <DeleteColumnOutlined />,
  isDanger: true,
  // Removes a single column, that of the selection's start, even if several are selected.
  use: (editor, { start }) => {
    if (start.j === 0) message.warning(trStr('首列不能删除！', 'The first column can’t be deleted!'));
    else {
      editor.change((grid) => removeColumn(grid, start));
      editor.clearSelection();
    }
  },
  hint: ['请选择要删除的列！', 'Please select the column to delete!'],
});

export const InsertRowColumnTools = toolGroup(AppendRowTool, InsertRowTool, AppendColumnTool, InsertColumnTool);
export const DeleteRowColumnTools = toolGroup(DeleteRowsTool, DeleteColumnTool);

export const MergeCellsTool = sheetTool({
  title: ['合并/取消合并', 'Merge / unmerge'],
  icon: <MergeCellsOutlined />,
  use: (editor, selected) => {
    const { grid } = editor.props;
    const layout = layoutOf(grid);
    // Counts places of the layout, not cells. A selection of exactly one place is taken as a wish
    // to unmerge it, one of several as a wish to merge them.
    const isOne = placesIn(layout, rectangleOf(grid, layout, selected.start, selected.end)).length === 1;
    editor.change((all) => (isOne ? unmergeCell(all, selected.start) : mergeCells(all, selected)));
    // Kept after unmerging, but dropped after a merge, which changes the places that were
    // selected.
    if (!isOne) editor.clearSelection();
  },
  hint: ['请选择要进行合并操作的单元格！', 'Please select the cells to merge!'],
});

/** For sheets that are a field of a form. */
export const FILLING_TOOLS: readonly SheetTool[] = [UndoTools, AppendRowTool, AppendColumnTool];
/** For the sheet of a customer's report, whose columns stay as they are. */
export const ROW_TOOLS: readonly SheetTool[] = [UndoTools, AppendRowTool, InsertRowTool, DeleteRowsTool];
/** For designing a sheet. */
export const DESIGN_TOOLS: readonly SheetTool[] = [
  UndoTools,
  InsertRowColumnTools,
  DeleteRowColumnTools,
  toolGroup(MergeCellsTool, ClearValueTool),
  toolGroup(NumberCellTool, BackgroundTool),
];
