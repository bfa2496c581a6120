import { Button, Form, Input, Select } from 'antd';
import { type ReactNode, type Ref, useImperativeHandle } from 'react';
import { trStr } from '@/core/utilsI18n';
import { type Days, DaysBox } from './DayBox';
import styles from './searchBoxes.module.css';

export interface SearchBox {
  name: string;
  label: string;
  /** What there is to choose from; without it the field is typed into. */
  options?: { value: string; label: string }[];
  /** Makes it a span of days. The first one has the name of the box, the last one this. */
  until?: string;
  /** What it begins with, and goes back to. The list's first question says the same. */
  initial?: string | Days;
  /** A control of its own, which gets `value` and `onChange`. */
  control?: ReactNode;
}

export interface SearchHandle {
  /** Empties the fields and searches. */
  reset: () => void;
}

interface Props {
  ref?: Ref<SearchHandle>;
  boxes: readonly SearchBox[];
  /** With what was typed or chosen; empty fields are left out. */
  onSearch: (values: Record<string, string>) => unknown;
  /** The rows stay as they are until somebody searches. */
  isResetQuiet?: boolean;
}

/** What a list is searched by, in the head of its page: labels stand inside the boxes, five to a line. */
export function SearchBoxes({ ref, boxes, onSearch, isResetQuiet }: Props) {
  const [form] = Form.useForm<Record<string, string | Days | undefined>>();
  const search = () => {
    const given = form.getFieldsValue();
    const values = boxes.flatMap(({ name, until = '' }) =>
      [given[name]].flat().flatMap((value, at) => {
        const text = value?.trim();
        return text ? [[at ? until : name, text]] : [];
      }),
    );
    return onSearch(Object.fromEntries(values));
  };
  const reset = () => {
    form.resetFields();
    if (!isResetQuiet) void search();
  };
  useImperativeHandle(ref, () => ({ reset }));
  return (
    <search>
      <Form form={form} className={styles.boxes} onFinish={search}>
        {boxes.map(({ name, label, options, until, initial, control }) => (
          <Form.Item key={name} name={name} initialValue={initial} noStyle>
            {control ??
              (until ? (
                <DaysBox label={label} />
              ) : options ? (
                <Select
                  prefix={label}
                  aria-label={label}
                  allowClear
                  showSearch
                  optionFilterProp="label"
                  options={options}
                />
              ) : (
                <Input prefix={label} aria-label={label} allowClear />
              ))}
          </Form.Item>
        ))}
        <div className={styles.buttons}>
          <Button type="text" onClick={reset}>
            {trStr('重置', 'Reset')}
          </Button>
          <Button htmlType="submit">{trStr('查询', 'Search')}</Button>
        </div>
      </Form>
    </search>
  );
}
