/** Numbers: typed, stepped or slid. */
import { Input, InputNumber, type InputNumberProps } from 'antd';
import { Component, type CSSProperties, type ReactNode, useCallback, useRef, useState } from 'react';
import { configOf } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { numFormat } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { Control, UiConfig } from '@/engine/contract';
import { widget } from '@/engine/frame';
import { rangeSpec } from '../schema';
import { precision } from './parts/declared';

/**
 * A typed text as the number that it stands for; nothing while it stands for none, such as "-". Separators may stand
 * anywhere before the decimals, since digits are typed between them; behind the point they mean something else. A Chinese
 * keyboard types "。" for the point.
 */
export function typedNumber(text: string): number | undefined {
  const plain = halfWidth(text).replace(/\s/g, '').replaceAll('。', '.');
  const digits = plain.replaceAll(',', '');
  const number = /\..*,|^0[box]/i.test(plain) ? Number.NaN : Number(digits);
  return digits === '' || !Number.isFinite(number) ? undefined : number;
}

/** Chinese keyboards also type digits and signs as wide as characters. */
const halfWidth = (text: string) =>
  text.replace(/[！-～]/g, (wide) => String.fromCharCode(wide.charCodeAt(0) - 0xfee0));

/** A longer number would be kept as another one. */
const MOST_DIGITS = 15;

/** Typed text that is no number stays where it is and bars the save, instead of vanishing without a word. */
function problemOf(text: string): string | undefined {
  if (!text.trim()) return undefined;
  if (typedNumber(text) === undefined) return trStr('请输入数字', 'Please enter a number');
  const digits = halfWidth(text).replace(/e.*$/i, '').replace(/\D/g, '').replace(/^0+/, '');
  return digits.length > MOST_DIGITS
    ? trStr(`最多${MOST_DIGITS}位数字`, `No more than ${MOST_DIGITS} digits, please`)
    : undefined;
}

/** The kit puts the bound in the place of a typed number beyond it. */
function beyond(text: string, { min = Number.NEGATIVE_INFINITY, max = Number.POSITIVE_INFINITY }): string | undefined {
  const number = typedNumber(text) ?? min;
  if (number < min) return trStr(`${text}小于${min}`, `${text} is less than ${min}`);
  return number > max ? trStr(`${text}大于${max}`, `${text} is more than ${max}`) : undefined;
}

/**
 * A plain input over a number. While the user types, "1." and "1.50" stay as they are, although the field holds 1 and
 * 1.5 already.
 */
export class NumberField extends Component<{ control: Control<number>; maxLength?: number }, { lastValue?: string }> {
  override state: { lastValue?: string } = {};

  override render(): ReactNode {
    const { value, disabled, change, input, placeholder, setProblem } = this.props.control;
    const { lastValue } = this.state;
    const isAsTyped = lastValue !== undefined && typedNumber(lastValue) === (value ?? undefined);
    return (
      <Input
        {...input}
        inputMode="decimal"
        maxLength={this.props.maxLength}
        value={isAsTyped ? lastValue : value}
        disabled={disabled}
        placeholder={placeholder}
        onChange={({ target }) => {
          this.setState({ lastValue: target.value });
          change(typedNumber(target.value));
          if (!problemOf(target.value)) setProblem(undefined);
        }}
        onBlur={() => {
          setProblem(problemOf(isAsTyped ? (lastValue ?? '') : ''));
          input.onBlur();
        }}
      />
    );
  }
}

const precisionOf = ({ precision }: UiConfig): number | undefined =>
  typeof precision === 'number' || precision ? Number(precision) : undefined;

/**
 * A field with decimals of its own holds an amount, which reads with separators; a year or a count must not. A typed text
 * that is no number stays to be mended, unless a rule has put another number in its place. The kit formats anew when it
 * gets another function, also in the middle of typing, so each field has only one.
 */
function useFormat(precision: number | undefined) {
  /** What the field held when the text was typed. */
  const held = useRef<number>(undefined);
  const formatter = useCallback<NonNullable<InputNumberProps<number>['formatter']>>(
    (value, { userTyping, input }) => {
      const isLeft = isEmptyValue(value) || Number(value) === held.current;
      if (userTyping || (isLeft && problemOf(input))) return input;
      if (isEmptyValue(value)) return '';
      return precision === undefined ? String(value) : numFormat(value, precision);
    },
    [precision],
  );
  return { held, formatter };
}

const parser = (text = ''): number => typedNumber(text) ?? (text as unknown as number);

interface NumberBoxProps {
  control: Control<number>;
  controls?: boolean;
  style?: CSSProperties;
}

function NumberBox({ control, controls = false, style }: NumberBoxProps): ReactNode {
  const { value, disabled, change, config, input, placeholder, props, setProblem } = control;
  const [typed, setTyped] = useState<string>();
  const precision = precisionOf(config);
  const { held, formatter } = useFormat(precision);
  return (
    <InputNumber<number>
      {...input}
      // Left alone, a stored number stays as it is, also with more decimals than are shown or beyond its limits.
      changeOnBlur={typed !== undefined}
      onInput={(text) => {
        held.current = value;
        setTyped(text);
        if (!problemOf(text)) setProblem(undefined);
      }}
      onStep={() => setTyped(undefined)}
      onBlur={({ target }) => {
        if (typed !== undefined) setProblem(problemOf(typed) ?? beyond(typed, rangeSpec(props.schema)));
        // Whoever comes back and leaves the number that stands there agrees with it.
        else if (!problemOf(target.value)) setProblem(undefined);
        setTyped(undefined);
        input.onBlur();
      }}
      {...rangeSpec(props.schema)}
      // A phone's keys for digits may lack the minus.
      inputMode={Number(props.schema.minimum) >= 0 ? 'decimal' : undefined}
      precision={precision ?? (props.schema.type === 'integer' ? 0 : undefined)}
      formatter={formatter}
      parser={parser}
      className="form-wide"
      value={value ?? null}
      disabled={disabled}
      placeholder={placeholder}
      controls={controls}
      style={style}
      onChange={(number) => change(number ?? (props.options?.emptyValue as number | undefined))}
    />
  );
}

const readable = (value: number | undefined, { schema }: { schema: FieldSchema }): string => {
  const precision = precisionOf(configOf(schema));
  if (value === undefined || value === null) return '';
  return precision === undefined ? String(value) : numFormat(value, precision);
};

export const InputNumberWidget = widget<number>({
  title: ['数字', 'Number'],
  settings: { precision },
  draw: (control) => <NumberBox control={control} />,
  asText: readable,
  plainText: readable,
});

export const UpDownWidget = widget<number>({
  title: ['带增减按钮的数字', 'Number with arrows'],
  settings: { precision },
  draw: (control) => <NumberBox control={control} controls />,
  asText: readable,
  plainText: readable,
});

/** A span of time, as a number of days, months or whatever the label says. */
export const TimeQuantumWidget = widget<number>({
  title: ['时间段', 'Span of time'],
  settings: { precision },
  draw: (control) => <NumberBox control={control} style={{ width: '85%' }} />,
  asText: readable,
  plainText: readable,
});
