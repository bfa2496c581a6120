/** What is done with a single entry of a list. */
import type { MonthStart } from '@/admin/access/gates';
import { businessDate } from '@/core/clock';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { strictRequest, tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { openForm } from '@/forms/openForm';
import { changeColumn } from '@/lists/columnHelpers';
import type { ListColumn, ListRow } from '@/lists/contract';
import { isLaterMonth, isMonthOpen } from './months';
import { ENTRIES, type Entry } from './records';

export type EntryRow = ListRow & Partial<Omit<Entry, 'entryList'>>;

/** Where an entry came from is told in the user's language. */
export const withSource = (columns: readonly ListColumn[]): ListColumn[] =>
  changeColumn(columns, 'source', (column) => ({ ...column, render: (value) => trStr(String(value ?? '')) }));

/** The lines of an entry, which its form finds by number and year. */
export const openLines = async ({ documentNo, year }: Partial<Pick<Entry, 'documentNo' | 'year'>>): Promise<void> =>
  void openForm({
    code: 'accountingEntry',
    title: ['会计分录', 'Lines of the entry'],
    readonly: true,
    size: 'full',
    props: { appendData: { documentNo, year } },
  });

/** The entry that took this one back; for such an entry, the one that it took back. */
export async function openReversal({ reversedBy, reverses }: EntryRow): Promise<void> {
  try {
    const other = await strict.getDocumentById({ ...ENTRIES, id: reversedBy ?? reverses ?? '' });
    if (other) await openLines(other.content.formData);
    else message.warning(trStr('没有找到反冲凭证', 'The other entry was not found'));
  } catch (failure) {
    tellFailure(failure);
  }
}

/** Entries of open months can be moved until they are handed over. A later month is refused when it is pressed. */
export function isMovable({ postingDate = '', sendState }: EntryRow, { isOver }: MonthStart): boolean {
  const today = businessDate();
  if (Number(sendState) === 1 || postingDate.slice(0, 4) !== today.slice(0, 4)) return false;
  return isLaterMonth(postingDate, today) || isMonthOpen(postingDate, { today, isOver });
}

/** Answers whether it was moved. */
export async function moveEntry(row: EntryRow, { days, isOver }: MonthStart): Promise<boolean> {
  const { postingDate = '', documentNo, uniqueId = '' } = row;
  const today = businessDate();
  if (isLaterMonth(postingDate, today)) {
    message.warning(trStr('入账日期不可以选择以后的月份!', 'Entries can’t be posted in later months!'));
    return false;
  }
  if (!isMonthOpen(postingDate, { today, isOver })) {
    message.warning(
      trStr(
        `入账日期月初前${days}个工作日可选择上个月!`,
        `The last month is open during the first ${days} working days only!`,
      ),
    );
    return false;
  }
  const chosen = await openForm({
    code: 'postingDateAdjust',
    title: ['调整入账日期', 'Move to another day'],
    values: { documentNo, postingDate },
    isLoose: true,
  });
  if (!chosen) return false;
  try {
    const body = { postingDate: chosen.formData.postingDate };
    await strictRequest(`/api/archive/voucher/postingDate/${encodeURIComponent(uniqueId)}`, { method: 'POST', body });
    message.success(trStr('入账日期已调整', 'The entry was moved'));
    return true;
  } catch (failure) {
    tellFailure(failure);
    return false;
  }
}
