/** What a sheet of a report can be designed with, besides the tools that all sheets have. */
import {
  AlignCenterOutlined,
  AlignLeftOutlined,
  AlignRightOutlined,
  AuditOutlined,
  BellOutlined,
  BoldOutlined,
  CalendarOutlined,
  EditOutlined,
  MenuFoldOutlined,
  MenuUnfoldOutlined,
  PercentageOutlined,
  SettingOutlined,
} from '@ant-design/icons';
import { ColorPicker } from 'antd';
import type { ReactNode } from 'react';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import {
  BackgroundTool,
  ClearValueTool,
  cellAt,
  cellTool,
  DeleteRowColumnTools,
  InsertRowColumnTools,
  MergeCellsTool,
  NumberCellTool,
  type SheetTool,
  setCellsFontWeight,
  setCellsKeyValue,
  setCellsPaddingLeft,
  setCellsReadOnly,
  setCellsTextAlign,
  sheetTool,
  toolGroup,
  UndoTools,
} from '@/forms/grid';
import { editArticulation, editProperties, editWarnings } from './dialogs';

/**
 * Acts on the cell where the selection starts, however large the selection is. Marking replaces
 * the cell's value with the caption, and a second click clears flag and caption together, so the
 * value held before marking doesn't come back that way.
 */
export const PeriodMarkerTool = cellTool({
  title: ['期次', 'Period'],
  icon: <CalendarOutlined />,
  change: ({ grid, start }) => {
    const cell = cellAt(grid, start);
    if (cell) Object.assign(cell, cell.year ? { year: undefined, value: null } : { year: true, value: '期次' });
  },
  hint: ['请选择要设置期次操作的单元格！', 'Please select the cell for the period!'],
});

/**
 * The const assertion keeps this a pair of exactly two texts, Chinese first, instead of an array
 * of any length.
 */
const CELLS = ['请选择要设置的单元格！', 'Please select the cells to set!'] as const;

export const PercentTool = cellTool({
  title: ['百分比', 'Percentages'],
  icon: <PercentageOutlined />,
  // Each cell is toggled from its own flag, so a mixed selection ends up mixed the other way
  // round.
  change: ({ grid, start, end }) => {
    // The end of slice is exclusive, hence the + 1: a selection from row 2 to row 4 needs slice(2,
    // 5).
    for (const row of grid.slice(start.i, end.i + 1)) {
      const cell = row[start.j];
      if (cell) cell.percent = cell.percent ? undefined : true;
    }
  },
  hint: CELLS,
});

/**
 * The click itself changes nothing in the grid. It opens a dialog, which calls the editor's change
 * once it is saved; that is why the tool needs the editor and not just the grid.
 */
export const WarningSettingsTool = sheetTool({
  title: ['指标预警', 'Warnings'],
  icon: <BellOutlined />,
  use: editWarnings,
  hint: CELLS,
});

export const ArticulationSettingsTool = sheetTool({
  title: ['勾稽提醒', 'Figures that must fit'],
  icon: <AuditOutlined />,
  use: editArticulation,
  hint: CELLS,
});

/**
 * The hint is built from the title, so 左缩进 gives 请选择要设置左缩进操作的单元格！ and a new title needs no hint of
 * its own.
 */
const indentTool = (title: readonly [string, string], side: 'left' | 'right', icon: ReactNode) =>
  cellTool({
    title,
    icon,
    change: ({ grid, start, end }) => setCellsPaddingLeft(grid, start, end, side),
    hint: [`请选择要设置${title[0]}操作的单元格！`, `Please select the cells to set: ${title[1]}!`],
  });

export const IndentTools = toolGroup(
  indentTool(['左缩进', 'Indent left'], 'left', <MenuFoldOutlined />),
  indentTool(['右缩进', 'Indent right'], 'right', <MenuUnfoldOutlined />),
);

/**
 * The number of decimals is stored in the cells as text, '2' or '3', and converted only to draw
 * the icon: '2' becomes .00. Unlike the percent tool this sets and doesn't toggle, so a second
 * click changes nothing.
 */
const precisionTool = (numFixed: '2' | '3') =>
  cellTool({
    title: [numFixed, numFixed],
    icon: <b>.{'0'.repeat(Number(numFixed))}</b>,
    change: (area) => setCellsKeyValue({ ...area, key: 'numFixed', value: numFixed }),
    hint: ['请选择要进行精确度操作的单元格！', 'Please select the cells whose precision to set!'],
  });

export const PrecisionTools = toolGroup(precisionTool('2'), precisionTool('3'));

export const EditableTool = sheetTool({
  title: ['编辑', 'Edit'],
  icon: <EditOutlined />,
  // Column 0 holds the row numbers. A selection that starts there is refused with a message before
  // the editor is asked for any change.
  use: (editor, { start, end }) => {
    if (start.j === 0) message.warning(trStr('序号列不可编辑！', 'The numbers of the rows can’t be edited!'));
    else editor.change((grid) => setCellsReadOnly(grid, start, end));
  },
  hint: ['请选择要设置编辑操作的单元格！', 'Please select the cells to set: Edit!'],
});

const alignTool = (title: readonly [string, string], side: 'left' | 'center' | 'right', icon: ReactNode) =>
  cellTool({
    title,
    icon,
    change: ({ grid, start, end }) => setCellsTextAlign(grid, start, end, side),
    hint: ['请选择要进行对齐操作的单元格！', 'Please select the cells to align!'],
  });

export const AlignTools = toolGroup(
  alignTool(['左对齐', 'Align left'], 'left', <AlignLeftOutlined />),
  alignTool(['居中对齐', 'Align centre'], 'center', <AlignCenterOutlined />),
  alignTool(['右对齐', 'Align right'], 'right', <AlignRightOutlined />),
);

const CellPropertiesTool = sheetTool({
  title: ['单元格属性', 'Properties of the cell'],
  icon: <SettingOutlined />,
  use: editProperties,
  hint: CELLS,
});

/**
 * The setter is passed on as it is, so it has to accept the one object with grid, start and end
 * that a cell tool hands over.
 */
export const BoldTool = cellTool({
  title: ['加粗/取消加粗', 'Bold / not bold'],
  icon: <BoldOutlined />,
  change: setCellsFontWeight,
});

/** Reports every picked colour. */
export const SheetColorPicker = ({ getColor }: { getColor: (color: string) => void }): ReactNode => (
  <ColorPicker
    size="small"
    defaultValue="#ffffff"
    styles={{ popup: { root: { width: 400 } } }}
    onChangeComplete={(color) => getColor(color.toHexString())}
  />
);

/** The colour of the selected cells; white is none. */
const ColorTool: SheetTool = function draw() {
  // An arrow function, so that `this` is still the editor when the picker calls back later. The
  // tool around it must stay a plain function to receive that `this`.
  const paint = (color: string) => {
    // Read when a colour is picked, not when the tool is drawn, so the colour goes to the current
    // selection. With nothing selected the pick is dropped.
    const { selected } = this.state;
    const value = color === '#ffffff' ? undefined : color;
    if (selected) this.change((grid) => setCellsKeyValue({ grid, ...selected, key: 'backgroundColor', value }));
  };
  return <SheetColorPicker getColor={paint} />;
};

/**
 * The sheet editor of reports passes this list on unless its toolbar is hidden; then it passes the
 * plain row tools instead.
 */
export const DESIGN_TOOLS: readonly SheetTool[] = [
  UndoTools,
  InsertRowColumnTools,
  DeleteRowColumnTools,
  toolGroup(MergeCellsTool, ClearValueTool, EditableTool, CellPropertiesTool),
  toolGroup(NumberCellTool, PercentTool, PeriodMarkerTool),
  PrecisionTools,
  AlignTools,
  IndentTools,
  toolGroup(BoldTool, BackgroundTool, ColorTool),
  toolGroup(WarningSettingsTool, ArticulationSettingsTool),
];
