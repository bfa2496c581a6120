/** What accounting books and clears by hand. */
import { isDay, isRecord, unprocessable } from '@backend/server/calls';
import { Refusal, type Store } from '@backend/server/contract';
import { apart } from '@backend/server/texts';
import { newId } from '@backend/store/store';
import { need } from '@backend/store/versions';
import { groupBy, uniq, uniqBy } from 'lodash-es';
import { BOOKED, type EntryDocument, type EntryLine, type ManualEntry, PK } from '@/business/accounting/records';
import { isPayable, readAmount, roundTo, sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import { type At, accountName, change, demandOpen, ENTRIES, entryFor, write } from './entries';

/**
 * The collection of the forms in which somebody enters an entry; the service compares the caller's
 * collection name with it before it books.
 */
export const MANUAL = 'manual_entry_info';

/** Books what somebody has entered, once. */
export function bookManual(store: Store, id: string, at: At): EntryDocument {
  // When an entry for this form is found it is returned as it is, so a repeated call gives the
  // same document number instead of a second entry.
  const before = entryFor(store, BOOKED.manual, id);
  if (before) return before;
  return enter(store, id, need(store.find(MANUAL, id)).content.formData as unknown as ManualEntry, at);
}

/**
 * Forms and workbooks both end here, so the same checks hold for both. `bookedFor` ties the entry
 * to its form: the rules of the collection refuse changes to a form whose id turns up there.
 */
function enter(
  store: Store,
  bookedFor: string,
  { postingDate, documentType, summary, entryList }: ManualEntry,
  at: At,
) {
  if (!isDay(postingDate)) throw unprocessable('请填写入账日期 / Please enter the posting date');
  const lines = listIn<EntryLine>(entryList).map(({ PK: side, subjectNumber, amount, ...line }, index): EntryLine => {
    if (!isPayable(amount) || !Object.values(PK).some((one) => one === side)) {
      throw unprocessable(`第${index + 1}行借贷方向或金额不正确 / Line ${index + 1} has no side, or a wrong amount`);
    }
    // A workbook may give the number 1002 where a form gives '1002'. As text they are the same
    // account wherever account numbers are compared.
    const number = String(subjectNumber);
    // Ids are positions from '1' on, whatever the input said, and `clearLines` finds lines by
    // them. Fields that aren't named here are dropped.
    return {
      ...{ id: String(index + 1), PK: side, subjectNumber: number, subjectName: accountName(store, number) },
      ...{ amount: readAmount(amount), costCenter: line.costCenter, summary: line.summary },
    };
  });
  // An empty document type counts as SA.
  const fields = { functionName: BOOKED.manual, source: '手工入账', documentType: documentType || 'SA', bookedFor };
  return write(store, { ...fields, summary, postingDate, entryList: lines }, at);
}

/**
 * One row of a workbook: a line, with the fields of its entry repeated beside it. Everything is
 * optional, since cells may be empty.
 */
interface ImportedLine extends Partial<EntryLine> {
  /** Lines of one entry have the same. */
  entryNo?: string | number;
  /**
   * Read from the first row of an entry; on its further rows it has no effect.
   */
  postingDate?: string;
}

/** The lines of a workbook, entry by entry: all of them are booked, or none. */
export function importManual(store: Store, rows: readonly ImportedLine[], at: At): number {
  // The number 7 and the text '7' make one entry, and rows without a number make one together.
  // Keys that are whole numbers come in ascending order, so entries 10 and 2 are booked as 2, then
  // 10.
  const entries = Object.values(groupBy(rows, ({ entryNo }) => String(entryNo ?? '')));
  if (!entries.length) throw unprocessable('没有可导入的数据 / There is nothing to import');
  store.together(() => {
    for (const lines of entries) {
      // The first row speaks for the whole entry: its day and its summary are taken.
      const [{ entryNo, postingDate = '', summary } = {}] = lines;
      const entryList = lines as unknown as EntryLine[];
      // Cuts off a time of day: '2024-05-31 00:00:00' becomes '2024-05-31'. A missing day becomes
      // '', which is left to the check in `enter`.
      const entry = { postingDate: String(postingDate).slice(0, 10), summary, entryList };
      // There is no form behind an imported entry, so it gets a new id to be booked for.
      naming(entryNo, () => enter(store, newId(), entry, at));
    }
  });
  return entries.length;
}

/** A workbook may hold hundreds of entries: whoever reads why one is refused has to find it. */
function naming(entryNo: ImportedLine['entryNo'], work: () => unknown): void {
  try {
    work();
  } catch (refusal) {
    // Rewords just those refusals that carry a message, and just where the entry has a number to
    // name. Other errors go on unchanged, so a failure of the program isn't shown as a wrong
    // entry.
    if (!entryNo || !(refusal instanceof Refusal) || !isRecord(refusal.body)) throw refusal;
    const [chinese, english] = apart(String(refusal.body.message));
    throw unprocessable(`凭证序号${entryNo}：${chinese} / Entry ${entryNo}: ${english}`);
  }
}

/**
 * Both ids are needed: line ids start at '1' in each entry that is entered by hand.
 */
interface Cleared {
  entryId: string;
  lineId: string;
}

/** Lines on one account that come to nothing settle each other. */
export function clearLines(store: Store, chosen: readonly Cleared[], clearingDate: string, at: At): void {
  // Named twice, a line would settle twice its amount.
  const rows = uniqBy(chosen, ({ entryId, lineId }) => `${entryId} ${lineId}`);
  if (!isDay(clearingDate)) throw unprocessable('请填写清账日期 / Please enter the day of the clearing');
  demandOpen(store, clearingDate, at.now);
  const lines = rows.map(({ entryId, lineId }) => {
    const { entryList } = need(store.find(ENTRIES, entryId)).content.formData;
    return need(entryList.find(({ id }) => id === lineId));
  });
  // A line is cleared once; a second clearing would replace the number and day of the first.
  if (lines.some(({ clearingNo }) => clearingNo)) {
    throw unprocessable('所选明细已清账，请重新查询 / Some of these lines are cleared already, please search again');
  }
  // An empty choice is refused here too, as it has 0 accounts and not 1.
  if (uniq(lines.map(({ subjectNumber }) => subjectNumber)).length !== 1) {
    throw unprocessable('请选择同一科目的明细 / Please choose lines of one account');
  }
  // Debits count up and credits down: 100 in debit against 60 and 40 in credit leaves 0. Rounding
  // keeps a tiny remainder of the arithmetic from passing for a difference.
  const rest = roundTo(sumOf(lines, ({ PK: side, amount }) => (side === PK.debit ? amount : -amount)));
  if (rest) throw unprocessable('所选明细借贷不平，不能清账 / These lines don’t settle each other');
  // Drawn after all the checks, so a refused choice uses up no number. All lines of the clearing
  // share it: 7 becomes 0000000007.
  const clearingNo = String(store.nextNumber('clearing')).padStart(10, '0');
  store.together(() => {
    // Grouped by entry, so that an entry with several chosen lines is changed once, with all of
    // them marked.
    for (const [entryId, own] of Object.entries(groupBy(rows, 'entryId'))) {
      const entry = need(store.find(ENTRIES, entryId));
      const isMeant = ({ id }: EntryLine) => own.some(({ lineId }) => lineId === id);
      const entryList = entry.content.formData.entryList.map((line) =>
        isMeant(line) ? { ...line, clearingNo, clearingDate } : line,
      );
      change(store, entry, { entryList }, at.by);
    }
  });
}
