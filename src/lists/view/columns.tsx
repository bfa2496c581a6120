import { sortBy, uniqBy } from 'lodash-es';
import { configOf, nameFieldOf } from '@/admin/templates/fields';
import type { DocumentSchema } from '@/admin/templates/types';
import { leavesOf } from '@/components/table/layout';
import { isPhone } from '@/core/device';
import { findPropValue } from '@/core/expressions';
import { trStr } from '@/core/utilsI18n';
import { generateColumnsFromSchema, OPERATION } from '@/engine';
import { linked } from '../columnHelpers';
import type { ColumnLink, ListColumn, ListProps, ListRow } from '../contract';
import type { ListController } from '../ListController';

export const INDEX = '_index';

interface Wanted {
  /** Number the rows. */
  isNumbered?: boolean;
  /** Rows are edited in their cells. */
  isEditable?: boolean;
  /** Whether the rows can be ordered by any column. */
  isSortable?: boolean;
}

/** The columns of the template with those that the screen adds, as the screen wants them. */
export function columnsOf(list: ListController, { isNumbered, isEditable, isSortable }: Wanted): ListColumn[] {
  const { schema } = list.state;
  if (!schema) return [];
  const { appendColumns = [], wrapColumns, link }: ListProps = list.props;
  const built = generateColumnsFromSchema(schema, list, { isEditable, areCards: isPhone() });
  const name = nameFieldOf(schema);
  const hasSetWidths = schema.listSchema?.tableConfig?.fixColumn;
  const filling = fillingOf(built, name, list.state.dataSource);
  // A box needs no more room than its neighbours.
  const areBoxes = isEditable || Boolean(configOf(schema.properties?.[filling?.key ?? '']).editableInList);
  const growing = (column: ListColumn): ListColumn => {
    if (hasSetWidths) return column;
    if (areBoxes) return { ...column, isGrowing: true };
    // Names are never cut to what a column has by default.
    const isParty = PARTY.test(column.key) && !configOf(schema.properties?.[column.key]).width;
    if ((column.key === name || isParty) && column !== filling)
      return { ...column, width: Math.max(Number(column.width) || 0, NAME) };
    return { ...column, isFilling: column === filling };
  };
  const operations = built.filter(({ key }) => key === OPERATION);
  const columns = [
    ...(isNumbered ? [indexColumn(list)] : []),
    ...inSight(built.filter(({ key }) => key !== OPERATION).map(growing), name, schema),
    ...appendColumns.map((column, at) => ({ ...column, key: column.key ?? `appended${at}` })),
    ...operations,
  ];
  const wrapped = wrapColumns?.(columns, { schema, component: list }) ?? columns;
  const complete = link ? withLink(wrapped, link, list) : wrapped;
  return isSortable ? complete.map(sortable) : complete;
}

/** Where the template has no such column, the rows are opened from one of their own. */
function withLink(columns: ListColumn[], link: ColumnLink, list: ListController): ListColumn[] {
  if (leavesOf(columns).some(({ key }) => key === link.column)) return linked(columns, link, list);
  const text = { key: link.column, render: () => trStr('查看', 'View') };
  const [opening] = linked([text], link, list);
  const render: ListColumn['render'] = (_, row, index) => !row._sum && opening?.render?.(true, row, index);
  return [...columns, { ...text, title: trStr('操作', 'Actions'), width: 72, fixed: 'right', sorter: false, render }];
}

const PARTY = /^(cust|debtor|seller|supplier|payee|guarantor|lessee|manufacturer|trader)\w*(Name|Display)$/;

/**
 * The column that gets the room that is left: the name of the customer or party, else another name, else the widest text,
 * so that boxes and numbers stay narrow. What is the same in each row needs no room.
 */
function fillingOf(built: readonly ListColumn[], name: string | undefined, rows: readonly ListRow[]) {
  const named = built.find(({ key }) => key === name);
  if (named && PARTY.test(named.key)) return named;
  const texts = built.filter(({ key, dataIndex, align }) => key !== OPERATION && dataIndex && align !== 'right');
  const byWidth = sortBy(texts, [({ key }) => !PARTY.test(key), ({ width }) => -(Number(width) || 0)]);
  const tellsApart = ({ dataIndex = '' }: ListColumn) =>
    rows.length < 2 || uniqBy(rows, (row) => findPropValue(row, dataIndex)).length > 1;
  return [...(named ? [named] : []), ...byWidth].find(tellsApart) ?? named ?? byWidth[0];
}

/** What a sheet has for the columns of a template at 1440 px, beside the menu, boxes, numbers and operations. */
const ROOM = 1080;
/** The name has this at least. */
const NAME = 216;

/** How a record stands, and its first amount, are seen without scrolling: further to the right they come behind the name. */
function inSight(columns: ListColumn[], name: string | undefined, schema: DocumentSchema): ListColumn[] {
  const configIn = ({ key }: ListColumn) => configOf(schema.properties?.[key]);
  const leaves = leavesOf(columns);
  const wanted = [
    leaves.find((column) => configIn(column).isState),
    leaves.find((column) => column.align === 'right' && configIn(column).precision),
  ];
  let end = 0;
  // Columns with a common header stay below it.
  const outside = columns.filter((column) => {
    for (const { isFilling, width } of leavesOf([column])) end += isFilling ? NAME : Number(width) || 0;
    return end > ROOM && wanted.includes(column);
  });
  const others = columns.filter((column) => !outside.includes(column));
  const behind = others.findIndex((column) => leavesOf([column]).some(({ key }) => key === name)) + 1;
  return others.toSpliced(behind, 0, ...outside);
}

const indexColumn = ({ state }: ListController): ListColumn => ({
  key: INDEX,
  title: trStr('序号', 'No.'),
  width: 44,
  align: 'right',
  onCell: () => ({ style: { textAlign: 'right', color: 'var(--ant-color-text-secondary)' } }),
  render: (_, row, index) => {
    const { current, pageSize } = state.pagination.props;
    return row._sum ? null : (current - 1) * pageSize + index + 1;
  },
});

/** Columns that show a field of the rows can order them. */
const sortable = (column: ListColumn): ListColumn =>
  column.children
    ? { ...column, children: column.children.map(sortable) }
    : { sorter: Boolean(column.dataIndex), showSorterTooltip: false, ...column };
