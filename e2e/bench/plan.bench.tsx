/*
 * Times typing into a repayment plan of 360 rows, once with EditableRows, whose rows live in React
 * state, and once with uncontrolled inputs in a plain table. Both sides start from the same rows
 * and columns, made when the module loads. The bench brings its own `type`, which enters an amount
 * and presses Enter.
 */
import { useState } from 'react';
import { addRow, changeRow } from '@/business/schedules/planRows';
import type { AgreedRow } from '@/business/schedules/terms';
import { type EditableColumn, EditableRows } from '@/components/EditableRows';
import { type Bench, write } from './bench';

const TERMS = 360;

let first: AgreedRow[] = [];
for (let term = 1; term <= TERMS; term += 1) first = addRow(first);

const columns: EditableColumn<AgreedRow>[] = [
  { field: 'startTerm', title: '开始期数', kind: 'whole', width: 70 },
  { field: 'endTerm', title: '结束期数', kind: 'whole', width: 70 },
  { field: 'agreedPrincipal', title: '约定每期还本金额', kind: 'amount', width: 146 },
  { field: 'agreedInterest', title: '约定每期还息金额', kind: 'amount', width: 146 },
];

/**
 * Changes go through the updater form of `setRows`, so each builds on the latest rows even if
 * several arrive before the next draw.
 */
function Ours() {
  const [rows, setRows] = useState(first);
  return (
    <div style={{ display: 'flex', height: 800 }}>
      <EditableRows
        label="plan"
        columns={columns}
        rows={rows}
        keyOf={({ key }) => key}
        onChange={(row, field, value) => setRows((before) => changeRow(before, row.key, { [field]: value }))}
        onRemove={() => undefined}
      />
    </div>
  );
}

/** Plain inputs, each of which the browser keeps. */
const ByHand = () => (
  <div style={{ height: 800, overflow: 'auto' }}>
    <table>
      <tbody>
        {first.map((row) => (
          <tr key={row.key}>
            {columns.map(({ field }) => (
              <td key={field}>
                <input defaultValue={String(row[field])} />
              </td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  </div>
);

/** 360 terms: an amount, and Enter, which leads to the next term. */
export const bench: Bench = {
  name: 'plan',
  ours: () => <Ours />,
  byHand: () => <ByHand />,
  typeInto: 'td:nth-last-child(-n + 2) input',
  type: (input) => {
    input.focus();
    // The clock serves as the amount, so an input gets a new value when it is typed into again.
    write(input, String(Math.round(performance.now())));
    // The event has to bubble, because React listens at the root of the tree and not at the input.
    input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }));
    input.blur();
  },
  isScrolled: true,
};
