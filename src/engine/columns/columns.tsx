/** The columns of a list, from its schema. Load the schema's widgets first (`loadWidgets`), since cells show their texts. */
import { DeleteOutlined, EditOutlined, EyeOutlined } from '@ant-design/icons';
import type { CSSProperties, ReactNode, TdHTMLAttributes } from 'react';
import { configOf, widgetNameOf } from '@/admin/templates/fields';
import type { ColumnGroup, DocumentSchema, FieldSchema } from '@/admin/templates/types';
import { BusyButton } from '@/components/BusyButton';
import { endingInside } from '@/components/table/layout';
import { evaluateRule, findPropValue, orElse } from '@/core/expressions';
import { getColumnWidth, trStr } from '@/core/utilsI18n';
import { isNumberText } from '@/core/values';
import type { ListColumn, ListHandle, ListProps, ListRow } from '@/lists/contract';
import { labelOf } from '../formItem';
import { getSchemaValue } from '../schemaValue';
import { getReadonlyPage, isAskedByRule, isMust, isShowField } from '../shown';
import { isRequired, ListCell } from './cells';
import { type ColumnField, generateDataIndexesInSchema } from './columnFields';

/** What the builder asks of a list; a list that lacks an action offers no button for it. */
export type ColumnList = Pick<ListHandle, 'props' | 'state'> &
  Partial<Pick<ListHandle, 'onModify' | 'onRemove' | 'onDetail' | 'onCellChanged' | 'rowKey'>> & {
    /** False where there is no form that a row could open in. */
    readonly hasForm?: boolean;
  };

/** The columns in which a row is worked on. Screens find them by these keys to put something else there. */
export const SELECTION = 'Select';
export const OPERATION = 'Oper';

interface ColumnOptions {
  /** Cells are inputs, unless `editableInList` of their field says otherwise. A `RowsForm` must stand around the table. */
  isEditable?: boolean;
  /** Cells only show their values, whatever the fields say: each row opens its form. */
  areCards?: boolean;
}

export function generateColumnsFromSchema(
  schema: DocumentSchema,
  list: ColumnList,
  options: ColumnOptions = {},
): ListColumn[] {
  const fields = generateDataIndexesInSchema(schema).filter((field) =>
    isShowField({ ...list.props, schema: field, refData: list.state.refData }, list),
  );
  const columns = mergeColumns({
    mergeColumns: schema.listSchema?.mergeColumns,
    columns: fields.map((field) => fieldColumn(field, schema, list, options)),
  });
  const { onPopupSelect } = list.props;
  const selection = onPopupSelect ? [selectionColumn(onPopupSelect, list.props)] : [];
  const isTyped = !options.areCards && isTypedInCells(schema, fields, options.isEditable);
  const operations = hasOperations(schema, list) ? [operationColumn(schema, list, isTyped)] : [];
  return [...selection, ...columns, ...operations];
}

/** Puts columns under common headers; those that no header takes follow in their order. */
export function mergeColumns({
  mergeColumns: groups,
  columns,
}: {
  mergeColumns?: readonly ColumnGroup[];
  columns: ListColumn[];
}): ListColumn[] {
  if (!groups) return columns;
  const left = [...columns];
  const take = (group: ColumnGroup): ListColumn[] => {
    if (typeof group !== 'string') {
      const title = typeof group.title === 'string' ? trStr(group.title) : group.title;
      return [{ ...group, title, key: group.key ?? group.title ?? '', children: group.children?.flatMap(take) }];
    }
    const at = left.findIndex(({ key }) => key === group);
    return at < 0 ? [] : left.splice(at, 1);
  };
  return [...groups.flatMap(take), ...left];
}

function fieldColumn(
  field: ColumnField,
  rootSchema: DocumentSchema,
  list: ColumnList,
  { isEditable = false, areCards }: ColumnOptions,
): ListColumn {
  const { name, dataIndex } = field;
  const config = configOf(field);
  const title = labelOf({ schema: field, label: name });
  const width = widthOf(field, title);
  const staysInCell = Boolean(config.linkConfig?.showLinkExpression) || widgetNameOf(field) === 'FileUploadWidget';
  const styles = stylePairs(config.tdStyleConfig);
  const ending = endingInside(width);
  const align = config.align ?? (field.type === 'number' ? 'right' : undefined);
  const isReadonly = getReadonlyPage(list, { schema: rootSchema });
  const canEdit = (row: ListRow) =>
    !isReadonly &&
    !areCards &&
    !row._sum &&
    (getSchemaValue<boolean>(withRow(list, row), config, 'editableInList') ?? isEditable);
  const isAsked = isMust({ schema: field }, isRequired(name, list)) || isAskedByRule({ schema: field });
  const { dataSource: rows = [] } = list.state;

  return {
    key: name,
    title,
    isRequired: isAsked && (rows.length ? rows : [{} as ListRow]).some(canEdit),
    dataIndex,
    width,
    align,
    rootSchema,
    needTotal: Boolean(config.needTotal),
    render: (value, row) => <ListCell field={field} list={list} row={row} value={value} isEditable={canEdit(row)} />,
    onCell: (row) => {
      const value = findPropValue(row, dataIndex);
      const scope = { ...withRow(list, row), value, column: row, schema: field };
      const holds = styles.findLast(([condition]) => orElse(false, () => Boolean(evaluateRule(condition, scope))));
      const cell: TdHTMLAttributes<HTMLTableCellElement> = {
        rowSpan: row[`_rowSpan_${name}`] as number | undefined,
        style: {
          ...ending,
          ...(isNumberText(value) && { maxWidth: undefined }),
          textAlign: align,
          ...(row.__color ? { background: row.__color } : undefined),
          ...(row.disabled === true ? { color: 'var(--ant-color-text-disabled)' } : undefined),
          ...holds?.[1],
        },
      };
      return staysInCell || canEdit(row) ? { ...cell, onClick: (event) => event.stopPropagation() } : cell;
    },
  };
}

/** Neither a short English title nor a missing width makes the column narrower than its values need. */
function widthOf(field: ColumnField, title: string): number | string {
  const config = configOf(field);
  // Amounts have room for "100,000,000.00", and days for all their figures, whatever the font.
  const isAmount = field.type === 'number' && config.precision;
  const defaultWidth = isAmount ? 130 : widgetNameOf(field) === 'DateWidget' ? 108 : 100;
  const width = getColumnWidth({ uiConfig: config, title, defaultWidth });
  return config.enWidth ? width : Math.max(Number(width), Number(config.width || defaultWidth)) || width;
}

/** The setting holds conditions and styles in turn; of several that hold the last one counts. */
const stylePairs = (config: readonly unknown[] = []): [condition: string, style: CSSProperties][] =>
  config.flatMap((condition, at) =>
    at % 2 === 0 && typeof condition === 'string' ? [[condition, config[at + 1] as CSSProperties]] : [],
  );

const withRow = ({ props, state }: ColumnList, row: ListRow) => ({ props, state, row });

const hasOperations = ({ listSchema }: DocumentSchema, { props, hasForm = true }: ColumnList) =>
  !props.hideOperationColumn &&
  !listSchema?.hideOperationColumn &&
  (hasForm || Boolean(listSchema?.operationColumnConfig?.delete));

const operationSetting = ({ listSchema }: DocumentSchema, list: ColumnList, row: ListRow, path: string): unknown =>
  getSchemaValue(withRow(list, row), listSchema, `operationColumnConfig.${path}`);

/** What the screen, the page and the template let the user do with a row; nothing when no icon opens it. */
export function accessTo(row: ListRow, schema: DocumentSchema, list: ColumnList): 'view' | 'edit' | undefined {
  const { props, state } = list;
  const isWanted = props.rowEditable?.(row);
  // Whoever answers for each row knows better than the page, though not than the step of a process that is over.
  const isReadonly = getReadonlyPage(isWanted ? { props: { ...props, readonlyPage: false }, state } : list);
  if (row.disabled === true || isWanted === false || isReadonly) return 'view';
  return operationSetting(schema, list, row, 'edit.showExpression') === false ? undefined : 'edit';
}

/** Whether the form of a row has nothing to fill in that isn't typed in the table already. */
function isTypedInCells({ properties = {} }: DocumentSchema, columns: readonly ColumnField[], isEditable = false) {
  const typed = columns.filter((column) => configOf(column).editableInList ?? isEditable).map(({ name }) => name);
  const isFilledIn = (field: FieldSchema) => {
    const { disabled, showExpression } = configOf(field);
    return widgetNameOf(field) !== 'DisplayWidget' && disabled !== true && showExpression !== 'false';
  };
  return (
    typed.length > 0 && Object.entries(properties).every(([name, field]) => typed.includes(name) || !isFilledIn(field))
  );
}

function operationColumn(schema: DocumentSchema, list: ColumnList, isTyped: boolean): ListColumn {
  // The flat records of stored queries and of other services have a key of their own.
  const keyOf = (row: ListRow) => row.uniqueId ?? list.rowKey?.(row) ?? '';
  const { onDetail, onModify } = list.hasForm === false ? {} : list;
  const icons = (row: ListRow): ReactNode[] => {
    const access = accessTo(row, schema, list);
    if (access === 'view') return [icon(<EyeOutlined />, trStr('查看', 'View'), onDetail && (() => onDetail(row)))];
    const isRemovable = Boolean(operationSetting(schema, list, row, 'delete.showExpression'));
    return [
      access === 'edit' && icon(<EditOutlined />, trStr('编辑', 'Edit'), onModify && (() => onModify(row)), isTyped),
      isRemovable && icon(<DeleteOutlined />, trStr('删除', 'Delete'), () => list.onRemove?.([keyOf(row)])),
    ];
  };
  return {
    key: OPERATION,
    title: trStr('操作', 'Actions'),
    width: 78,
    fixed: 'right',
    onCell: () => ({ onClick: (event) => event.stopPropagation() }),
    render: (_, row) => {
      if (row._sum) return null;
      const shown = icons(row).filter(Boolean);
      return shown.length
        ? shown
        : ((operationSetting(schema, list, row, 'emptyContent') as string | undefined) ?? null);
    },
  };
}

/**
 * A plain button: a page has hundreds of them, and the kit's with its tooltip would double the time of a drawing. Tab passes by
 * what only does again what can be done in the cells, and goes on with the next row.
 */
const icon = (shape: ReactNode, title: string, run: (() => void) | undefined, isPassedBy = false) =>
  run && (
    <button
      type="button"
      key={title}
      className="list-icon"
      tabIndex={isPassedBy ? -1 : undefined}
      title={title}
      aria-label={title}
      onClick={run}
    >
      {shape}
    </button>
  );

/** The column in which a row is picked. */
export function selectionColumn(pick: NonNullable<ListColumn['pick']>, { rowEditable }: ListProps): ListColumn {
  const isPickable = (row: ListRow) => rowEditable?.(row) !== false;
  return {
    key: SELECTION,
    title: trStr('选择', 'Select'),
    width: 70,
    fixed: 'left',
    pick: (row) => (isPickable(row) ? pick(row) : undefined),
    onCell: () => ({ onClick: (event) => event.stopPropagation() }),
    render: (_, row) =>
      row._sum ? null : (
        <BusyButton type="link" size="small" disabled={!isPickable(row)} onClick={() => pick(row)}>
          {trStr('选择', 'Select')}
        </BusyButton>
      ),
  };
}
