/**
 * The firm's books. Entries are written here alone: an event is booked by its voucher template, on accounts of the ledger, and
 * once. What was booked is never changed; another entry takes it back.
 */
import { workingDays } from '@backend/admin/calendar';
import { unprocessable } from '@backend/server/calls';
import type { Store, Stored } from '@backend/server/contract';
import { allBy } from '@backend/store/finding';
import { settingOf } from '@backend/store/paramTable';
import { save, withFields } from '@backend/store/versions';
import { isMonthOpen } from '@/business/accounting/months';
import { type Booked, type Entry, type EntryDocument, PK, type TemplateLine } from '@/business/accounting/records';
import { dayOf } from '@/core/dateUtil';
import { compareAmounts, formatAmount } from '@/core/money';
import { listIn } from '@/core/values';
import { entryOf, linesOf, numberAt, sideOf, type Written } from './lines';

export const ENTRIES = 'voucher_entity';
export const TEMPLATES = 'voucher_template';
const ACCOUNTS = 'subject_number';

/** Who books, and when. */
export interface At {
  now: Date;
  by?: string;
}

export interface Booking {
  event: Booked;
  /** Which template of the event; those for all kinds have no filter. */
  kind?: string;
  /** The day on which it counts. Without one, today. */
  postingDate?: string;
  /** What it belongs to: the item, flow or bank instruction. A second entry of this event for the same isn't made. */
  bookedFor: string;
  /** By the names that the template uses; nothing stands for zero. */
  amounts: Readonly<Record<string, number | undefined>>;
  more?: Partial<Pick<Entry, 'custId' | 'custName' | 'contractCode' | 'loanId' | 'summary'>>;
}

/** Whether the books take entries for the day. */
export function isOpen(store: Store, date: string, now: Date): boolean {
  const today = dayOf(now);
  // Without its setting, the last month is never closed.
  const days = Number(settingOf(store, 'postingDateAdjust') || Number.NaN);
  return isMonthOpen(date, { today, isOver: workingDays(store, `${today.slice(0, 7)}-01`, today) > days });
}

/** For what books itself: the day, or today when its month is closed. */
export const openDay = (store: Store, date: string, now: Date): string =>
  isOpen(store, date, now) ? date : dayOf(now);

export function demandOpen(store: Store, date: string, now: Date): void {
  if (isOpen(store, date, now)) return;
  throw unprocessable(`${date.slice(0, 7)}月份未开放入账 / The books are closed for ${date.slice(0, 7)}`);
}

const byOccasion = allBy(({ content }) => content.formData.bookedFor);

export const entryFor = (store: Store, event: Booked, bookedFor: string): EntryDocument | undefined =>
  (byOccasion(entriesIn(store), bookedFor) as readonly unknown[] as readonly EntryDocument[]).find(
    ({ content: { formData } }) => formData.functionName === event && formData.reverseState === '0',
  );

export const entriesIn = (store: Pick<Store, 'all'>) => store.all(ENTRIES);

/** Books an event, or answers the entry that it has already. */
export function postEntry(store: Store, booking: Booking, at: At): EntryDocument {
  const { event, kind = '', bookedFor, amounts, more } = booking;
  const before = entryFor(store, event, bookedFor);
  if (before) return before;
  const template = templateFor(store, event, kind);
  const { documentType, name, entryList } = template.content.formData;
  const fields = { documentType: String(documentType), source: String(name), functionName: event, bookedFor, ...more };
  const costCenter = costCenterOf(store, more?.custId);
  const lines = linesOf(listIn<TemplateLine>(entryList), amounts, (number) => accountName(store, number)).map(
    (line) => ({ ...(costCenter && { costCenter }), ...line }),
  );
  return write(store, { ...fields, postingDate: booking.postingDate, entryList: lines }, at);
}

/** That of the customer's segment, where the template says no other. */
function costCenterOf(store: Store, custId = ''): string | undefined {
  const segment = store.find('customer_basic_info', custId)?.content.formData.businessUnit;
  const [mapping] = store.all('segment_costCenter_mapping');
  const rows = listIn<{ segment?: unknown; costCenter?: string }>(mapping?.content.formData.mappingList);
  return rows.find((row) => row.segment === segment)?.costCenter;
}

/** The template of an event for one of its kinds. */
export function templateFor(store: Store, functionName: string, kind: string): Stored {
  const own = store.all(TEMPLATES).filter(({ content }) => content.formData.functionName === functionName);
  const filterOf = ({ content }: Stored) => [content.formData.filter ?? []].flat().map(String).filter(Boolean);
  const found = own.find((one) => filterOf(one).includes(kind)) ?? own.find((one) => !filterOf(one).length);
  if (found) return found;
  const which = [functionName, kind].filter(Boolean).join('/');
  throw unprocessable(`没有“${which}”的凭证模板 / There is no voucher template for "${which}"`);
}

export function accountName(store: Store, subjectNumber: string): string {
  const account = store.all(ACCOUNTS).find(({ content }) => content.formData.subjectNumber === subjectNumber);
  if (account) return String(account.content.formData.subjectName);
  throw unprocessable(`总账科目“${subjectNumber}”不存在 / There is no ledger account "${subjectNumber}"`);
}

/** The one place where an entry comes into being: it balances, and its month is open. */
export function write(
  store: Store,
  { postingDate = '', ...fields }: Omit<Written, 'postingDate'> & Pick<Partial<Written>, 'postingDate'>,
  { now, by }: At,
): EntryDocument {
  const date = postingDate || dayOf(now);
  demandOpen(store, date, now);
  const [debit, credit] = [PK.debit, PK.credit].map((side) => sideOf(fields.entryList, side));
  if (!debit || compareAmounts(debit, credit) !== 0) {
    const sides = [debit, credit].map(formatAmount);
    throw unprocessable(`借贷不平：${sides.join('、')} / Debit and credit differ: ${sides.join(', ')}`);
  }
  // The examples have their numbers already.
  const documentNo = numberAt(store.nextNumber('voucher', store.all(ENTRIES).length + 1));
  const formData = { ...entryOf({ ...fields, postingDate: date }, documentNo, now) };
  return save(store, ENTRIES, { content: { formData } }, by) as unknown as EntryDocument;
}

export function change(store: Store, entry: EntryDocument, fields: Partial<Entry>, by?: string): void {
  save(store, ENTRIES, withFields(entry as unknown as Stored, { ...fields }), by);
}

/** Takes an entry back on a day by one with the same lines below zero. */
export function takeBack(store: Store, entry: EntryDocument, postingDate: string, at: At): EntryDocument {
  const { entryList, documentType, source, functionName, ...more } = entry.content.formData;
  if (more.reverseState === '1') {
    throw unprocessable(`凭证${more.documentNo}已反冲 / Entry ${more.documentNo} was reversed already`);
  }
  const { custId, custName, contractCode, loanId, summary } = more;
  const lines = entryList.map(({ clearingNo: _, clearingDate: __, ...line }) => {
    return { ...line, amount: -line.amount };
  });
  const fields = { documentType, source, functionName, custId, custName, contractCode, loanId, summary };
  // It isn't itself taken back: whoever was wrong books anew.
  const own = { reverseState: '1', reverses: entry.id, entryList: lines, postingDate } as const;
  return store.together(() => {
    const back = write(store, { ...fields, ...own }, at);
    change(store, entry, { reverseState: '1', reversedBy: back.id }, at.by);
    return back;
  });
}
