/** Records inside the document, drawn as a list of their own and edited in place. */
import { cloneDeep, memoize } from 'lodash-es';
import { Component, Fragment, type ReactNode } from 'react';
import { configOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import type { DocumentContent, FormValues } from '@/core/documents';
import { generateId } from '@/core/ids';
import { signedInUser } from '@/core/user';
import { getDefaultValue } from '@/core/utils';
import { isEmptyValue } from '@/core/values';
import type { Control, InnerList, WidgetProps } from '@/engine/contract';
import { labelOf } from '@/engine/formItem';
import { earlierValueOf, widget } from '@/engine/frame';
import { doMapValues } from '@/engine/mapping';
import { getSchemaValue } from '@/engine/schemaValue';
import { exportToXlsx } from '@/files/workbook';
import { registerList } from '@/forms/widgets/parts/page';
import { functionOf } from '@/forms/widgets/parts/settings';
import type { ListHandle, ListRow, RowKey, WrapColumns } from '../contract';
import EmbeddedList from '../EmbeddedList';
import { withRemoved } from '../earlierRows';

type Rows = readonly FormValues[];

export const SysDocumentListWidget = widget<Rows>({
  title: ['子表', 'Rows with a form of their own'],
  settings: {
    noAddButton: { kind: 'switch', label: ['不能新增', "Rows can't be added"] },
    noRemoveButton: { kind: 'switch', label: ['不能删除', "Rows can't be removed"] },
    wrapColumns: {
      kind: 'function',
      label: ['列处理函数', 'Changes the columns'],
      hint: [
        '页面提供的函数；未设置时用 $refData.wrapColumns',
        'A function of the page; $refData.wrapColumns if none is set',
      ],
    },
    showsRow: {
      kind: 'function',
      label: ['显示哪些行', 'Which rows are shown'],
      hint: [
        '页面提供的函数，未设置时用 $refData.showsRow；其余行照常保存',
        'A function of the page, $refData.showsRow if none is set; the other rows stay and are saved',
      ],
    },
    isSelectableReadonly: { kind: 'switch', label: ['只读时可勾选', 'Rows can be ticked where they are only read'] },
  },
  draw: (control) => <InnerRows {...control} />,
  isWide: true,
  labelAbove: true,
  keepsControl: true,
  // The rows' own defaults go with the list's.
  without: ['default'],
});

/** The list's form of each row; the same as long as the row is, so that only changed rows are drawn again. */
const listRows = new WeakMap<FormValues, ListRow>();

/**
 * The cache goes by object identity, so a row that is replaced by a changed copy gets a new list
 * form, while an untouched one keeps its own. The rows themselves must therefore never be changed
 * in place.
 */
function asListRow(row: FormValues): ListRow {
  const known = listRows.get(row);
  if (known) return known;
  // A row with `uniqueId` 7 and no `id` is known to the list as '7'. One with neither gets a fresh
  // id, which lasts only as long as this very object is kept in the cache.
  const id = String(row.id ?? row.uniqueId ?? freshId());
  const isSum = row._sum === true;
  const listRow: ListRow = {
    id,
    uniqueId: String(row.uniqueId ?? id),
    content: { formData: row },
    ...(isSum && { _sum: true }),
  };
  listRows.set(row, listRow);
  return listRow;
}

const freshId = () => generateId(signedInUser().currentUser?.id, 'row', 0);

/**
 * Stands between the form's value, an array of plain records, and the embedded list, which wants
 * rows with an id and content. Rows go down through `drawn`; what the user does comes back through
 * `onCreate`, `onModify` and `onRemove`, each of which builds a new array and hands it to
 * `change`. No rows are edited in a state of its own.
 */
class InnerRows extends Component<Control<Rows>> implements InnerList {
  readonly path = this.props.props.path;
  private list: ListHandle | null = null;
  /**
   * The last result of `drawn`, with the inputs it was made from.
   */
  private given?: { from: readonly unknown[]; rows: ListRow[]; earlier?: ListRow[] };

  override componentDidMount(): void {
    const { props } = this.props;
    // Registered before the early return below, so that a list which is only read is known to the
    // page too.
    props.refData._rootComponent?.innerLists.add(this);
    if (props.readonlyPage || props.auditFormData?.id) return;
    // Rows that are there are completed one by one; only an empty list takes the default of the
    // whole list.
    const rows = this.rows.length ? withRowDefaults(this.rows, props) : (props.value_defaultValue_null as Rows);
    // `withRowDefaults` hands back the same array when nothing was lacking, so the form hears of a
    // change only if there is one.
    if (rows?.length && rows !== this.rows) this.props.report(rows);
  }

  override componentWillUnmount(): void {
    this.props.props.refData._rootComponent?.innerLists.delete(this);
  }

  /**
   * Without a mounted list this resolves to undefined, just as `countWrong` gives 0 and `mendRow`
   * false.
   */
  validateList = async (): Promise<string[] | undefined> => this.list?.validateList();

  countWrong = (): number => this.list?.countWrong() ?? 0;

  /**
   * The row has to be the object held in the value: a copy without ids would get a fresh id that
   * the list doesn't know.
   */
  mendRow = (row: FormValues): boolean => this.list?.mendRow?.(asListRow(row)) ?? false;

  override render(): ReactNode {
    const { props, disabled, config } = this.props;
    return (
      <EmbeddedList
        ref={this.keepList}
        getSchema={this.getSchema}
        initListData={this.drawn.rows}
        onCreate={this.onCreate}
        onModify={this.onModify}
        onRemove={this.onRemove}
        offered={this.offered(props.refData.page)}
        readonlyPage={disabled}
        hideSelection={(disabled && !config.isSelectableReadonly) || this.hasNothingForSelected}
        noAddButton={Boolean(config.noAddButton)}
        noRemoveButton={Boolean(config.noRemoveButton)}
        historyDocument={this.drawn.earlier}
        wrapColumns={(functionOf(props, 'wrapColumns') as WrapColumns | undefined) ?? props.refData.wrapColumns}
        setPanelExtra={props.setPanelExtra && this.setPanelExtra}
        refData={props.refData}
        rootFormData={props.rootFormData}
        widgetData={props}
        taskGuideData={props.taskGuideData}
        taskGuideContextId={props.taskGuideContextId}
      />
    );
  }

  /**
   * Kept as a field so that the ref stays the same function; with a new one at each render React
   * would call it with null and then with the list again.
   */
  private readonly keepList = (list: ListHandle | null): void => {
    this.list = list;
    registerList(this.props.props, list);
  };

  /**
   * Ticking rows serves removal and the list's own buttons; with neither there is nothing to tick
   * them for.
   */
  private get hasNothingForSelected(): boolean {
    return Boolean(this.props.config.noRemoveButton) && !this.getSchema().listSchema?.buttons?.length;
  }

  private readonly getSchema = (): DocumentSchema => this.props.props.schema.items as DocumentSchema;

  private readonly setPanelExtra = (buttons: ReactNode): void => {
    const { setPanelExtra, label } = this.props.props;
    setPanelExtra?.([<Fragment key={label}>{buttons}</Fragment>]);
  };

  /** The newest rows, whatever was drawn last. */
  private get rows(): Rows {
    const { value } = this.props.props;
    return Array.isArray(value) ? (value as Rows) : NO_ROWS;
  }

  /** What the list draws: the same as before until something has changed, since it asks anew for other rows. */
  private get drawn(): { rows: ListRow[]; earlier?: ListRow[] } {
    const { props, disabled } = this.props;
    // With a history document but no earlier value this is an empty array, not undefined, so there
    // is still an `earlier` to compare with.
    const before = props.historyDocument && (earlierValueOf<Rows>(props) ?? NO_ROWS);
    const shows =
      functionOf(props, 'showsRow') ?? (props.refData.showsRow as (() => boolean) | undefined) ?? (() => true);
    // These three are compared by identity, and the rows are filtered and converted again only
    // when one of them differs.
    const from = [this.rows, before, disabled];
    if (!this.given || from.some((part, at) => part !== this.given?.from[at])) {
      const shown = (rows: Rows) => rows.filter((row) => shows(row)).map(asListRow);
      const rows = shown(this.rows);
      const earlier = Array.isArray(before) ? shown(before as Rows) : undefined;
      // Removed rows are brought in only where the list is disabled and has earlier rows; an
      // editable list gets just its present ones.
      this.given = { from, rows: disabled && earlier ? withRemoved(rows, earlier) : rows, earlier };
    }
    return this.given;
  }

  private readonly onCreate = ({ formData }: DocumentContent): string => {
    // The new id is spread last below, so it replaces an `id` or `uniqueId` that came with the
    // form data, as with a copied record.
    const id = freshId();
    this.props.change([...this.rows, { ...formData, id, uniqueId: id }]);
    return id;
  };

  private readonly onModify = (id: string, { formData }: DocumentContent): void => {
    const isMeant = (row: FormValues) => asListRow(row).id === id;
    // The order matters: a `uniqueId` of the row or the form wins over the one put first, while
    // `id` comes last and can't be changed by the form. Row {uniqueId: 'a', x: 1} with form data
    // {x: 2} becomes {uniqueId: 'a', x: 2, id: 'a'}.
    this.props.change(this.rows.map((row) => (isMeant(row) ? { uniqueId: id, ...row, ...formData, id } : row)));
  };

  private readonly onRemove = (ids: readonly RowKey[]): void => {
    // Keys may be numbers, but ids in the list are strings, so both sides are compared as strings.
    const removed = new Set(ids.map(String));
    const stays = (row: FormValues) => {
      const { id = '', uniqueId = '' } = asListRow(row);
      return !removed.has(id) && !removed.has(uniqueId);
    };
    // Filters the whole value, not what is drawn, so rows hidden by `showsRow` stay.
    this.props.change(this.rows.filter(stays));
  };

  private readonly onExport = async (): Promise<void> => {
    const { props } = this.props;
    // An empty setting falls back to the label too, because of `||`.
    const setting = (name: string) =>
      getSchemaValue<string>(this, props.schema, `items.listSchema.exportExcelConfig.${name}`) || labelOf({ ...props });
    // Takes the whole value, including rows that `showsRow` hides.
    const part = ['innerList', undefined, { props: { value: this.rows, schema: props.schema } }] as const;
    await exportToXlsx(setting('fileName'), [setting('sheetTitle'), part]);
  };

  /** Buttons and expressions of the list reach the page around the form by this name. */
  private readonly offered = memoize((page: unknown) => ({
    onExport: this.onExport,
    ...(page !== undefined && { page }),
  }));
}

/**
 * One shared array: a new one at each reading would look like a change to `drawn`.
 */
const NO_ROWS: Rows = [];

/** Fills what the rows of a new document lack; the same rows when they lack nothing. */
function withRowDefaults(rows: Rows, props: WidgetProps<Rows>): Rows {
  const fields = Object.entries(props.schema.items?.properties ?? {});
  let isChanged = false;
  const filled = rows.map((row) => {
    const missing: FormValues = {};
    for (const [name, field] of fields) {
      // Only a key that is absent is filled; one that holds null or an empty string stays. If two
      // fields bring the same key, the later field wins.
      for (const [key, value] of Object.entries(defaultsOf(name, field, props)))
        if (!(key in row)) missing[key] = value;
    }
    if (!Object.keys(missing).length) return row;
    isChanged = true;
    return { ...row, ...missing };
  });
  return isChanged ? filled : rows;
}

/** A field may bring the values of a whole record, or its own. */
function defaultsOf(name: string, field: FieldSchema, props: WidgetProps<Rows>): FormValues {
  const config = configOf(field);
  const { defaultRecord, defaultRecordFormData, defaultValue } = config;
  // A default record wins over `defaultValue`; bare form data is first wrapped into the shape of a
  // record.
  const record = defaultRecord ?? (defaultRecordFormData && { content: { formData: defaultRecordFormData } });
  if (record) {
    // Works on a copy, so that the record in the template stays as it is for the next row.
    const item = getDefaultValue(cloneDeep(record), props) as Parameters<typeof doMapValues>[0]['item'];
    return doMapValues({ ...(config as object), item });
  }
  // An empty default gives no key at all, so it doesn't count as something the row lacks.
  return isEmptyValue(defaultValue) ? {} : { [name]: getDefaultValue(defaultValue, props) };
}
