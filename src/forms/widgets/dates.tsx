/** Dates and times, kept as texts. */
import { CloseCircleFilled } from '@ant-design/icons';
import { DatePicker, Input, Select, TimePicker } from 'antd';
import { Component, type FocusEvent, type KeyboardEvent, type ReactNode, useRef, useState } from 'react';
import { configOf } from '@/admin/templates/fields';
import { clearable } from '@/components/clearable';
import { SelectArrow } from '@/components/SelectBox';
import dayjs, { type DateLike, type Dayjs } from '@/core/dayjs';
import { isTouched } from '@/core/device';
import { getDefaultValue } from '@/core/utils';
import { trStr } from '@/core/utilsI18n';
import type { Control } from '@/engine/contract';
import { widget } from '@/engine/frame';
import type { Setting } from '@/engine/settings';
import { timeType } from './parts/declared';
import { listOf, pleaseSelect } from './parts/options';
import { type FieldProps, settingOf } from './parts/settings';
import { Wheels } from './parts/Wheels';

interface TimeType {
  dateFormatStr: string;
  /** Stands for a date without an end. */
  foreverDateStr: string;
  minDateStr: string;
}

const SECOND: TimeType = {
  dateFormatStr: 'YYYY-MM-DD HH:mm:ss',
  foreverDateStr: '2120-12-31 23:59:59',
  minDateStr: '1949-01-01 23:59:59',
};
const DAY: TimeType = { dateFormatStr: 'YYYY-MM-DD', foreverDateStr: '2120-12-31', minDateStr: '1949-01-01' };

const TIME_TYPES: Record<string, TimeType> = {
  year: { dateFormatStr: 'YYYY', foreverDateStr: '2120', minDateStr: '1949' },
  month: { dateFormatStr: 'YYYY-MM', foreverDateStr: '2120-12', minDateStr: '1949-01' },
  hour: SECOND,
  minute: { ...SECOND, dateFormatStr: 'YYYY-MM-DD HH:mm', foreverDateStr: '2120-12-31 23:59' },
  second: SECOND,
};

/** How dates of a precision are written, and the range that they come from. */
export const parseTimeType = (timeType?: unknown): TimeType => TIME_TYPES[String(timeType)] ?? DAY;

/** A stored date, in the form of its field or however it was written; nothing for what is no date. */
function dateOf(value: unknown, format?: string): Dayjs | null {
  if (format && typeof value === 'string') {
    const written = dayjs(value, format, true);
    if (written.isValid()) return written;
  }
  // A year may be stored as a number.
  const isYear = typeof value === 'number' && value < 10_000;
  const date = dayjs((isYear ? String(value) : value || null) as DateLike);
  return date.isValid() ? date : null;
}

/** A date in the form that the field's settings ask for. */
export function dateText(value: unknown, props: Pick<FieldProps, 'schema'>): string {
  const format = formatOf(props as FieldProps);
  return dateOf(value, format)?.format(format) ?? (value ? String(value) : '');
}

const formatOf = (props: FieldProps): string =>
  settingOf<{ format?: string }>(props, 'datePickerProps')?.format ??
  parseTimeType(configOf(props.schema).timeType).dateFormatStr;

/**
 * A date may be typed as it is shown, and quicker. The kit takes over a text as soon as it is a date, so it only knows
 * those that can't go on: of 2026-11-13 it would take 2026-11-1.
 */
const typedFormats = (format: string): string[] =>
  format === DAY.dateFormatStr ? [format, 'YYYYMMDD', 'YYYY/MM/DD'] : [format];
const shortFormats = (format: string): string[] => (format === DAY.dateFormatStr ? ['YYYY-M-D', 'YYYY/M/D'] : []);

type Unit = 'day' | 'month' | 'year';
type Comparison = (date: Dayjs, other: Dayjs, unit: Unit) => boolean;

const COMPARISONS: Record<string, Comparison> = {
  '>': (date, other, unit) => date.isAfter(other, unit),
  '>=': (date, other, unit) => date.isSameOrAfter(other, unit),
  '=': (date, other, unit) => date.isSame(other, unit),
  '<': (date, other, unit) => date.isBefore(other, unit),
  '<=': (date, other, unit) => date.isSameOrBefore(other, unit),
};

/** The settings name a date, and how the dates that can't be chosen compare with it. */
function disabledDateOf(props: FieldProps, unit: Unit): ((date: Dayjs) => boolean) | undefined {
  const compare = COMPARISONS[String(configOf(props.schema).operator)];
  const other = dateOf(settingOf(props, 'disableValues'));
  return compare && other ? (date) => compare(date, other, unit) : undefined;
}

interface Typing {
  /** Why a typed text is no value; nothing when it is one, or the one that is there. */
  problemOf: (typed: string) => string | undefined;
  textOf: (date: Dayjs | null) => string | undefined;
  /** What may be the beginning of a longer text, and is read once the field is left. */
  short: string[];
}

/**
 * The kit drops a typed text that is no date, or none that can be chosen; whoever typed it should know why. It also
 * brings back a date whose text was deleted, and would have the keyboard pass a button that clears it after each field.
 * Here the keyboard clears a date by deleting its text.
 */
function typingProps(
  { value, change, input, disabled, setProblem }: Control<string>,
  { problemOf, textOf, short }: Typing,
) {
  const take = (typed: string) => {
    const problem = typed ? problemOf(typed) : undefined;
    if (problem) return setProblem(problem);
    const date = dayjs(typed, short, true);
    // A whole text is a short one, too, where month and day have two digits: the kit has taken it, or it was there before.
    if (short.length && date.isValid() && textOf(date) !== typed) change(textOf(date));
  };
  return {
    allowClear: clearable.allowClear,
    ...(disabled && { placeholder: '–' }),
    inputReadOnly: isTouched(),
    // What was chosen counts without a last click on a button of the panel.
    needConfirm: false,
    onFocus: ({ target }: FocusEvent<HTMLElement>) => {
      // From the input the keyboard goes on to the panel, while the text waits to be dropped.
      if (target instanceof HTMLInputElement) setProblem(undefined);
      input.onFocus();
    },
    onKeyDown: ({ key, target }: KeyboardEvent<HTMLElement>) => {
      if (!(target instanceof HTMLInputElement)) return;
      // Both have the kit drop the text; any other key is about to mend it.
      if (key === 'Enter' || key === 'Tab') take(target.value);
      else setProblem(undefined);
    },
    onBlur: ({ target }: FocusEvent<HTMLElement>) => {
      if (target instanceof HTMLInputElement) {
        take(target.value);
        if (value && !target.value) change(undefined);
      }
      input.onBlur();
    },
    onChange: (date: unknown) => {
      setProblem(undefined);
      change(textOf(date as Dayjs | null));
    },
  };
}

const POPUP = { popup: { root: 'form-date-time' } };

const noDate = (typed: string, formats: string[]): string | undefined =>
  dayjs(typed, formats, true).isValid() ? undefined : trStr(`${typed}不是有效的日期`, `${typed} is no valid date`);

function outOfReach(
  typed: string,
  formats: string[],
  { minDateStr, foreverDateStr }: TimeType,
  isDisabled?: (date: Dayjs) => boolean,
): string | undefined {
  const date = dayjs(typed, formats, true);
  if (isDisabled?.(date)) return trStr(`${typed}不在可选日期内`, `${typed} is none of the dates to choose from`);
  const [first, last] = [minDateStr, foreverDateStr].map((bound) => bound.slice(0, 10)) as [string, string];
  if (!date.isBefore(dayjs(first)) && !date.isAfter(dayjs(last).endOf('year'))) return undefined;
  return trStr(`${typed}不在${first}至${last}之间`, `${typed} is not between ${first} and ${last}`);
}

const format: Setting = { kind: 'text', label: ['日期格式', 'Format'], isComputed: true };
const defaultDate: Setting = { kind: 'date', label: ['默认日期', 'Date to start with'], isComputed: true };

export const DateWidget = widget<string>({
  title: ['日期', 'Date'],
  settings: {
    timeType,
    'datePickerProps.format': format,
    defaultDate,
    disableValues: { kind: 'date', label: ['指定日期', 'Compared with the day'], isComputed: true },
    operator: {
      kind: 'choice',
      label: ['不可选的日期', "Days that can't be chosen"],
      choices: [
        ['>', '晚于', 'after it'],
        ['>=', '不早于', 'from it on'],
        ['=', '当天', 'itself'],
        ['<', '早于', 'before it'],
        ['<=', '不晚于', 'up to it'],
      ],
    },
  },
  draw: (control) => {
    const { value, disabled, input, config, props, placeholder } = control;
    const timeType = parseTimeType(config.timeType);
    const { foreverDateStr, minDateStr } = timeType;
    const format = formatOf(props);
    const formats = typedFormats(format);
    const short = shortFormats(format);
    const picker = format.includes('DD') ? 'date' : format.includes('MM') ? 'month' : 'year';
    const isDisabled = disabledDateOf(props, picker === 'date' ? 'day' : picker);
    return (
      <DatePicker
        {...input}
        {...typingProps(control, {
          problemOf: (typed) =>
            typed === dateText(value, props)
              ? undefined
              : (noDate(typed, [...formats, ...short]) ??
                outOfReach(typed, [...formats, ...short], timeType, isDisabled)),
          textOf: (date) => date?.format(format),
          short,
        })}
        className={`form-wide ${format.includes('HH') ? 'with-time' : ''}`}
        value={dateOf(value, format)}
        disabled={disabled}
        {...(disabled && { placeholder })}
        picker={picker}
        format={formats}
        showTime={format.includes('HH')}
        classNames={POPUP}
        minDate={dayjs(minDateStr)}
        maxDate={dayjs(foreverDateStr).endOf('year')}
        disabledDate={isDisabled}
      />
    );
  },
  asText: dateText,
  plainText: dateText,
  defaultOf: (props) => dateText(startOf(props), props),
});

/** What a field starts with may be a date that isn't written yet as the field keeps it. */
function startOf(props: FieldProps): unknown {
  const { defaultDate, defaultValue } = configOf(props.schema);
  return getDefaultValue(defaultDate ?? defaultValue, props);
}

/** The local date and time of an instant, "2024-02-01T09:05:03.007". */
export const utcToLocal = (value?: DateLike): string => (value ? dayjs(value).format('YYYY-MM-DDTHH:mm:ss.SSS') : '');

/** An instant in universal time, "2024-02-29T16:00:00.000Z". */
export const localToUTC = (value?: DateLike): string | undefined => (value ? dayjs(value).toISOString() : undefined);

const readableInstant = (value: string | undefined): string =>
  dateOf(value)?.format(SECOND.dateFormatStr) ?? String(value ?? '');

const SHORT_INSTANTS = ['YYYY-MM-DD HH:mm'];
const INSTANTS = [SECOND.dateFormatStr, ...SHORT_INSTANTS];

/** A point in time, kept in universal time. */
export const DateTimeWidget = widget<string>({
  title: ['日期时间', 'Date and time'],
  draw: (control) => (
    <DatePicker
      {...control.input}
      {...typingProps(control, {
        problemOf: (typed) => noDate(typed, INSTANTS),
        textOf: localToUTC,
        short: SHORT_INSTANTS,
      })}
      className="form-wide with-time"
      showTime
      format={SECOND.dateFormatStr}
      classNames={POPUP}
      value={dateOf(control.value)}
      disabled={control.disabled}
    />
  ),
  asText: readableInstant,
  plainText: readableInstant,
  without: ['processors', 'ownRules'],
});

const TIME = 'HH:mm:ss';
const SHORT_TIMES = ['HH:mm'];
const TIMES = [TIME, ...SHORT_TIMES];

/** A stored time may stand behind a date. */
const timeOf = (value: unknown): Dayjs | null => {
  const time = /^\d\d?:/.test(String(value)) ? dayjs(String(value), TIMES) : dateOf(value);
  return time?.isValid() ? time : null;
};

const timeText = (value: unknown): string => timeOf(value)?.format(TIME) ?? String(value ?? '');

const noTime = (typed: string): string | undefined =>
  dayjs(typed, TIMES, true).isValid() ? undefined : trStr(`${typed}不是有效的时间`, `${typed} is no valid time`);

export const TimeWidget = widget<string>({
  title: ['时间', 'Time'],
  settings: { defaultDate },
  draw: (control) => (
    <TimePicker
      {...control.input}
      {...typingProps(control, { problemOf: noTime, textOf: (time) => time?.format(TIME), short: SHORT_TIMES })}
      className="form-wide"
      format={TIME}
      value={timeOf(control.value)}
      disabled={control.disabled}
    />
  ),
  asText: timeText,
  plainText: timeText,
  defaultOf: (props) => timeText(startOf(props)),
});

type DateRange = readonly [start: string, end: string];

/** Documents from before a field became a period hold a single date. */
const rangeText = (range: DateRange | string | undefined, props: Pick<FieldProps, 'schema'>): string =>
  listOf<unknown>(range)
    .map((date) => dateText(date, props))
    .join(' ~ ');

/**
 * Half a period is none yet, which is told once the field is left; only a search may have an open end. A text that the kit
 * drops, being no date, is told as well.
 */
function PeriodPicker({ control }: { control: Control<DateRange> }): ReactNode {
  const { value, disabled, change, input, props, setProblem } = control;
  const [isHalf, setHalf] = useState(false);
  // The kit brings back what was deleted, as it does with a single date.
  const emptied = useRef({ start: false, end: false });
  /** An input that a date was just chosen for is left before it shows the date. */
  const isChosen = useRef({ start: false, end: false });
  const mistyped = useRef<{ start?: string; end?: string }>({});
  const [first, last] = listOf<unknown>(value);
  const format = formatOf(props);
  const formats = typedFormats(format);
  const isOpen = Boolean(props.refData._rootQueryListComponent);
  const tell = (further?: string) => setProblem(mistyped.current.start ?? mistyped.current.end ?? further);
  const changeTo = (range: readonly (Dayjs | null | undefined)[] | null) => {
    const [start, end] = range ?? [];
    const isPeriod = isOpen ? start || end : start && end;
    change(isPeriod ? [start?.format(format) ?? '', end?.format(format) ?? ''] : undefined);
  };
  return (
    <DatePicker.RangePicker
      {...input}
      className="form-wide"
      inputReadOnly={isTouched()}
      // Otherwise the keyboard could never leave an empty field.
      allowEmpty={[isOpen || !isHalf, isOpen || !isHalf]}
      value={value?.length ? [dateOf(first, format), dateOf(last, format)] : null}
      disabled={disabled}
      format={formats}
      onCalendarChange={(dates, _, { range = 'start' }) => {
        const chosen = dates?.filter(Boolean).length ?? 0;
        setHalf(chosen === 1 && !isOpen);
        isChosen.current[range] = Boolean(dates?.[range === 'start' ? 0 : 1]);
        emptied.current[range] &&= !isChosen.current[range];
        mistyped.current = chosen ? { ...mistyped.current, [range]: undefined } : {};
        if (chosen !== 1) tell();
        // The kit hands half a period over once the field is left, when the search that the same click begins is gone.
        else if (isOpen) changeTo(dates);
      }}
      onFocus={(_, { range = 'start' }) => {
        mistyped.current[range] = undefined;
        isChosen.current[range] = false;
        tell();
        input.onFocus();
      }}
      allowClear={clearable.allowClear}
      onBlur={({ target, currentTarget, relatedTarget }, { range = 'start' }) => {
        const isLeft = !currentTarget.closest('.ant-picker')?.contains(relatedTarget);
        emptied.current[range] = target instanceof HTMLInputElement && !target.value && !isChosen.current[range];
        if (isLeft && value?.length && emptied.current.start && emptied.current.end) change(undefined);
        if (target instanceof HTMLInputElement && target.value) mistyped.current[range] = noDate(target.value, formats);
        tell(isHalf && isLeft ? trStr('请选择开始日期和结束日期', 'Please choose a start and an end date') : undefined);
        input.onBlur();
      }}
      onChange={changeTo}
    />
  );
}

/** First and last day of a period. */
export const DateRangeWidget = widget<DateRange>({
  title: ['日期范围', 'Span of dates'],
  settings: { timeType, 'datePickerProps.format': format, defaultDate },
  draw: (control) => <PeriodPicker control={control} />,
  asText: rangeText,
  plainText: rangeText,
  defaultOf: (props) => {
    const [start, end] = listOf<unknown>(startOf(props)).map((date) => dateText(date, props));
    return start && end ? [start, end] : undefined;
  },
});

const PARTS = ['year', 'month', 'day', 'hour', 'minute', 'second'] as const;
type Part = (typeof PARTS)[number];
type Parts = Partial<Record<Part, number>>;

const partsOf = (value: unknown): Parts => {
  const date = dateOf(value);
  if (!date) return {};
  const [year, month, day, hour, minute, second] = date.format('YYYY MM DD HH mm ss').split(' ').map(Number);
  return { year, month, day, hour, minute, second };
};

interface PartsPickerProps {
  control: Control<string>;
  /** Offers hour, minute and second too. */
  time?: boolean;
}

/** A date chosen part by part; the field has a value as soon as no part is missing. */
class PartsPicker extends Component<PartsPickerProps, { chosen: Parts; from: unknown }> {
  override state = { chosen: partsOf(this.props.control.value), from: this.props.control.value };

  static getDerivedStateFromProps({ control }: PartsPickerProps, { from }: { from: unknown }) {
    return control.value === from ? null : { from: control.value, chosen: partsOf(control.value) };
  }

  private choose(part: Part, number: number | undefined): void {
    const { control, time } = this.props;
    const chosen: Parts = { ...this.state.chosen, [part]: number };
    const { year, month, day, hour = 0, minute = 0, second = 0 } = chosen;
    const isWhole = year !== undefined && month !== undefined && day !== undefined;
    const inMonth = isWhole ? Math.min(day, dayjs(new Date(year, month - 1)).daysInMonth()) : 1;
    const date = isWhole ? dayjs(new Date(year, month - 1, inMonth, hour, minute, second)) : undefined;
    const value = time ? localToUTC(date) : date?.format(DAY.dateFormatStr);
    this.setState({ chosen: { ...chosen, day: isWhole ? inMonth : day }, from: value });
    if (value !== control.value) control.change(value);
  }

  override render(): ReactNode {
    const { control, time } = this.props;
    const { chosen } = this.state;
    const thisYear = dayjs().year();
    const ranges: Record<Part, readonly [first: number, last: number, text: string]> = {
      year: [thisYear - 100, thisYear + 50, trStr('年', 'year')],
      month: [1, 12, trStr('月', 'month')],
      day: [1, 31, trStr('日', 'day')],
      hour: [0, 23, trStr('时', 'hour')],
      minute: [0, 59, trStr('分', 'minute')],
      second: [0, 59, trStr('秒', 'second')],
    };
    return (
      <div className="form-date-parts" id={control.input.id}>
        {PARTS.slice(0, time ? 6 : 3).map((part) => {
          const [first, last, text] = ranges[part];
          return (
            <Select<number>
              key={part}
              showSearch={{ optionFilterProp: 'label' }}
              {...clearable}
              aria-label={text}
              placeholder={text}
              value={chosen[part]}
              disabled={control.disabled}
              options={Array.from({ length: last - first + 1 }, (_, at) => ({
                value: first + at,
                label: String(first + at).padStart(2, '0'),
              }))}
              onChange={(number) => this.choose(part, number)}
            />
          );
        })}
      </div>
    );
  }
}

export const AltDateWidget = widget<string>({
  title: ['年月日分开选择的日期', 'Date in three parts'],
  settings: { defaultDate },
  draw: (control) => <PartsPicker control={control} />,
  defaultOf: (props) => dateText(startOf(props), props),
});

export const AltDateTimeWidget = widget<string>({
  title: ['分开选择的日期时间', 'Date and time in parts'],
  draw: (control) => <PartsPicker control={control} time />,
  asText: readableInstant,
  plainText: readableInstant,
});

interface TimeRange {
  startTime: string;
  endTime: string;
}

const HALF_HOURS = Array.from(
  { length: 48 },
  (_, at) => `${String(Math.floor(at / 2)).padStart(2, '0')}:${at % 2 ? '30' : '00'}`,
);

/** The half hours, and the time that the wheel stands on if it is none. */
const timesWith = (time: string) =>
  [...new Set([...HALF_HOURS, time])].sort().map((one) => ({ label: one, value: one }));

const to = () => trStr('至', 'to');

const timeRangeText = (range: TimeRange | null | undefined): string =>
  range?.startTime ? `${range.startTime} ${to()} ${range.endTime}` : '';

const ClearButton = ({ onClick }: { onClick: () => void }): ReactNode => (
  <button
    type="button"
    className="form-clear"
    aria-label={trStr('清除', 'Clear')}
    onClick={(event) => {
      event.stopPropagation();
      onClick();
    }}
  >
    <CloseCircleFilled />
  </button>
);

/** An input that opens a panel with two wheels in place of a keyboard. */
class TimeRangePicker extends Component<{ control: Control<TimeRange | null> }, { isOpen: boolean; wasOpen: boolean }> {
  override state = { isOpen: false, wasOpen: false };

  private readonly close = () => this.setState({ isOpen: false });

  override render(): ReactNode {
    const { value, disabled, change, input, props } = this.props.control;
    const { startTime = '09:00', endTime = '18:00' } = value ?? {};
    return (
      <>
        <Input
          {...input}
          className="form-wide"
          value={timeRangeText(value)}
          disabled={disabled}
          // The kit's own button to clear focuses the input, which would open the panel.
          suffix={value && !disabled ? <ClearButton onClick={() => change(null)} /> : <SelectArrow />}
          placeholder={pleaseSelect()}
          {...settingOf<object>(props, 'datePickerProps')}
          onChange={() => change(null)}
          onFocus={({ target }) => {
            target.blur();
            this.setState({ isOpen: true, wasOpen: true });
          }}
        />
        {this.state.wasOpen && (
          <Wheels
            isOpen={this.state.isOpen}
            height="37vh"
            wheels={[timesWith(startTime), timesWith(endTime)]}
            value={[startTime, endTime]}
            between={to()}
            onClose={this.close}
            onConfirm={([start, end]) => {
              this.close();
              change({ startTime: String(start), endTime: String(end) });
            }}
          />
        )}
      </>
    );
  }
}

export const TimeRangeWidget = widget<TimeRange | null>({
  title: ['时间范围', 'Span of hours'],
  settings: { datePickerProps: { kind: 'json', label: ['输入框属性', 'Properties of the input'], isComputed: true } },
  draw: (control) => <TimeRangePicker control={control} />,
  asText: timeRangeText,
  plainText: timeRangeText,
  without: ['ownRules'],
});
