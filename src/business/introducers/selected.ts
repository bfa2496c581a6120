import { isPhone } from '@/core/device';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { ListRow, QueryListHandle } from '@/lists/contract';

/** The rows that the user has selected; asks for some when there are none. */
export function selectedIn(list: QueryListHandle): readonly ListRow[] {
  const { selectedRows } = list.state;
  if (!selectedRows.length) {
    // The cards of a phone get their boxes only now.
    if (isPhone()) list.changeSelectingMode(true);
    message.warning(trStr('请先勾选记录！', 'Select records first!'));
  }
  return selectedRows;
}
