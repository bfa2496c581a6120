import { isPhone } from '@/core/device';
import { message } from '@/core/notices';
import type { QueryListHandle } from '@/lists/contract';

/** Says that rows have to be selected first. The cards of a phone have boxes to tick from then on. */
export function askToSelect(list: QueryListHandle, said: string): void {
  message.warning(said);
  if (isPhone()) list.changeSelectingMode(true);
}
