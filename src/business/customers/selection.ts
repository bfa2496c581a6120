import { isPhone } from '@/core/device';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { ListRow, QueryListHandle } from '@/lists/contract';

/** The rows that the user has selected. Asks for some when there are none; a phone's cards have boxes to tick from then on. */
export function selectedIn(
  list: QueryListHandle,
  said = trStr('请先勾选记录！', 'Select records first!'),
): readonly ListRow[] {
  const { selectedRows } = list.state;
  if (!selectedRows.length) {
    message.warning(said);
    if (isPhone()) list.changeSelectingMode(true);
  }
  return selectedRows;
}
