import type { Action } from '@/components/Actions';
import { RowActions } from '@/components/table/RowActions';
import { trStr } from '@/core/utilsI18n';
import type { ListColumn, ListRow } from '@/lists/contract';
import { OPERATION } from './columns';

/** The last column, with what can be done with a row. A row of sums has nothing there. */
export const actionsColumn = <R extends object = ListRow>(
  width: number,
  actionsOf: (row: R) => readonly Action[],
): ListColumn => ({
  key: OPERATION,
  title: trStr('操作', 'Actions'),
  width,
  fixed: 'right',
  render: (_, row) => !row._sum && <RowActions actions={actionsOf(row as R)} isFoldedOnPhone />,
});
