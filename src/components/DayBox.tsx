import { DatePicker, type DatePickerProps, Form } from 'antd';
import dayjs, { type Dayjs } from '@/core/dayjs';
import { isTouched } from '@/core/device';

interface Props extends Pick<DatePickerProps, 'id' | 'disabled' | 'disabledDate'> {
  /** Stands inside the box, where no label stands before it. */
  label?: string;
  /** The value of the same form that is the first day which can be chosen. */
  notBefore?: string;
  value?: string;
  onChange?: (day: string | undefined) => void;
}

/** A date picker that holds the day as "YYYY-MM-DD". */
export function DayBox({ label, notBefore, value, onChange, ...picker }: Props) {
  const first = Form.useWatch<string | undefined>(notBefore ?? [], { form: Form.useFormInstance(), preserve: true });
  return (
    <DatePicker
      prefix={label}
      aria-label={label}
      placeholder=""
      disabledDate={notBefore && first ? (day) => day.format('YYYY-MM-DD') < first : undefined}
      {...picker}
      value={value ? dayjs(value) : null}
      onChange={(day) => onChange?.(day ? dayjs(day).format('YYYY-MM-DD') : undefined)}
    />
  );
}

/** The first and the last day of a span. Either may be open. */
export type Days = readonly [first?: string, last?: string];

interface DaysProps {
  /** Stands inside the box. */
  label: string;
  value?: Days;
  onChange?: (days: Days) => void;
}

/** A span of days in one box. */
export function DaysBox({ label, value = [], onChange }: DaysProps) {
  const take = (days: readonly (Dayjs | null)[] | null) => {
    const [first, last] = (days ?? []).map((day) => day?.format('YYYY-MM-DD'));
    onChange?.([first, last]);
  };
  const [first, last] = value.map((day) => (day ? dayjs(day) : null));
  return (
    <DatePicker.RangePicker
      prefix={label}
      aria-label={label}
      placeholder={['', '']}
      inputReadOnly={isTouched()}
      allowEmpty
      value={[first ?? null, last ?? null]}
      // The kit hands half a span over only after the click that searches for it.
      onCalendarChange={take}
      onChange={take}
    />
  );
}
