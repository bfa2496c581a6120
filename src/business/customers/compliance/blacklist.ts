/** Replaces the imported part of the blacklist by the rows of a workbook. */
import { keyBy } from 'lodash-es';
import { demandItems } from '@/admin/params/paramUtil';
import { now } from '@/core/clock';
import { type BusinessDocument, type FormValues, formFields, strict, where } from '@/core/documents';
import { message, modal } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { writeInSteps } from '@/core/steps';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { ImportSettings, QueryListHandle } from '@/lists/contract';
import { prepareRows } from '@/lists/import/rows';

const BLACKLIST = { collectionName: 'black_customer', serviceName: 'customer' } as const;
const IMPORTED = 'AutoImport';
const TYPED = 'AddManually';
/**
 * Stored as the nationality when the workbook's country is blank or not known.
 */
const ELSEWHERE = '999';

interface Entry {
  custName?: string;
  unifiedCreditCode?: string;
  /**
   * `in` while the entry is in force, `out` once it has lapsed. Lapsed entries stay stored.
   */
  blackStatus?: 'in' | 'out';
  newMethod?: typeof IMPORTED | typeof TYPED;
  /** "1" for those of the latest import. */
  isNew?: '1' | '0';
}

/**
 * Errors end in a message here and aren't passed on to the caller. The list is queried again in
 * either case, as a failure in the second step can come after new entries were stored.
 */
export async function importBlacklist(
  list: Pick<QueryListHandle, 'onQuery'>,
  rows: readonly FormValues[],
  settings: ImportSettings = {},
): Promise<void> {
  try {
    const count = await replaceImported(rows, settings);
    message.success(trStr(`导入成功！共${count}条`, `${count} entries imported`));
    // Gets the rows as they were read, not the usable ones, so that the numbers it tells match the
    // order of the workbook.
    tellLeftOut(rows);
  } catch (error) {
    tellFailure(error, (why) => message.error(trStr(`导入失败！${why}`, `The import failed: ${why}`)));
  }
  await list.onQuery();
}

/**
 * The new entries are stored first, and only then do earlier ones lapse: whatever fails, nobody on the list is free in the
 * meantime. Entries that were typed in lapse when the workbook names their company.
 */
export async function replaceImported(rows: readonly FormValues[], settings: ImportSettings): Promise<number> {
  // Checked before anything is written: a workbook without a single usable row must not make the
  // earlier import lapse.
  const usable = usableRows(rows, settings);
  if (!usable.length) {
    throw new Error(
      trStr(
        '文件中没有可导入的行，每行需要企业名称和统一社会信用代码',
        'No row holds both a name and a credit code; nothing was changed',
      ),
    );
  }
  const nationalityOf = await countries();
  const formData = (row: FormValues) => ({
    custName: row.custName,
    unifiedCreditCode: row.unifiedCreditCode,
    nationality: nationalityOf(row.nationality),
    blackStatus: 'in',
    reasons: row.reasons ?? '',
    identificationDate: now().format('YYYY-MM-DD'),
    userOfAdd: signedInUser().currentUser?.id,
    newMethod: IMPORTED,
    isNew: '1',
  });
  const documents = usable.map((row) => ({
    schemaUniqueCode: 'blacklistManagementAdd',
    content: { formData: formData(row) },
  }));
  // Must be read before the new entries are written. Those are marked as imported and new as well,
  // so a later read would find them too and the second step would make them lapse at once.
  const replaced = await entriesToLapse(new Set(usable.map((row) => row.unifiedCreditCode)));
  // When nothing has to lapse, the second step is left out, so no update is sent with an empty
  // list of ids.
  await writeInSteps([
    {
      name: trStr('新的黑名单', 'new entries'),
      write: (how) => strict.createDocuments({ ...BLACKLIST, documents }, how),
    },
    ...(replaced.length
      ? [
          {
            name: trStr('原有名单失效', 'lapse of earlier entries'),
            write: (how: object) =>
              strict.updateFields(
                {
                  ...BLACKLIST,
                  searchFactors: where({ uniqueId: replaced }, 'in'),
                  fieldFactors: formFields({ blackStatus: 'out', isNew: '0' }, 'String'),
                },
                how,
              ),
          },
        ]
      : []),
  ]);
  // Counts what was stored, not what was read: four rows, of which one has no name and two share a
  // code, give 2.
  return documents.length;
}

/** Blanks name nobody. */
const isNamed = (row: FormValues) =>
  [row.custName, row.unifiedCreditCode].every((text) => String(text ?? '').trim() !== '');

/** Whoever isn't on the list because a cell was empty is free to do business. */
function tellLeftOut(rows: readonly FormValues[]): void {
  // Rows are counted from 1, and the code stands in for a missing name: a fourth row with only the
  // code 456 is told as "row 4 456".
  const leftOut = rows.flatMap((row, at) => {
    const name = row.custName ?? row.unifiedCreditCode ?? '';
    return isNamed(row) ? [] : trStr(`第${at + 1}条 ${name}`, `row ${at + 1} ${name}`);
  });
  if (!leftOut.length) return;
  modal.warning({
    title: trStr(`${leftOut.length}条未导入`, `${leftOut.length} rows were left out`),
    content: trStr(
      `缺少企业名称或统一社会信用代码：${leftOut.join('；')}`,
      `They lack a name or a credit code: ${leftOut.join('; ')}`,
    ),
  });
}

/** Those that name a company; a sheet may hold codes as numbers. */
function usableRows(rows: readonly FormValues[], { notSpace, notRepeat }: ImportSettings): FormValues[] {
  // Codes become text first, so that the number 123 and the text "12 3" can be recognised as the
  // same code once spaces are removed.
  const texts = rows.map((row) => ({ ...row, unifiedCreditCode: String(row.unifiedCreditCode ?? '') }));
  // Incomplete rows go before repeats are looked for; otherwise a row without a name could take
  // the place of a complete one with the same code.
  const named = prepareRows(texts, { notSpace }).filter(isNamed);
  return prepareRows(named, { notRepeat });
}

async function countries(): Promise<(name: unknown) => string> {
  const items = await demandItems('CountryCitizen');
  // A country is found by its English or its short name. Where the two clash, the short name wins,
  // because it is spread last.
  const known = { ...keyBy(items, 'enName'), ...keyBy(items, 'shortName') };
  return (name) => known[String(name)]?.name ?? ELSEWHERE;
}

/**
 * Answers the ids of the entries that the import replaces. `named` holds the codes as cleaned for
 * storing, and stored codes are compared with them exactly.
 */
async function entriesToLapse(named: ReadonlySet<unknown>): Promise<string[]> {
  const [imported, typed] = await Promise.all(
    [{ newMethod: IMPORTED }, { newMethod: TYPED, blackStatus: 'in' }].map((condition) =>
      strict.getDocuments<BusinessDocument<Entry>>({ ...BLACKLIST, condition }),
    ),
  );
  // Imported entries that are already out but still marked as new are included, so that the mark
  // is left to the latest import alone.
  const earlier = imported?.filter(
    ({ content: { formData } }) => formData.isNew === '1' || formData.blackStatus === 'in',
  );
  // Typed entries whose code isn't in the workbook stay in force.
  const taken = typed?.filter(({ content }) => named.has(content.formData.unifiedCreditCode));
  return [...(earlier ?? []), ...(taken ?? [])].map(({ uniqueId }) => uniqueId);
}
