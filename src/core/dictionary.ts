/** The translation dictionary on the server: reading it for the language helpers, and importing entries. */
import { createStrictCacher } from './cacher';
import { type BusinessDocument, strict } from './documents';
import { replyAs } from './documents/replies';
import { textsChanged } from './language';
import { strictRequest } from './request';
import { signedInUser } from './user';
import { keepLangs, type LangEntry } from './utilsI18n';

export type LangDocument = BusinessDocument<LangEntry>;

// An import compares with the entries: those that could not be read must not pass for none.
const cacher = createStrictCacher();

/** A failure takes no screen away: each can do without its translations. */
export const apiGetLangs = cacher(async (): Promise<LangDocument[]> => {
  const reply = await strictRequest('/api/contract/documents/conditions/?collectionName=langs', {
    method: 'POST',
    body: {},
  });
  return replyAs('list', reply) as LangDocument[];
});

/** The entries as they stand now. */
export function refreshLangs(): Promise<LangDocument[]> {
  cacher.clear();
  return apiGetLangs();
}

const RETRY_AFTER = 5000;

/** Loads the dictionary for the language helpers; without an answer they go on with what they have. */
export const init = (): Promise<void> => load(5);

async function load(tries: number): Promise<void> {
  try {
    const entries = await apiGetLangs();
    keepLangs(entries.flatMap((entry) => entry.content?.formData ?? []));
    textsChanged();
  } catch (error) {
    console.error('the translation dictionary was not loaded', error);
    // Nobody else would ask for it again, and English screens would show their texts as untranslated all day.
    if (tries > 1) setTimeout(() => signedInUser().currentUser?.id && load(tries - 1), RETRY_AFTER);
  }
}

export interface LangComparison {
  importRecord: LangEntry;
  /** The stored entry that the imported one resembles. */
  dbRecord?: LangDocument;
}

/**
 * Sorts imported rows into the three lists of `importLangsInfo`: texts that are new, texts whose English changed, and
 * new texts for an English that another entry already has. Rows that lack a text or change nothing are in none.
 */
export function classifyLangs(imported: readonly LangEntry[], stored: readonly LangDocument[]) {
  const byChinese = new Map(stored.map((entry) => [entry.content.formData.Chinese, entry]));
  const byEnglish = new Map(stored.map((entry) => [entry.content.formData.English, entry]));
  const rows = new Map(imported.filter((row) => row.Chinese && row.English).map((row) => [row.Chinese, row]));

  const added: LangComparison[] = [];
  const changed: LangComparison[] = [];
  const addedForKnownEnglish: LangComparison[] = [];
  for (const importRecord of rows.values()) {
    const sameChinese = byChinese.get(importRecord.Chinese);
    const sameEnglish = byEnglish.get(importRecord.English);
    if (sameChinese) {
      if (sameChinese.content.formData.English !== importRecord.English)
        changed.push({ importRecord, dbRecord: sameChinese });
    } else if (sameEnglish) addedForKnownEnglish.push({ importRecord, dbRecord: sameEnglish });
    else added.push({ importRecord });
  }
  return { added, changed, addedForKnownEnglish };
}

/** Writes imported rows; rejects at the first write that the server did not confirm. */
export async function importLangsInfo(
  added: readonly LangComparison[],
  changed: readonly LangComparison[],
  furtherAdded: readonly LangComparison[],
): Promise<void> {
  try {
    await create(added);
    for (const { importRecord, dbRecord } of changed) {
      if (!dbRecord) throw new Error(`"${importRecord.Chinese}" has no stored entry to change`);
      const schema = { content: { collectionName: 'langs' } };
      const content = contentOf(importRecord);
      await strict.updateDocument({ id: dbRecord.id, schema, content, serviceName: 'archive' });
    }
    await create(furtherAdded);
  } finally {
    // The next comparison must see what was written, or it would offer the same rows as new again.
    cacher.clear();
  }
}

const contentOf = (importRecord: LangEntry) => ({ formData: { ...importRecord, _isValidate: true } });

async function create(rows: readonly LangComparison[]): Promise<void> {
  if (!rows.length) return;
  const documents = rows.map(({ importRecord }) => ({ content: contentOf(importRecord) }));
  await strict.createDocuments({ collectionName: 'langs', serviceName: 'archive', documents });
}
