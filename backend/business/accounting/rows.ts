/** The books as lists show them. */
import type { Store } from '@backend/server/contract';
import { oncePerDocument } from '@backend/store/finding';
import { groupBy, orderBy } from 'lodash-es';
import { type EntryDocument, PK } from '@/business/accounting/records';
import { addAmounts, subtractAmounts } from '@/core/money';
import { linesIn } from './batches';
import { entriesIn } from './entries';
import { sideOf } from './lines';

const keyOf = ({ content: { formData } }: EntryDocument) => `${formData.postingDate} ${formData.documentNo}`;

/** The latest first. */
const latest = (store: Pick<Store, 'all'>): EntryDocument[] =>
  entriesIn(store)
    .map((entry) => ({ entry, key: keyOf(entry) }))
    .sort((one, other) => (one.key < other.key ? 1 : -1))
    .map(({ entry }) => entry);

export const entryRows = (store: Pick<Store, 'all'>) => latest(store).map((entry) => rowOf(entry));

const rowOf = oncePerDocument(({ id, uniqueId, content }: EntryDocument) => {
  const { entryList: _, sendState, ...entry } = content.formData;
  return { ...entry, sendState: String(sendState), id, uniqueId };
});

/** A row for each line, with its amount on the side where it stands. */
export const lineRows = (store: Pick<Store, 'all'>) => latest(store).flatMap((entry) => rowsIn(entry));

const rowsIn = oncePerDocument((entry: EntryDocument) =>
  orderBy(linesIn([entry]), 'lineId').map((line) => ({
    ...line,
    debit: line.PK === PK.debit ? line.amount : undefined,
    credit: line.PK === PK.credit ? line.amount : undefined,
  })),
);

export function trialBalance(store: Pick<Store, 'all'>, from: string, until: string) {
  const accounts = groupBy(
    lineRows(store).filter(({ postingDate }) => postingDate <= until),
    'subjectNumber',
  );
  return orderBy(Object.entries(accounts), ([subjectNumber]) => subjectNumber).map(([subjectNumber, lines]) => {
    const [before, within] = [
      lines.filter(({ postingDate }) => postingDate < from),
      lines.filter(({ postingDate }) => postingDate >= from),
    ];
    const begins = subtractAmounts(sideOf(before, PK.debit), sideOf(before, PK.credit));
    const [debit, credit] = [sideOf(within, PK.debit), sideOf(within, PK.credit)];
    return {
      ...{ id: subjectNumber, uniqueId: subjectNumber, subjectNumber, subjectName: lines[0]?.subjectName },
      ...{ begins, debit, credit, ends: subtractAmounts(addAmounts(begins, debit), credit) },
    };
  });
}
