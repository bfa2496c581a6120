/*
 * Draws the same 200 rows and 20 columns in two ways, once with columns generated from a schema
 * and shown by StandardTable, and once with a hand-written antd Table, so that the two can be
 * timed side by side. The schema and the rows are built when the module loads, and both sides read
 * the same rows. The hand-written columns repeat the titles, the widths and the two buttons at the
 * end, so a change to the schema has to be made there too.
 */
import { DeleteOutlined, EditOutlined } from '@ant-design/icons';
import { Table } from 'antd';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import { StandardTable } from '@/components/table/StandardTable';
import { numFormat } from '@/core/money';
import { generateColumnsFromSchema } from '@/engine';
import { loadWidgets } from '@/engine/registry';
import type { ListRow } from '@/lists/contract';
import { generateColSpanInDataSource } from '@/lists/merging';
import type { Bench } from './bench';

const NAMES = Array.from({ length: 20 }, (_, at) => `field${at}`);
/**
 * True for columns 3, 7, 11, 15 and 19. The schema, the values and the hand-written columns all
 * ask this, so the three agree on where numbers stand.
 */
const isAmount = (at: number) => at % 4 === 3;

const field = (at: number): FieldSchema => ({
  type: isAmount(at) ? 'number' : 'string',
  description: `列 ${at}`,
  orderNum: at + 1,
  uiSchema: {
    uiWidget: {
      widgetName: isAmount(at) ? 'InputNumberWidget' : at % 4 === 2 ? 'DateWidget' : 'InputWidget',
      uiConfig: {
        width: 110,
        ...(isAmount(at) && { precision: 2 }),
        // A column whose cells look at their values, as work lists have them.
        ...(at === 0 && { tdStyleConfig: ["value == '值 5-0'", { color: 'red' }] }),
      },
    },
  },
});

const schema: DocumentSchema = {
  type: 'object',
  properties: Object.fromEntries(NAMES.map((name, at) => [name, field(at)])),
  listSchema: {
    displayColumns: Object.fromEntries(NAMES.map((name) => [name, {}])),
    operationColumnConfig: { delete: { showExpression: 'true' } },
  },
};

/**
 * Row 13 gives 13003 in column 3 and 2024-02-07 in column 6, as 13 % 12 + 1 is 2. Row 5 gives "值
 * 5-0" in column 0, the one cell that meets the condition in `tdStyleConfig`.
 */
const valueAt = (row: number, at: number) => {
  if (isAmount(at)) return row * 1000 + at;
  return at % 4 === 2
    ? `2024-${String((row % 12) + 1).padStart(2, '0')}-${String((at % 28) + 1).padStart(2, '0')}`
    : `值 ${row}-${at}`;
};
const rows: ListRow[] = Array.from({ length: 200 }, (_, row) => ({
  id: `${row}`,
  uniqueId: `${row}`,
  content: { formData: Object.fromEntries(NAMES.map((name, at) => [name, valueAt(row, at)])) },
}));

/**
 * The page size equals the number of rows; with a smaller one the tables would draw just part of
 * them.
 */
const pagination = { current: 1, pageSize: 200, total: 200 };

function Ours() {
  const nothing = () => undefined;
  const state = { schema, refData: {}, dataSource: rows };
  const list = { props: {}, state, onModify: nothing, onRemove: nothing } as never;
  return (
    <StandardTable
      columns={generateColumnsFromSchema(schema, list)}
      data={{ pagination }}
      dataSourceWithColSpanFlag={generateColSpanInDataSource({ dataSource: rows, schema, pagination })}
      rowKey="uniqueId"
      checked
    />
  );
}

const operations = {
  key: 'operations',
  title: '操作',
  width: 90,
  render: () => (
    <>
      <button type="button" title="编辑">
        <EditOutlined />
      </button>
      <button type="button" title="删除">
        <DeleteOutlined />
      </button>
    </>
  ),
};

/**
 * An empty `rowSelection` is enough to give antd's table its checkbox column, which the `tick`
 * selector needs on this side as well.
 */
const ByHand = () => (
  <Table
    bordered
    size="small"
    rowKey="uniqueId"
    dataSource={rows}
    pagination={pagination}
    rowSelection={{}}
    columns={[
      ...NAMES.map((name, at) => ({
        key: name,
        title: `列 ${at}`,
        width: 110,
        dataIndex: ['content', 'formData', name],
        ...(isAmount(at) && { align: 'right' as const, render: (value: number) => numFormat(value) }),
      })),
      operations,
    ]}
  />
);

/** A page of 200 rows and 20 columns against the kit's plain table with the same cells. */
export const bench: Bench = {
  name: 'list',
  prepare: () => loadWidgets(schema),
  ours: () => <Ours />,
  byHand: () => <ByHand />,
  tick: 'tbody input[type=checkbox]',
  isScrolled: true,
};
