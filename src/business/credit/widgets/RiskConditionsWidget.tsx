/*
 * Lists the conditions held in the form's value and writes the ticks back as `select` on each row.
 * Rows are neither added nor removed here, so the conditions must be in the value beforehand.
 */
import { InnerTable } from '@/components/table/InnerTable';
import { trStr } from '@/core/utilsI18n';
import { widget } from '@/engine/frame';
import type { Condition } from '../reporting/merging';

interface Row extends Condition {
  conditions?: string;
}

/** Conditions of a report: the author ticks those that are set. */
export const RiskConditionsWidget = widget<readonly Row[]>({
  title: ['风控条件勾选', 'Conditions to be ticked'],
  draw: ({ value = [], disabled, change }) => (
    <InnerTable<Row>
      rowKey="id"
      dataSource={value}
      columns={[{ dataIndex: 'conditions', title: trStr('条件', 'Condition') }]}
      rowSelection={{
        selectedRowKeys: value.filter(({ select }) => select).map(({ id }) => id),
        getCheckboxProps: ({ conditions }) => ({ disabled, 'aria-label': conditions }),
        // Every row gets an explicit true or false: with the keys ['b'], row a becomes false and
        // row b true.
        onChange: (keys) => change(value.map((row) => ({ ...row, select: keys.includes(row.id) }))),
      }}
    />
  ),
  isWide: true,
  labelAbove: true,
  keepsControl: true,
});
