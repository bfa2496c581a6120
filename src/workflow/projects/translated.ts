import { trStr } from '@/core/utilsI18n';
import type { ListRow } from '@/lists/contract';

/** What the definitions of processes name, and the states. */
const NAMES = ['flowName', 'activityName', 'name', 'stateName'];

/** Rows of the engine with its names in the user's language. */
export const translated = (rows: readonly ListRow[]): ListRow[] =>
  rows.map((row) => ({
    ...row,
    ...Object.fromEntries(
      NAMES.flatMap((name) => {
        const value = row[name];
        // Steps side by side stand in one text.
        return typeof value === 'string'
          ? [
              [
                name,
                value
                  .split('、')
                  .map((part) => trStr(part))
                  .join('、'),
              ],
            ]
          : [];
      }),
    ),
  }));
