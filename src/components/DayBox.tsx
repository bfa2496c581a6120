import { DatePicker, type DatePickerProps, Form } from 'antd';
import dayjs from '@/core/dayjs';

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
