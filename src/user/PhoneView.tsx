/*
 * Edits a single landline string through two boxes that keep no state of their own: each change
 * joins what was typed to the other half from `value` and hands the whole string to `onChange`.
 */
import { Input, Space } from 'antd';
import { trStr } from '@/core/utilsI18n';

interface Props {
  /** The area code, "-" and the number. */
  value?: string;
  onChange?: (value: string) => void;
}

/** A landline in two boxes. */
export function PhoneView({ value, onChange }: Props) {
  // With no value both halves are empty, so typing 010 first reports "010-", and emptying both
  // boxes leaves "-", not an empty string.
  const [area = '', number = ''] = value?.split('-') ?? [];
  return (
    <Space.Compact block>
      <Input
        aria-label={trStr('区号', 'Area code')}
        placeholder={trStr('区号', 'Area code')}
        inputMode="tel"
        style={{ flex: '0 0 88px' }}
        value={area}
        onChange={({ target }) => onChange?.(`${target.value}-${number}`)}
      />
      <Input
        aria-label={trStr('电话号码', 'Number')}
        placeholder={trStr('电话号码', 'Number')}
        inputMode="tel"
        value={number}
        onChange={({ target }) => onChange?.(`${area}-${target.value}`)}
      />
    </Space.Compact>
  );
}
