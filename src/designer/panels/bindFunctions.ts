/** Rows that stand in a list of a node: field-change processors, buttons, rules. */
interface Rows<R> {
  rows: readonly R[];
  /** Takes the whole new list. */
  change: (rows: R[]) => void;
  /** Lets the user fill in a row, beginning with a copy of one. What is confirmed goes to `keep`. */
  ask: (row: R | undefined, keep: (row: R) => void) => void;
  /** Rows that run in order keep their places; others go to the end when they are edited. */
  keepsPlace?: boolean;
}

/** What the buttons of a list of rows do. A row is known by itself: another may say the same. */
export function bindFunctions<R extends object>({ rows, change, ask, keepsPlace }: Rows<R>) {
  const others = (row: R) => rows.filter((one) => one !== row);
  return {
    handleAdd: () => ask(undefined, (added) => change([...rows, added])),
    handleEdit: (row: R) =>
      ask(row, (edited) =>
        change(keepsPlace ? rows.map((one) => (one === row ? edited : one)) : [...others(row), edited]),
      ),
    handleDelete: (row: R) => change(others(row)),
  };
}
