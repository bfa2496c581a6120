/*
 * Lays out the drawn rows of a rating input as an HTML table, with a control in each cell that has
 * a config and plain content in the others. The range of rows and columns comes from `reportInfo`,
 * the entered values from `inputValues`. No state is kept here: an entry leaves through `onInput`
 * with the address of its cell and shows once the owner passes a new `input`. Read-only drawing
 * turns selects and fields into plain text, while radio buttons stay, disabled.
 */
import { Input, InputNumber, Radio, Select } from 'antd';
import type { ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { ScoreCell } from './model';
import { type CellConfig, drawnRows, NOTHING_CHOSEN, nameOf, type RatingInput, within } from './scorecard';
import styles from './webSheet.module.css';

interface Props {
  input: RatingInput;
  readonly?: boolean;
  /** Draws row numbers, and names each cell. */
  showLineNo?: boolean;
  /** Required inputs that are empty. */
  validateCells?: readonly string[];
  /**
   * Gets the address of the cell, while values are read under the name that `nameOf` gives for it.
   */
  onInput: (address: string, value: unknown) => void;
  /** Formulas stand in place of their results. */
  showFormulas?: boolean;
  /** While a scorecard is being made: the chosen cell, and what chooses one. */
  chosen?: string;
  /**
   * Called in the capture phase, so before a control inside the cell handles the click.
   */
  onChoose?: (address: string) => void;
}

/** Draws a scorecard as a table, with controls in the cells that are filled in. */
export function WebSheetUI({ input, showLineNo, chosen, onChoose, ...drawing }: Props) {
  const { rowFrom, columnFrom, columnTo } = input.reportInfo;
  const columns = within(input.model.columns, columnFrom, columnTo);
  // Widths are shares of this sum: columns of 96 and 32 pixels take 75% and 25%.
  const total = columns.reduce((sum, { wpx }) => sum + wpx, 0);
  // Counts from 1, hence the minus one where heights are looked up; 0 or nothing means the first
  // row.
  const firstRow = rowFrom || 1;
  return (
    <div className={styles.frame}>
      <table className={styles.sheet} style={{ minWidth: Math.min(total, 960) }}>
        <colgroup>
          {showLineNo && <col className={styles.number} />}
          {columns.map(({ wpx }, at) => (
            // Columns have no name but their place, and never move.
            <col key={at} style={{ width: `${(100 * wpx) / total}%` }} />
          ))}
        </colgroup>
        <tbody>
          {drawnRows(input).map((row, at) => (
            <tr key={firstRow + at} style={{ height: input.model.rows[firstRow - 1 + at]?.hpx }}>
              {showLineNo && <th scope="row">{firstRow + at}</th>}
              {row.map((cell) => (
                <td
                  key={cell.address}
                  colSpan={cell.colspan}
                  rowSpan={cell.rowspan}
                  style={cell.style}
                  title={showLineNo ? cell.address : undefined}
                  data-address={cell.address}
                  className={chosen === cell.address ? styles.chosen : undefined}
                  onClickCapture={onChoose && (() => onChoose(cell.address))}
                >
                  <Content cell={cell} input={input} {...drawing} />
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}

type ContentProps = Pick<Props, 'input' | 'readonly' | 'validateCells' | 'showFormulas' | 'onInput'> & {
  cell: ScoreCell;
};

function Content({ cell, input, readonly, validateCells, showFormulas, onInput }: ContentProps): ReactNode {
  const { address, value, formula } = cell;
  const config = input.cellsConfig[address];
  // Formulas are shown only in cells without a config; the others keep their controls.
  if (!config) return showFormulas && formula ? `=${formula}` : shown(value);
  const isMissing = Boolean(validateCells?.includes(address));
  return (
    <>
      <CellControl
        config={config}
        value={input.inputValues[nameOf(address, config)]}
        isMissing={isMissing}
        readonly={readonly}
        label={address}
        onInput={(next) => onInput(address, next)}
      />
      {isMissing && (
        <span className={styles.missing} role="alert">
          {trStr('不能为空', 'must not be empty')}!
        </span>
      )}
    </>
  );
}

function shown(value: unknown): ReactNode {
  // React draws nothing for booleans, so they are spelled out as spreadsheets do.
  if (value === true || value === false) return value ? 'TRUE' : 'FALSE';
  // React can't draw a plain object, so the pieces of rich text are joined into one string.
  if (typeof value === 'object' && value && 'richText' in value) {
    return (value.richText as { text: string }[]).map(({ text }) => text).join('');
  }
  return value as string | number | null | undefined;
}

interface ControlProps {
  config: CellConfig;
  value: unknown;
  isMissing: boolean;
  readonly?: boolean;
  label: string;
  onInput: (value: unknown) => void;
}

function CellControl({ config, value, isMissing, readonly, label, onInput }: ControlProps): ReactNode {
  const { component, props = {}, options = [], values = options } = config;
  // These are taken out so that they don't reach the controls with the other settings; a radio
  // button compares `ownValue` with the value of its cell.
  const { type, name: _, value: ownValue, style, ...settings } = props;
  const isFilled = !isEmptyValue(value);
  const common = {
    ...settings,
    'aria-label': label,
    disabled: readonly,
    status: isMissing ? ('error' as const) : undefined,
    className: isFilled ? `${styles.control} ${styles.filled}` : styles.control,
    style,
  };
  if (component === 'select') {
    // Options and values belong together by place. An option without a value stands for itself:
    // options "Good" and "Bad" with values [3] give 3 and "Bad".
    const choices = options.map((option, at) => ({ label: String(option), value: values[at] ?? option }));
    // A value that is no longer among the choices is shown as it is.
    if (readonly) return choices.find((choice) => choice.value === value)?.label ?? shown(value);
    return (
      <Select
        {...common}
        value={isFilled ? (value as string | number) : undefined}
        placeholder={trStr('请选择…', 'Please select...')}
        options={[{ label: trStr('请选择…', 'Please select...'), value: NOTHING_CHOSEN }, ...choices]}
        onChange={onInput}
      />
    );
  }
  // `isFilled` keeps a button without a value of its own from looking checked while nothing is
  // entered.
  if (type === 'radio') {
    return (
      <Radio
        aria-label={label}
        disabled={readonly}
        checked={isFilled && value === ownValue}
        onChange={() => onInput(ownValue)}
      />
    );
  }
  if (readonly) return shown(value);
  if (type === 'number') {
    // The control hands over null when it is cleared, which is passed on as 0.
    return <InputNumber {...common} value={value as number} controls={false} onChange={(next) => onInput(next ?? 0)} />;
  }
  // An empty string in place of undefined keeps the field controlled by React.
  return <Input {...common} value={String(value ?? '')} onChange={({ target }) => onInput(target.value)} />;
}
