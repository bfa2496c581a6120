/** Entries of a sheet's toolbar. Each works on the selected cells. */
import { DollarOutlined, FontColorsOutlined } from '@ant-design/icons';
import { Button, Tooltip } from 'antd';
import type { CSSProperties, ReactNode } from 'react';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { SheetEditor } from './SheetEditor';
import { cellsIn, type Selection, type SheetGrid, setCellsBackgroundColor, setCellsKeyValue } from './sheet';

/** Draws an entry; called with its editor, and the style that all entries share. */
export type SheetTool = (this: SheetEditor, style: CSSProperties) => ReactNode;

interface ToolSettings {
  title: readonly [chinese: string, english: string];
  icon: ReactNode;
  change: (area: Selection & { grid: SheetGrid }) => void;
  /** Said when no cell is selected; without it the entry does nothing then. */
  hint?: readonly [chinese: string, english: string];
}

export const sheetTool = ({ title, icon, change, hint }: ToolSettings): SheetTool =>
  function draw(style) {
    const use = () => {
      const { selected } = this.state;
      if (selected) this.change((grid) => change({ grid, ...selected }));
      else if (hint) message.warning(trStr(...hint));
    };
    const text = trStr(...title);
    return (
      <Tooltip key={text} title={text}>
        <Button type="link" size="small" icon={icon} aria-label={text} style={style} onClick={use} />
      </Tooltip>
    );
  };

export const NumberCellTool = sheetTool({
  title: ['数字框', 'Number cells'],
  icon: <DollarOutlined />,
  change: (area) => setCellsKeyValue({ ...area, key: 'type', value: cellsIn(area)[0]?.type ? null : 'number' }),
  hint: ['请选择要进行数字操作的单元格！', 'Please select the cells that hold numbers!'],
});

export const BackgroundTool = sheetTool({
  title: ['背景/取消背景', 'Background / no background'],
  icon: <FontColorsOutlined />,
  change: setCellsBackgroundColor,
});
