/** Settings that hold several rows, each with settings of its own. */
import type { Row } from '../rowSettings';
import type { Control } from './contract';
import { Rows } from './Rows';

/** Without rows the setting is none. */
export const RowsBox: Control = ({ value, change, ...box }) => (
  <Rows
    {...box}
    rows={Array.isArray(value) ? (value as Row[]) : []}
    change={(rows) => change(rows.length ? rows : undefined)}
  />
);

/** A record of getters, whose keys stand in their rows. */
export const RefDataBox: Control = ({ value, change, ...box }) => (
  <Rows
    {...box}
    rows={Object.entries((value ?? {}) as Record<string, object>).map(([key, call]) => ({ key, ...call }))}
    change={(rows) =>
      change(rows.length ? Object.fromEntries(rows.map(({ key, ...call }) => [String(key ?? ''), call])) : undefined)
    }
  />
);
