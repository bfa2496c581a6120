/** The quotations of a manufacturer's project, with all that belongs to them. */

import { MANUFACTURER } from '@/business/schedules';
import { type BusinessDocument, formFields, type HierarchicalFactor, strict, where } from '@/core/documents';
import { sumOf } from '@/core/money';
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import type { TaskGuideProps } from '@/engine/contract';
import type { ListRow } from '@/lists/contract';
import { documentsOf } from '@/lists/query/documents';
import { type CreditLine, faultOfQuotations, withThings } from './quotationChecks';
import { LEASE, type LeasedThing, type LesseeQuotation, PROJECT, QUOTATION } from './records';

type Quoted = BusinessDocument<LesseeQuotation>;

/** Where a finished step is looked back at, as they were then. */
export async function withLeasedThings(rows: ListRow[], projectUniqueId: string, guide: TaskGuideProps) {
  // An empty page needs no leased things, so the query is spared.
  if (!rows.length) return rows;
  const list = { props: guide };
  // One query fetches the things of the whole project, and withThings then sorts them to the rows
  // by projectQuotationUniqueId. The guide goes along in the list's props.
  const leases = await documentsOf({ ...LEASE, list, condition: { projectUniqueId } });
  return withThings(
    rows as unknown as Quoted[],
    leases as unknown as BusinessDocument<LeasedThing>[],
  ) as unknown as ListRow[];
}

const quotationsIn = async (projectUniqueId: string) =>
  (await strict.getDocuments({ ...QUOTATION, condition: { projectUniqueId } })) as unknown as Quoted[];

/** Undefined when nothing is in the way. */
export async function faultOfProject(projectUniqueId: string, manufacturerId: string) {
  // The three reads don't depend on each other and run side by side. If one rejects, the whole
  // check rejects instead of reporting that nothing is in the way.
  const [quotations, leases, credit] = await Promise.all([
    quotationsIn(projectUniqueId),
    strict.getDocuments({ ...LEASE, condition: { projectUniqueId } }),
    strictRequest<{ content: { formData: CreditLine } } | undefined>(
      withQuery('/api/manufacturer/newestCredit', { customerId: manufacturerId }),
    ),
  ]);
  // Fills leasesName from the leased things. The check for missing fields relies on this, as it
  // would otherwise judge the name stored with the quotation.
  const complete = withThings(quotations, leases as unknown as BusinessDocument<LeasedThing>[]);
  // Without a credit record the limit counts as 0, so a positive financed sum is refused. The
  // rents are read just when the first check finds nothing, since they cost a read per quotation.
  return faultOfQuotations(complete, credit?.content.formData) ?? (await faultOfRents(quotations));
}

/** Some ways of reckoning rents wait for rows, or for a workbook, also after other terms have changed. */
async function faultOfRents(quotations: readonly Quoted[]): Promise<readonly [string, string] | undefined> {
  // Goes one by one and stops at the first lessee whose rents are incomplete, so the message names
  // that one.
  for (const { id, content } of quotations) {
    // A quotation without stored terms falls back to an empty list of rents and is treated as
    // incomplete.
    const { rentCells = [], outdated } = (await MANUFACTURER.read({ ...QUOTATION, id })) ?? {};
    const { custName } = content.formData;
    if (!rentCells.length || outdated)
      return [`请维护${custName}的租金表！`, `Please complete the rents of ${custName}!`];
  }
  return undefined;
}

/** The project says what its lessees get and pay in all. */
export async function updateSums(projectUniqueId: string): Promise<void> {
  // Reads the quotations afresh, so callers must have stored or deleted theirs before. Principals
  // of 100 and 50 give a principalSum of 150, and with no quotations left the sums return to 0.
  const quotations = (await quotationsIn(projectUniqueId)).map(({ content }) => content.formData);
  const sums = {
    principalSum: sumOf(quotations, 'principal'),
    chargeAmountSum: sumOf(quotations, 'chargeAmount'),
    serviceChargeSum: sumOf(quotations, 'serverAmount'),
  };
  await strict.updateFields({
    ...PROJECT,
    searchFactors: where({ uniqueId: projectUniqueId }),
    fieldFactors: formFields(sums, 'double'),
  });
}

interface Linked extends HierarchicalFactor {
  /**
   * True for a document that has to stay when its quotation is deleted. A link without this
   * function gives up its documents.
   */
  isLeft?: (document: BusinessDocument, processId: string | undefined) => boolean;
}

/** What goes with a quotation. Its archived documents do when they were made in this process. */
const LINKS: readonly Omit<Linked, 'localField' | 'as'>[] = [
  { collectionName: LEASE.collectionName, foreignField: 'content.formData.projectQuotationUniqueId' },
  { collectionName: 'webfs_file', foreignField: 'content.formData.fileId' },
  { collectionName: 'document_list', foreignField: 'content.formData.relateUniqueId' },
  {
    collectionName: 'pageoffice_file',
    foreignField: 'content.formData.uniqueId',
    // Goes just when both hold: the flow is the given process and isArchive is the text 'true'.
    // With processId "p1", a document of flow "p1" marked 'true' is deleted, while one of flow
    // "p2" or marked 'false' stays.
    isLeft: ({ content: { formData } }, processId) => formData.flowId !== processId || formData.isArchive !== 'true',
  },
  { collectionName: 'contract_main_info', foreignField: 'content.formData.projectQuotationUniqueId' },
];
/**
 * The joined documents come back under content, keyed by their collection's name, which is where
 * removeQuotations looks for them.
 */
const LINKED = LINKS.map((one): Linked => ({ ...one, localField: 'uniqueId', as: `content.${one.collectionName}` }));

/** Deletes them with what belongs to them, and brings the sums of the project up to date. */
export async function removeQuotations(ids: readonly string[], projectUniqueId: string, processId?: string) {
  // The given ids are matched with uniqueId, not with the document's id. isLeft is taken out of
  // the factors because it is a function for use here, not part of the query.
  const found = await strict.getDocumentsByCondition({
    payLoad: {
      ...QUOTATION,
      searchFactors: where({ uniqueId: ids }, 'in'),
      hierarchicalFactors: LINKED.map(({ isLeft: _, ...factor }) => factor),
    },
  });
  // Gathered before anything is deleted, because the links are found through the quotations. A
  // quotation without documents in a collection adds an empty list.
  const linked = LINKED.map(({ collectionName, isLeft }) => ({
    collectionName,
    ids: found
      .flatMap(({ content }) => ((content as Record<string, unknown>)[collectionName] ?? []) as BusinessDocument[])
      .filter((document) => !isLeft?.(document, processId))
      .map(({ id }) => id),
  }));
  await strict.deleteDocuments({ ...QUOTATION, ids: found.map(({ id }) => id) });
  for (const { collectionName, ids } of linked) {
    // Here ids are the linked documents of one collection, hiding the parameter of the same name.
    // Collections with nothing to delete are skipped.
    if (ids.length) await strict.deleteDocuments({ serviceName: 'manufacturer', collectionName, ids });
  }
  // Comes after the deletion, since the sums are taken from the quotations that are still stored.
  await updateSums(projectUniqueId);
}
