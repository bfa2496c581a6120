/** What is done with a single entry of a list. */
import type { MonthStart } from '@/admin/access/gates';
import { businessDate } from '@/core/clock';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { strictRequest, tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { carryOut } from '@/forms/carryOut';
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

/** Why nothing is posted on a day. */
function closedOn(day: string, { days, isOver }: MonthStart): string | undefined {
  const today = businessDate();
  if (isLaterMonth(day, today))
    return trStr('入账日期不可以选择以后的月份!', 'Entries can’t be posted in later months!');
  if (isMonthOpen(day, { today, isOver })) return undefined;
  return trStr(
    `入账日期月初前${days}个工作日可选择上个月!`,
    `The last month is open during the first ${days} working days only!`,
  );
}

/** Answers whether it was moved. */
export async function moveEntry(row: EntryRow, window: MonthStart): Promise<boolean> {
  const { postingDate = '', documentNo, year, uniqueId = '' } = row;
  const closed = closedOn(postingDate, window);
  if (closed) {
    message.warning(closed);
    return false;
  }
  const [thisYear = 0, thisMonth = 0] = businessDate().split('-').map(Number);
  // The first month that is open, counted from 0.
  const first = { postingYear1: thisYear, postingMonth1: thisMonth - (window.isOver ? 1 : 2) };
  const form = {
    code: 'postingDateAdjust',
    title: ['调整入账日期', 'Move to another day'] as const,
    values: { documentNo, postingDate },
    props: { refData: { documentNo, postingDate, adjustYear: year, ...first } },
  };
  const isMoved = await carryOut(form, async (typed) => {
    const closedThen = closedOn(String(typed.postingDate), window);
    if (closedThen) throw new Error(closedThen);
    const body = { postingDate: typed.postingDate };
    await strictRequest(`/api/archive/voucher/postingDate/${encodeURIComponent(uniqueId)}`, { method: 'POST', body });
  });
  if (isMoved) message.success(trStr('入账日期已调整', 'The entry was moved'));
  return isMoved;
}
