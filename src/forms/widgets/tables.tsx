/** Tables whose rows are the fields of another template, and records of free keys. */

import { DeleteOutlined, PlusOutlined } from '@ant-design/icons';
import { Button, Form, Input } from 'antd';
import { isEmpty, omit, pick } from 'lodash-es';
import { Component, type ComponentType, type ReactNode, useCallback, useRef } from 'react';
import { namedTemplate } from '@/admin/templates';
import { fieldsInOrder, widgetNameOf } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { InnerTable } from '@/components/table/InnerTable';
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { listIn } from '@/core/values';
import type { Control, WidgetProps } from '@/engine/contract';
import { labelOf } from '@/engine/formItem';
import { earlierValueOf, widget } from '@/engine/frame';
import { messagesIn, wrongFieldsIn } from '@/engine/kitForm';
import { fillRecord } from '@/engine/mapping';
import { findWidget, loadWidgets, UnknownWidget } from '@/engine/registry';
import type { WidgetSettings } from '@/engine/settings';
import { RedStarText } from './markers';
import { serviceName } from './parts/declared';
import { type FieldProps, settingOf } from './parts/settings';
import { asSeenInside, InnerChecks } from './parts/templates';

/** What the user answered in one row. */
interface Answer {
  /** Name of the template's field. */
  code: string;
  value: unknown;
  /**
   * Such entries survive an edit, because the table copies an answer before it sets the new value.
   */
  [further: string]: unknown;
}

interface Row {
  name: string;
  schema: FieldSchema;
  isRequired: boolean;
}

/**
 * An unknown template gives no rows. The widgets are loaded before the rows are returned, because
 * Cell looks them up synchronously and would otherwise draw UnknownWidget.
 */
async function rowsOf(code: string, serviceName: string | undefined): Promise<Row[]> {
  const template = await namedTemplate(code, serviceName);
  if (!template) return [];
  const { schema } = template.content;
  await loadWidgets(schema);
  return fieldsInOrder(schema).map(([name, field]) => ({
    name,
    schema: field,
    isRequired: schema.required?.includes(name) ?? false,
  }));
}

interface TemplateTableProps {
  control: Control<Answer[]>;
  /** Gives what a row shows in place of the user's answer. */
  shownValue?: (name: string, props: FieldProps) => unknown;
}

/**
 * The field holds a list of answers, while the rows come from the template. For drawing, the list
 * becomes a record by name; every edit goes back through take, which merges it into the list.
 * InnerChecks gets the messages and the number of wrong fields of the rows' own form.
 */
function TemplateTable({ control, shownValue }: TemplateTableProps): ReactNode {
  const { value, props, disabled, change, config } = control;
  const code = settingOf<string>(props, 'code');
  const { value: rows, isLoading, ...lookUp } = useLookUp(code, () => rowsOf(code ?? '', config.serviceName));
  const [form] = Form.useForm();
  const record = recordOf(value);
  const earlier = asSeenInside(props.historyDocument, recordOf(earlierValueOf(props)));
  /** A picked document and the processors of a row also fill other rows, and fields of the document. */
  const take = (given: FormValues) => {
    // Names of rows become answers, all others leave the table. With rows a and b, { a: 1, c: 2 }
    // puts 1 into row a and hands { c: 2 } to fillRecord.
    const names = rows?.map(({ name }) => name) ?? [];
    const [own, others] = [pick(given, names), omit(given, names)];
    if (Object.keys(others).length) fillRecord(props, others);
    // If nothing belongs to a row, the list is left alone, so no change is announced for the table
    // itself.
    if (!Object.keys(own).length) return;
    // Several rows start with their defaults before the table is drawn again.
    const newest = listIn<Answer>(props.value);
    const isNew = (name: string) => !newest.some(({ code }) => code === name);
    // Known answers keep their place and further entries, new ones are appended. A list with a = 1
    // that takes { a: 2, b: 3 } becomes a = 2, b = 3. Answers to fields that the template doesn't
    // have stay in the list.
    change([
      ...newest.map((one) => (one.code in own ? { ...one, value: own[one.code] } : one)),
      ...Object.keys(own)
        .filter(isNew)
        .map((code) => ({ code, value: own[code] })),
    ]);
  };
  /** What a row is drawn from: the answers, or what is shown in their place. */
  const dataOf = (name: string): Partial<WidgetProps> => {
    // Cell receives the table's own props first, so newest has to be overwritten with undefined
    // here; otherwise the row would be given the table's newest. Shown values are read-only.
    if (shownValue) return { value: shownValue(name, props), newest: undefined, readonlyPage: true };
    // It reads props.value when it is called, whereas record is fixed at the time of drawing. A
    // caller that waited for something can thus ask what the row holds by then.
    const newest = () => {
      const formData = recordOf(props.value);
      return { value: formData[name], formData, rootFormData: props.rootFormData };
    };
    return { value: record[name], formData: record, newest, readonlyPage: disabled, historyDocument: earlier };
  };
  // component={false} keeps antd from rendering a form element of its own, since HTML doesn't
  // allow one form element inside another.
  return (
    <>
      <LookUpFailure {...lookUp} />
      {/* The inputs of the rows are no fields of the document's form. */}
      <Form component={false} form={form}>
        <InnerChecks
          {...lookUp}
          path={props.path}
          refData={props.refData}
          isLoading={isLoading}
          check={() => messagesIn(form)}
          countWrong={() => wrongFieldsIn(form).length}
        />
        <InnerTable<Row>
          rowKey="name"
          loading={isLoading}
          dataSource={rows}
          columns={[
            {
              key: 'label',
              title: trStr('项目', 'Item'),
              width: '40%',
              render: (_, { name, schema, isRequired }) => {
                const label = labelOf({ schema, label: name });
                return isRequired ? <RedStarText>{label}</RedStarText> : label;
              },
            },
            {
              key: 'value',
              title: trStr('内容', 'Value'),
              // The table's props come first and are overridden by those of the row. The id is
              // prefixed with the table's, as in "table_amount" for the row amount, so two tables
              // over the same template don't clash. The path starts anew at the name, because the
              // row belongs to the inner form. An edit of the row and values from processors both
              // end in take.
              render: (_, { name, schema, isRequired }) => (
                <Cell
                  {...props}
                  schema={schema}
                  id={`${props.id}_${name}`}
                  label={name}
                  path={[name]}
                  required={isRequired}
                  {...dataOf(name)}
                  onChange={(given) => take({ [name]: given })}
                  recordOnChange={take}
                />
              ),
            },
          ]}
        />
      </Form>
    </>
  );
}

/**
 * If a code occurs twice, the later answer wins.
 */
const recordOf = (value: unknown): FormValues =>
  Object.fromEntries(listIn<Answer>(value).map((one) => [one.code, one.value]));

/**
 * Draws the widget that the field's schema names, or InputWidget if it names none. A name that
 * isn't registered shows a notice in the cell, and the other rows still work.
 */
function Cell(props: WidgetProps): ReactNode {
  const latest = useRef(props);
  // Renewed at every drawing, so that the callback below, which keeps its identity, still reaches
  // the current take with its current rows.
  latest.current = props;
  // Processors know by this function whether their field has changed again meanwhile.
  const recordOnChange = useCallback((values: FormValues) => latest.current.recordOnChange?.(values), []);
  const name = widgetNameOf(props.schema) ?? 'InputWidget';
  const Widget = findWidget(name) as ComponentType<WidgetProps> | undefined;
  if (!Widget) return <UnknownWidget name={name} label={props.label} />;
  return (
    <div className="form-cell">
      <Widget {...props} recordOnChange={recordOnChange} isCell />
    </div>
  );
}

const templateOfRows: WidgetSettings = {
  serviceName,
  code: { kind: 'form', label: ['模板名称', 'Template'], isComputed: true },
};

/** A table that asks what the fields of another template ask. */
export const TableRefDocumentWidget = widget<Answer[]>({
  title: ['另一模板的填写表', 'Table from another template'],
  settings: templateOfRows,
  draw: (control) => <TemplateTable control={control} />,
  keepsControl: true,
  isWide: true,
  aliases: [
    'LeasePackageTableRefWidget',
    'CustIndustryAccessWidget',
    'LaundermoneyRiskGradeWidget',
    'AfterRentCheckWidget',
  ],
});

/** The same table over values that the form, or its reference data, hold under the names of the fields. */
export const TableRefDocumentRefValueWidget = widget<Answer[]>({
  title: ['引用取值的填写表', 'Table with referenced values'],
  settings: templateOfRows,
  // A value of the form wins even if it is 0, false or empty text; only null and undefined fall
  // through to the reference data.
  draw: (control) => (
    <TemplateTable
      control={control}
      shownValue={(name, { rootFormData, refData }) => rootFormData[name] ?? refData[name]}
    />
  ),
  keepsControl: true,
  isWide: true,
  // The cells are read-only here, so a user could never satisfy a demand for answers.
  isRequired: () => false,
  reads: 'all',
});

/**
 * Pairs, unlike an object, can hold two equal keys or an empty one while the user is still typing.
 */
type Entry = readonly [key: string, value: unknown];
type TextMap = Record<string, unknown>;

/** Keeps the order and the unfinished rows of the user; the field holds those with a key. */
class MapEditor extends Component<{ control: Control<TextMap> }, { entries: readonly Entry[]; from: unknown }> {
  /**
   * from remembers the value that the entries were read from or last written as.
   */
  override state = { entries: entriesOf(this.props.control.value), from: this.props.control.value };

  /**
   * Compares by identity: the same object keeps the entries with their unfinished rows, another
   * one replaces them, even if its content is equal.
   */
  static getDerivedStateFromProps({ control: { value } }: { control: Control<TextMap> }, { from }: { from: unknown }) {
    return value === from ? null : { from: value, entries: entriesOf(value) };
  }

  /**
   * Each edit and deletion passes through here with the full new list of entries.
   */
  private take(entries: readonly Entry[]): void {
    const { change, setProblem } = this.props.control;
    const map = Object.fromEntries(entries.filter(([key]) => key));
    // Wholly blank rows aren't counted. The entries a = 1, a = 2 and an empty key with 3 make the
    // map { a: 2 }: three filled entries against one key, so the problem is set.
    const isComplete = entries.filter(([key, value]) => key || value).length === Object.keys(map).length;
    setProblem(isComplete ? undefined : trStr('每一项都需要自己的键', 'Every entry needs a key of its own'));
    // from is set to the new map so that its return as the field's value doesn't rebuild the
    // entries. Both calls must end in the same render, as in an event handler:
    // getDerivedStateFromProps also runs after setState, and with the old value still in the props
    // it would bring back the old entries.
    this.setState({ entries, from: map });
    change(map);
  }

  override render(): ReactNode {
    const { disabled } = this.props.control;
    const { entries } = this.state;
    // with copies the list and leaves the state untouched. Adding a row skips take: a blank pair
    // has nothing to store, and as from stays the same, the row isn't dropped.
    const change = (at: number, entry: Entry) => this.take(entries.with(at, entry));
    return (
      <div className="form-map">
        {entries.map(([key, value], at) => (
          <div key={at}>
            <Input
              value={key}
              disabled={disabled}
              placeholder={trStr('键', 'Key')}
              status={key && entries.some(([other], place) => other === key && place !== at) ? 'error' : undefined}
              onChange={({ target }) => change(at, [target.value, value])}
            />
            <Input
              value={textOf(value)}
              disabled={disabled}
              placeholder={trStr('值', 'Value')}
              onChange={({ target }) => change(at, [key, target.value])}
            />
            <Button
              type="text"
              icon={<DeleteOutlined />}
              aria-label={trStr('删除', 'Delete')}
              disabled={disabled}
              onClick={() => this.take(entries.toSpliced(at, 1))}
            />
          </div>
        ))}
        {!disabled && (
          <Button
            type="dashed"
            icon={<PlusOutlined />}
            onClick={() => this.setState({ entries: [...entries, ['', '']] })}
          >
            {trStr('新增', 'Add')}
          </Button>
        )}
      </div>
    );
  }
}

const entriesOf = (map: TextMap | undefined): Entry[] => Object.entries(map ?? {});

/** What the user doesn't touch keeps its type. */
const textOf = (value: unknown): string => (typeof value === 'string' ? value : JSON.stringify(value));

/**
 * Serves both the drawn and the plain text: { a: 1, b: 'x' } gives the lines "a: 1" and "b: x".
 */
const mapText = (map: TextMap | undefined): string =>
  entriesOf(map)
    .map(([key, value]) => `${key}: ${textOf(value)}`)
    .join('\n');

export const KeyValueMapWidget = widget<TextMap>({
  title: ['键值对', 'Names with values'],
  draw: (control) => <MapEditor control={control} />,
  asText: (map) => <span className="form-lines">{mapText(map)}</span>,
  plainText: mapText,
  isEmpty,
});
