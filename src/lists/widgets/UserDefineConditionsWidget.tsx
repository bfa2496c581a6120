/*
 * Draws the list of query conditions from the control's value and reports an edit by handing a
 * whole new array to change. The schema of the query list found in refData gives the fields on
 * offer, the operators of a field and the widget in which its value is entered. The parts keep no
 * state of their own: FieldAndOperator and Value send up only the properties that changed, and put
 * merges them into the row at that position. While mounted, the component also keeps a check
 * registered with the root component, which names the rows that have no field.
 */
import { DeleteOutlined, PlusOutlined } from '@ant-design/icons';
import { Button, Select } from 'antd';
import { type ComponentType, useEffect } from 'react';
import { widgetNameOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import { generateId } from '@/core/ids';
import { signedInUser } from '@/core/user';
import { trField, trStr } from '@/core/utilsI18n';
import type { Control, WidgetProps } from '@/engine/contract';
import { widget } from '@/engine/frame';
import { findWidget } from '@/engine/registry';
import type { QueryListHandle } from '../contract';
import {
  firstOperator,
  getUserDefineDataType,
  getUserDefineOperations,
  searchableFields,
  WITHOUT_VALUE,
} from '../flexible/conditions';
import type { ConditionRow } from '../query/search';
import '../lists.css';

/**
 * Readonly, because the rows belong to the control: an edit builds a new array and leaves the old
 * one as it was.
 */
type Rows = readonly ConditionRow[];

/**
 * The condition rows of the flexible query. `isEditable` in the field's settings lets rows be added and changed; without
 * it only their values can be entered.
 */
export const UserDefineConditionsWidget = widget<Rows>({
  title: ['灵活查询条件', 'Conditions of the flexible query'],
  settings: { isEditable: { kind: 'switch', label: ['可编辑条件', 'Conditions can be changed'] } },
  draw: (control) => <Conditions control={control} />,
  without: ['formItem'],
  keepsControl: true,
});

function Conditions({ control }: { control: Control<Rows> }) {
  const { value, change, config, props } = control;
  // Anything but an array, such as undefined before the first condition, counts as no rows, so
  // mapping and rows.length below work.
  const rows = Array.isArray(value) ? (value as Rows) : [];
  // The list may be absent. The schema is then empty and no field is found: fixed rows show the
  // raw field name, and Value draws nothing.
  const list = props.refData._rootQueryListComponent as unknown as QueryListHandle | undefined;
  const schema = list?.state.schema ?? {};
  // Without a dependency list this runs after every render: the former check is removed and one
  // with the current props is added. With an empty list, validateList would go on judging the
  // value of the first render. The cleanup deletes the very object that was added, from the same
  // collection.
  useEffect(() => {
    const check = { path: props.path, validateList: async () => unfinished(props.value) };
    const checks = props.refData._rootComponent?.innerLists;
    checks?.add(check);
    return () => void checks?.delete(check);
  });
  // Merges the changes into a copy of one row and passes on the others as they are. With three
  // rows, put(1, { operator }) replaces just the second.
  const put = (at: number, changes: Partial<ConditionRow>) =>
    change(rows.map((row, index) => (index === at ? { ...row, ...changes } : row)));
  // The new row has ids but no fieldName, so unfinished reports it until a field is chosen. The id
  // becomes the row's key and part of the id and path of its value input.
  const add = () => {
    const id = generateId(signedInUser().currentUser?.id, 'condition', rows.length);
    change([...rows, { id, uniqueId: id }]);
  };
  return (
    <div className={config.isEditable ? 'condition-rows condition-rows-editable' : 'condition-rows'}>
      {rows.map((row, at) => (
        <div key={String(row.id ?? at)} className="condition-row">
          {config.isEditable ? (
            <FieldAndOperator schema={schema} row={row} onChange={(changes) => put(at, changes)} />
          ) : (
            <span className="condition-field">{wordsOf(schema, row)}</span>
          )}
          <Value
            schema={schema}
            row={row}
            props={props as unknown as WidgetProps}
            onChange={(changes) => put(at, changes)}
          />
          {Boolean(config.isEditable) && (
            <Button
              type="text"
              icon={<DeleteOutlined />}
              aria-label={trStr('删除', 'Delete')}
              onClick={() => change(rows.filter((_, index) => index !== at))}
            />
          )}
        </div>
      ))}
      {Boolean(config.isEditable) && (
        <Button type="dashed" icon={<PlusOutlined />} onClick={add}>
          {trStr('增加条件', 'Add a condition')}
        </Button>
      )}
    </div>
  );
}

/** What a set must not be kept with: rows that search for nothing. */
const unfinished = (rows: Rows = []): string[] =>
  rows.flatMap(({ fieldName }, at) =>
    fieldName ? [] : [trStr(`请选择第${at + 1}个条件的查询字段`, `Please select the field of condition ${at + 1}`)],
  );

interface RowProps {
  schema: DocumentSchema;
  row: ConditionRow;
  onChange: (changes: Partial<ConditionRow>) => void;
}

/**
 * Gives undefined when the schema has no such field or no properties, and callers have to cope
 * with that.
 */
const fieldOf = (schema: DocumentSchema, { fieldName = '' }: ConditionRow): FieldSchema | undefined =>
  schema.properties?.[fieldName];

/**
 * Falls back to the field's raw name when there is no description, and leaves the operator out
 * when it is not among those of the field.
 */
function wordsOf(schema: DocumentSchema, row: ConditionRow): string {
  const field = fieldOf(schema, row);
  const operator = getUserDefineOperations(field).find(({ value }) => value === row.operator);
  return `${trField(field?.description ?? row.fieldName ?? '', field)} ${operator?.label ?? ''}`;
}

function FieldAndOperator({ schema, row, onChange }: RowProps) {
  const field = fieldOf(schema, row);
  const operators = getUserDefineOperations(field);
  // Operators depend on the field, so a new field starts with its own first operator. It is looked
  // up by name because the field above is still the former one. WITHOUT_VALUE is spread first so
  // that it cannot override the two properties set here.
  const choose = (fieldName: string) => {
    onChange({ ...WITHOUT_VALUE, fieldName, operator: firstOperator(schema.properties?.[fieldName]) });
  };
  return (
    <>
      <Select
        value={row.fieldName}
        options={searchableFields(schema)}
        placeholder={trStr('查询字段', 'Field')}
        aria-label={trStr('查询字段', 'Field')}
        showSearch={{ optionFilterProp: 'label' }}
        onChange={choose}
      />
      <small>{getUserDefineDataType(field)}</small>
      <Select
        value={row.operator}
        options={operators}
        placeholder={trStr('条件', 'Condition')}
        aria-label={trStr('条件', 'Condition')}
        onChange={(operator) => onChange({ operator })}
      />
    </>
  );
}

/** The input of the field itself; a range has two. */
function Value({ schema, row, props, onChange }: RowProps & { props: WidgetProps }) {
  const field = fieldOf(schema, row);
  // A field that names no widget gets InputWidget. If the registry does not know the widget,
  // nothing is drawn.
  const Widget = findWidget(widgetNameOf(field) ?? 'InputWidget') as ComponentType<WidgetProps> | undefined;
  if (!field || !Widget) return null;
  // The props of the whole conditions control are spread first, so that the later ones replace its
  // value, path and onChange with those of a single input. For row c1 and operationValue the id is
  // c1_operationValue, and a change is written back under that same name.
  const input = (name: 'operationValue' | 'operationValue_from' | 'operationValue_to') => (
    <Widget
      {...props}
      key={name}
      schema={field}
      id={`${row.id}_${name}`}
      label={name}
      path={['conditions', String(row.id), name]}
      value={row[name]}
      required={false}
      isCell
      newest={undefined}
      onChange={(value) => onChange({ [name]: value })}
      auditFormData={{ id: 'condition' }}
    />
  );
  return (
    <div className="condition-value">
      {row.operator === 'jieyu' ? (
        <>
          {input('operationValue_from')}~{input('operationValue_to')}
        </>
      ) : (
        input('operationValue')
      )}
    </div>
  );
}
