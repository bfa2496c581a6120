/**
 * How entries get to the finance system: what isn't sent yet is put into a batch, a file is made of that, and people take the
 * file over there. Until there is a file, a batch can be taken back.
 */
import { unprocessable } from '@backend/server/calls';
import type { Store } from '@backend/server/contract';
import { oncePerDocument } from '@backend/store/finding';
import { newId } from '@backend/store/store';
import { save } from '@backend/store/versions';
import dayjs from 'dayjs';
import { type EntryDocument, PK } from '@/business/accounting/records';
import { type At, change, entriesIn } from './entries';

export const FILES = 'voucher_upload_file';

/** Answers how many entries were put into the batch. */
export function makeBatch(store: Store, { by }: At): number {
  const unsent = entriesIn(store).filter(({ content }) => !content.formData.sendState);
  const versionId = newId();
  store.together(() => {
    for (const entry of unsent) change(store, entry, { sendState: 1, versionId }, by);
  });
  return unsent.length;
}

export const fileOf = (store: Pick<Store, 'all'>, versionId: unknown) =>
  store.all(FILES).find(({ content }) => content.formData.versionId === versionId);

export const entriesOf = (store: Pick<Store, 'all'>, versionId: string): EntryDocument[] =>
  entriesIn(store).filter(({ content }) => content.formData.versionId === versionId);

/** What was sent and isn't in a file yet. */
export function waitingEntries(store: Pick<Store, 'all'>): EntryDocument[] {
  const filed = new Set(store.all(FILES).map(({ content }) => content.formData.versionId));
  return entriesIn(store).filter(({ content: { formData } }) => formData.versionId && !filed.has(formData.versionId));
}

/** Takes back what has no file, so that it can be sent again. */
export function dropBatches(store: Store, { by }: At): void {
  store.together(() => {
    for (const entry of waitingEntries(store)) change(store, entry, { sendState: 0, versionId: undefined }, by);
  });
}

export function makeFile(store: Store, versionId: string, { now, by }: At): string {
  const entries = entriesOf(store, versionId);
  if (!entries.length || fileOf(store, versionId)) {
    throw unprocessable('该批次已生成上传文档或已撤回 / This batch has its file already, or was taken back');
  }
  const name = `voucher_${dayjs(now).format('YYYYMMDDHHmmss')}.txt`;
  save(store, FILES, { content: { formData: { name, versionId, count: entries.length } } }, by);
  return name;
}

/** One line for each line of an entry, parted by tabs as the finance system reads them. */
export const textOf = (entries: readonly EntryDocument[]): string =>
  linesIn(entries)
    .map((line) =>
      [
        ...[line.documentNo, line.year, line.documentType, line.postingDate, line.PK, line.subjectNumber],
        ...[line.amount.toFixed(2), line.costCenter ?? '', line.summary ?? ''],
      ]
        // What somebody has typed stays in its place: a break in it would begin another line of the books.
        .map((field) => String(field).replace(/\s+/g, ' '))
        .join('\t'),
    )
    .join('\r\n');

/** The lines of entries, each with what its entry says, and with its amount on the side where it stands. */
export const linesIn = (entries: readonly EntryDocument[]) => entries.flatMap((entry) => linesOf(entry));

const linesOf = oncePerDocument(({ id: entryId, content: { formData } }: EntryDocument) =>
  formData.entryList.map((line) => {
    const id = `${entryId} ${line.id}`;
    return {
      // First, see `oncePerDocument`.
      entryId,
      // Copies of what something was left out of are ten times as slow.
      ...formData,
      entryList: undefined,
      ...line,
      id,
      uniqueId: id,
      lineId: line.id,
      debit: line.PK === PK.debit ? line.amount : undefined,
      credit: line.PK === PK.credit ? line.amount : undefined,
      summary: [line.summary, formData.summary].filter(Boolean).join('，'),
    };
  }),
);
