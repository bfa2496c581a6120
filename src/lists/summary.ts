/*
 * Opens the summary page for one row, handing over the row, its index and the columns that show
 * values.
 */
import { leavesOf } from '@/components/table/layout';
import { navigate } from '@/core/routing/navigation';
import { OPERATION, SELECTION } from '@/engine';
import type { ListRow, QueryListHandle } from './contract';
import type { ListController } from './ListController';
import { columnsOf, INDEX } from './view/columns';

const NO_VALUES: readonly string[] = [SELECTION, OPERATION, INDEX];

/** Shows a row of a list as a card of its own. */
export function summarise(list: QueryListHandle, record: ListRow, rIndex: number, title: string): void {
  // The remaining columns keep their order and are passed on as the same objects, `render`
  // functions included.
  const columns = leavesOf(columnsOf(list as unknown as ListController, {})).filter(
    ({ key }) => !NO_VALUES.includes(key),
  );
  navigate('/App/Summary', undefined, { columns, record, rIndex, title });
}
