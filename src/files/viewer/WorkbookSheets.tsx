/*
 * Turns a workbook file into tabs of plain tables. The file is read once per `file` and reduced to
 * a grid model of limited rows, which is kept in state; until then the waiting sign stands. Each
 * sheet of the model becomes a tab, keyed by its title, and its cells are drawn from the model
 * alone.
 */
import { Tabs } from 'antd';
import { useEffect, useRef, useState } from 'react';
import { trStr } from '@/core/utilsI18n';
import { type GridCell, type GridSheet, workbookToGridModel } from '../gridModel';
import { readWorkbook } from '../workbook';
import { Reading } from './Reading';
import styles from './workbookSheets.module.css';

interface Props {
  file: Blob;
  onError: () => void;
}

/** More would only be slow to draw: whoever needs them downloads the file. */
const SHOWN_ROWS = 1000;

/** Shows the sheets of a workbook as tables. */
export default function WorkbookSheets({ file, onError }: Props) {
  const [sheets, setSheets] = useState<GridSheet[]>();
  // Keeps the callback of the first render, so that a new `onError` from the parent doesn't have
  // the file read again.
  const fail = useRef(onError);
  useEffect(() => {
    // A failure in building the grid model ends in `onError` too, as the catch follows both steps.
    readWorkbook(file)
      .then((workbook) => setSheets(workbookToGridModel(workbook, SHOWN_ROWS)))
      .catch(() => fail.current());
  }, [file]);
  if (!sheets) return <Reading />;
  return (
    <Tabs items={sheets.map((sheet) => ({ key: sheet.title, label: sheet.title, children: <Sheet {...sheet} /> }))} />
  );
}

/**
 * The first entry of `sheetData` is skipped and doesn't count towards the limit.
 */
const Sheet = ({ sheetData: [, ...rows] }: GridSheet) => (
  <div className={styles.sheet}>
    <table>
      <tbody>
        {rows.map((cells, row) => (
          <tr key={row}>{cells.map(drawCell)}</tr>
        ))}
      </tbody>
    </table>
    {rows.length === SHOWN_ROWS && (
      <p>
        {trStr(
          `仅显示前${SHOWN_ROWS}行，全部内容请下载后查看`,
          `These are the first ${SHOWN_ROWS} rows; download the file for all of them`,
        )}
      </p>
    )}
  </div>
);

/**
 * The cell's own alignment wins; without one, numbers go right and the rest follows the
 * stylesheet.
 */
const drawCell = (
  { value, type, colSpan, rowSpan, textAlign, fontWeight, backgroundColor }: GridCell,
  column: number,
) => (
  <td
    key={column}
    colSpan={colSpan}
    rowSpan={rowSpan}
    style={{ textAlign: textAlign ?? (type === 'number' ? 'right' : undefined), fontWeight, backgroundColor }}
  >
    {value}
  </td>
);
