/**
 * Files and their records. `webfs_file` holds those of uploads, `pageoffice_file` those of documents that were made from
 * templates. Callers name either for a made document, so an id finds its file in both.
 */
import { Bytes, type Call, Refusal, refuse, type Stored } from '@backend/server/contract';
import { remove } from '@backend/store/versions';
import { mayWriteText } from '@backend/workflow/papers';
import { mayReplace } from './rules';
import { FILES, MADE } from './tables';

const TABLES = [FILES, MADE];

/** The record of a file that the user may have: whoever sees it in one place must see it wherever it stands. */
export function fileRecord({ store, internals }: Call, name: string, id: string): Stored | undefined {
  const places = TABLES.includes(name) ? [name, ...TABLES] : [name];
  const record = places.map((place) => store.find(place, id)).find(Boolean);
  // Anybody can write another record with the same id.
  const isHidden = TABLES.some(
    (table) => record && internals.store.find(table, record.id) && !store.find(table, record.id),
  );
  return isHidden ? undefined : record;
}

export async function fileBytes(call: Call, name: string, id: string): Promise<Bytes> {
  const record = fileRecord(call, name, id);
  const content =
    record &&
    ((await call.internals.files.read(record.id)) ?? (await drawnFile(call, record)) ?? (await exampleFile(record)));
  if (!content) throw new Refusal(404, refuse(404, '文件不存在 / The file does not exist'));
  const fileName = encodeURIComponent(String(record.content.formData.name ?? record.id));
  // Whatever was uploaded is handed out as plain bytes, so that no page of a stranger runs under this address.
  return new Bytes(content, 'application/octet-stream', {
    'content-disposition': `attachment; filename*=UTF-8''${fileName}`,
  });
}

/** Some files are drawn from a template when somebody first asks for them, and stay as they are from then on. */
async function drawnFile(call: Call, { id, content }: Stored): Promise<Buffer | undefined> {
  const { drawnFrom, drawnFor } = content.formData;
  if (typeof drawnFrom !== 'string') return undefined;
  const { drawDocuments } = await import('@backend/office/making');
  const [file] = await drawDocuments(call, { templateSign: drawnFrom, uniqueId: drawnFor }, 'pdf');
  if (file) await call.internals.files.write(id, file.content);
  return file?.content;
}

/** The files of the example data are drawn from a line of text, workbooks from one for each row. */
async function exampleFile({ content }: Stored): Promise<Buffer | undefined> {
  const { exampleText, name, typeName } = content.formData;
  if (typeof exampleText !== 'string') return undefined;
  if (typeName === 'txt') return Buffer.from(exampleText);
  if (typeName === 'xlsx') return (await import('@backend/office/sheets')).sheetOfText(exampleText);
  const { writeWord } = await import('@backend/office/wordFiles');
  const word = await writeWord(`# ${String(name).replace(/\.\w+$/, '')}\n${exampleText}`, { isFinished: true });
  return typeName === 'pdf' ? (await import('@backend/office/formats')).pdfFrom(word) : word;
}

/** Office documents are written where they are needed; what was uploaded stays while nobody works on it. */
function mayDelete({ internals: { store }, user }: Call, record: Stored): boolean {
  if (user.isPartner && record.createdUserId !== user.id) return false;
  return (store.find(MADE, record.id) ? mayWriteText : mayReplace)({ store, user }, record);
}

const idsOf = (records: readonly Stored[]) => records.map(({ id }) => id);

/** Removes documents; with the record of a file goes the file. */
export async function removeDocuments(call: Call, name: string, given: readonly string[]): Promise<{ count: number }> {
  const { store, internals } = call;
  if (!TABLES.includes(name))
    return { count: remove(store, name, idsOf(given.flatMap((id) => store.find(name, id) ?? []))) };
  const gone = given.flatMap((id) => fileRecord(call, name, id) ?? []).filter((record) => mayDelete(call, record));
  store.together(() => TABLES.map((table) => remove(store, table, idsOf(gone))));
  await internals.files.remove(gone.flatMap(({ id, content }) => [id, ...versionsOf(id, content.formData.earlier)]));
  return { count: gone.length };
}

/** Under what the file of an earlier version is kept. */
export const earlierVersion = (id: string, fileVersion: number): string => `${id}~${fileVersion}`;

/** The record lists them; a number alone could come from anywhere and ask for any amount of work. */
const versionsOf = (id: string, earlier: unknown) =>
  Array.isArray(earlier) ? earlier.map((one) => earlierVersion(id, Number(one?.fileVersion))) : [];
