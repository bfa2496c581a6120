/** What stands in the cells of a list: a value as its widget reads, or the widget itself where rows are edited in place. */
import { Form, type FormInstance } from 'antd';
import { toPath } from 'lodash-es';
import { Component, type ComponentType, createRef, type ReactNode } from 'react';
import { widgetNameOf } from '@/admin/templates/fields';
import type { FormValues } from '@/core/documents';
import { findPropValue } from '@/core/expressions';
import { englishNameIn, partedIn, trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { ListHandle, ListRow } from '@/lists/contract';
import type { FormPageHandle, WidgetClass, WidgetProps } from '../contract';
import { plainText } from '../FieldText';
import { messagesIn, wrongFieldsIn } from '../kitForm';
import { DelayedWrite } from '../pendingWrites';
import { renderWidgetValue } from '../readonlyValue';
import { findWidget } from '../registry';
import { marked } from '../states';
import { sayFailed, takeBack } from '../telling';
import { isSameInVersions, renderVersionDifferentContent } from '../versions';
import type { ColumnField } from './columnFields';
import { updateCellValue } from './updateCellValue';

interface ListCellProps {
  field: ColumnField;
  list: Pick<ListHandle, 'props' | 'state'> & Partial<Pick<ListHandle, 'onCellChanged'>>;
  row: ListRow;
  value: unknown;
  isEditable: boolean;
}

export function ListCell(cell: ListCellProps): ReactNode {
  const Widget = findWidget(widgetNameOf(cell.field) ?? 'InputWidget');
  if (!Widget) return plainText(cell.value);
  if (cell.isEditable) return <EditCell {...cell} Widget={Widget as unknown as ComponentType<WidgetProps>} />;
  const { definition } = Widget as unknown as Partial<WidgetClass>;
  if (!definition) return plainText(cell.value);
  const draw = (one: ListCellProps): ReactNode => {
    const props = widgetPropsOf(one);
    const text = renderWidgetValue(
      { props },
      readable(one),
      (value) => definition.asText?.(value, props) ?? plainText(value),
    );
    return marked(props, text);
  };
  if (cell.row._removed) return isEmptyValue(cell.value) ? null : <del className="form-different">{draw(cell)}</del>;
  const earlier = earlierRowOf(cell);
  if (!earlier || !isChangedCell(cell, cell.field)) return draw(cell);
  const before = findPropValue(earlier, cell.field.dataIndex);
  const field = { props: { schema: cell.field } };
  return renderVersionDifferentContent(field, draw(cell), draw({ ...cell, row: earlier, value: before }));
}

/** A name reads in the language of the page, unless the English one has a column of its own. */
export function readable({
  field,
  list,
  row,
  value,
}: Pick<ListCellProps, 'field' | 'list' | 'row' | 'value'>): unknown {
  const [name = '', ...path] = toPath(field.dataIndex).reverse();
  const record = path.length ? findPropValue(row, path.reverse().join('.')) : row;
  const { displayColumns } = list.state.schema?.listSchema ?? {};
  return partedIn(name, englishNameIn(record ?? {}, name, displayColumns) ?? value);
}

/** The row in the version that is compared with. A new row was empty there; without an id of its own it can't be told. */
export function earlierRowOf({ list, row }: Pick<ListCellProps, 'list' | 'row'>): ListRow | undefined {
  const { historyDocument: rows } = list.props;
  const found = rows?.find(({ uniqueId }) => uniqueId === row.uniqueId);
  return found ?? (rows && row.content?.formData.id ? {} : undefined);
}

/** Whether a cell differs from the version that is compared with, or is only there. */
export function isChangedCell(place: Pick<ListCellProps, 'list' | 'row'>, { dataIndex }: ColumnField): boolean {
  const earlier = earlierRowOf(place);
  if (!earlier || place.row._removed) return Boolean(place.row._removed);
  return !isSameInVersions(findPropValue(earlier, dataIndex), findPropValue(place.row, dataIndex));
}

export function widgetPropsOf({ field, list, row, value }: ListCellProps): WidgetProps {
  const formData: FormValues = row.content?.formData ?? row;
  const rootFormData = list.props.rootFormData ?? formData;
  return {
    schema: field,
    id: `${keyOf(row)}_${field.name}`,
    label: field.name,
    path: [keyOf(row), field.name],
    value,
    formData,
    rootFormData,
    parentFormData: rootFormData,
    rootSchema: list.state.schema,
    refData: { ...list.state.refData, ...list.props.refData },
    onChange: () => undefined,
    rootOnChange: () => undefined,
  };
}

const keyOf = (row: ListRow): string => String(row.id ?? row.uniqueId ?? '');

/** The page whose form holds the list, if one does. */
const rootOf = ({ props, state }: ListCellProps['list']): FormPageHandle | undefined =>
  ({ ...state.refData, ...props.refData })._rootComponent;

/** The form around the list may have switched the check of its rows off. */
export function isRequired(name: string, list: ListCellProps['list']): boolean {
  const { isValidateListRequiredField } = rootOf(list)?.state.schema?.uiSchema?.validateConfig ?? {};
  return isValidateListRequiredField !== false && (list.state.schema?.required?.includes(name) ?? false);
}

/** What was typed into the cells of a row since the list drew it, so that two quick changes don't undo each other. */
const changesOf = new WeakMap<ListRow, FormValues>();

/** What is being written of each row of a list. */
const lines = new WeakMap<object, Map<string, Promise<unknown>>>();

/** Writes of one row stand in line: each takes the row as the one before has left it. */
function inLine(list: object, row: string, write: () => Promise<void>): Promise<void> {
  const ofList = lines.get(list) ?? new Map<string, Promise<unknown>>();
  lines.set(list, ofList);
  const turn = (ofList.get(row) ?? Promise.resolve()).then(write);
  ofList.set(
    row,
    turn.catch(() => undefined),
  );
  return turn;
}

interface EditCellProps extends ListCellProps {
  Widget: ComponentType<WidgetProps>;
}

/** Keeps what is typed to itself until the user pauses or leaves the cell: a row is written whole. */
class EditCell extends Component<EditCellProps, { draft?: { value: unknown } }> {
  override state: { draft?: { value: unknown } } = {};
  private readonly delayed = new DelayedWrite();
  /** The newest one. The state can be older: a save writes what was typed before that is drawn. */
  private draft: { value: unknown } | undefined;
  /** What this cell has changed in its row and not written yet. */
  private unwritten: FormValues = {};

  override componentWillUnmount(): void {
    this.delayed.now();
  }

  override render(): ReactNode {
    const { Widget, field, row, value, list } = this.props;
    const { draft } = this.state;
    return (
      <div className="form-cell" data-unsaved={Boolean(draft ?? row._stored) || undefined}>
        <Widget
          {...widgetPropsOf(this.props)}
          value={draft ? draft.value : value}
          isCell
          required={isRequired(field.name, list)}
          onChange={(next) => this.change({ [field.name]: next })}
          onBlur={() => this.delayed.now()}
          rootOnChange={(values) => rootOf(list)?.formChangeHandler(values)}
          recordOnChange={this.change}
          newest={this.newest}
          auditFormData={{ id: keyOf(row), uniqueId: row.uniqueId }}
        />
      </div>
    );
  }

  /** The row with what was typed and worked out in it since it was drawn. */
  private readonly newest = () => {
    const { field, list, row, value } = this.props;
    const changes = changesOf.get(row) ?? {};
    const formData: FormValues = { ...(row.content?.formData ?? row), ...changes };
    const rootFormData = rootOf(list)?.getFormData() ?? list.props.rootFormData ?? formData;
    return { value: field.name in changes ? changes[field.name] : value, formData, rootFormData };
  };

  private readonly change = (values: FormValues): void => {
    const { name } = this.props.field;
    if (name in values) {
      this.draft = { value: values[name] };
      this.setState({ draft: this.draft });
    }
    const { row } = this.props;
    changesOf.set(row, { ...changesOf.get(row), ...values });
    this.unwritten = { ...this.unwritten, ...values };
    this.delayed.later(() => inLine(this.props.list, keyOf(row), this.store));
  };

  /** What could not be stored stays in the list, whose own save tries again; and so does what was typed since. */
  private readonly store = async (): Promise<void> => {
    const { list, field, row: drawn } = this.props;
    const { draft: sent, unwritten } = this;
    this.unwritten = {};
    const row = list.state.dataSource.find((one) => keyOf(one) === keyOf(drawn)) ?? drawn;
    const formData = { ...row.content?.formData, ...changesOf.get(row), ...unwritten };
    let newRow: ListRow = { ...row, content: { ...row.content, formData } };
    const onModify = list.props.onModify as ((id: string, content: object) => unknown) | undefined;
    takeBack();
    try {
      newRow = await updateCellValue({ component: list, schema: field, row, newRow, name: field.name, onModify });
    } catch (error) {
      sayFailed(trStr('保存失败!', 'Saving failed!'), error);
      if (onModify || !list.onCellChanged) return;
      newRow = { ...newRow, _stored: row._stored ?? row.content?.formData };
    }
    if (!onModify) await list.onCellChanged?.(row, newRow);
    this.setState(({ draft }) => (draft === sent ? { draft: undefined } : null));
  };
}

/** Stands around a table whose cells are edited, and checks its rows. */
export class RowsForm extends Component<{ children: ReactNode }> {
  private readonly form = createRef<FormInstance>();

  override render(): ReactNode {
    return (
      <Form component={false} ref={this.form}>
        {this.props.children}
      </Form>
    );
  }

  /** The messages of the first of these rows that has any, or nothing. All of them show theirs. */
  async validate(rows: readonly ListRow[]): Promise<string[] | undefined> {
    const found = await Promise.all(rows.map((row) => messagesIn(this.form.current, [keyOf(row)])));
    return found.find((messages) => messages.length);
  }

  countWrong(): number {
    return wrongFieldsIn(this.form.current).length;
  }
}
