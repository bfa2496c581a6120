/** The books as lists show them. */
import type { Store } from '@backend/server/contract';
import { groupBy, orderBy, partition } from 'lodash-es';
import { type EntryDocument, PK } from '@/business/accounting/records';
import { addAmounts, subtractAmounts } from '@/core/money';
import { linesIn } from './batches';
import { entriesIn } from './entries';
import { sideOf } from './lines';

/**
 * The day comes first, then the number, as in '2024-03-05 0000000012'. Numbers are padded to ten
 * digits, so comparing them as text puts 9 before 12.
 */
const keyOf = ({ content: { formData } }: EntryDocument) => `${formData.postingDate} ${formData.documentNo}`;

/** The latest first. */
const latest = (store: Pick<Store, 'all'>): EntryDocument[] =>
  entriesIn(store)
    .map((entry) => ({ entry, key: keyOf(entry) }))
    .sort((one, other) => (one.key < other.key ? 1 : -1))
    .map(({ entry }) => entry);

/**
 * Gives the heads of entries: the lines are blanked, and `sendState` turns from 0 into '0'.
 */
export const entryRows = (store: Pick<Store, 'all'>) =>
  latest(store).map(({ id, uniqueId, content: { formData } }) => {
    // A field first, see `oncePerDocument`.
    return { id, ...formData, entryList: undefined, sendState: String(formData.sendState), uniqueId };
  });

/** A row for each line that was booked in a period, with its amount on the side where it stands. */
export const lineRows = (store: Pick<Store, 'all'>, from = '', until = '9999-12-31') =>
  linesIn(latest(store).filter(isWithin(from, until)));

/**
 * Both ends belong to the period. A `from` of '' comes before any day, which is how a missing
 * start lets everything in.
 */
const isWithin =
  (from: string, until: string) =>
  ({ content: { formData } }: EntryDocument): boolean =>
    formData.postingDate >= from && formData.postingDate <= until;

/**
 * Reads all moves up to `until` and not just those since `from`, because the opening balance is
 * the sum of what came before. An account that moved only earlier still gets a row, with 0 in
 * debit and credit; one without moves up to `until` gets none.
 */
export function trialBalance(store: Pick<Store, 'all'>, from: string, until: string) {
  const moves = entriesIn(store)
    .filter(isWithin('', until))
    .flatMap(({ content: { formData } }) =>
      formData.entryList.map((line) => ({ line, isBefore: formData.postingDate < from })),
    );
  const accounts = groupBy(moves, ({ line }) => line.subjectNumber);
  // Sorted as text, so that 10021 stands with the accounts in 10 and before 1122; the keys by
  // themselves would come in numeric order.
  return orderBy(Object.entries(accounts), ([subjectNumber]) => subjectNumber).map(([subjectNumber, own]) => {
    const [before, within] = partition(own, 'isBefore').map((some) => some.map(({ line }) => line));
    // Balances are debit less credit, so one below zero stands in credit. With 500 and 200 before
    // the period `begins` is 300; 100 and 150 within it make `ends` 250.
    const begins = subtractAmounts(sideOf(before ?? [], PK.debit), sideOf(before ?? [], PK.credit));
    const [debit, credit] = [sideOf(within ?? [], PK.debit), sideOf(within ?? [], PK.credit)];
    return {
      ...{ id: subjectNumber, uniqueId: subjectNumber, subjectNumber, subjectName: own[0]?.line.subjectName },
      ...{ begins, debit, credit, ends: subtractAmounts(addAmounts(begins, debit), credit) },
    };
  });
}
