/** The rules of discount labels: who satisfies them, who holds them, and who can't change the label just now. */
import { isEqual } from 'lodash-es';
import { COMPANY, type Company, type CustomerId, displayName } from '@/business/customers';
import { businessDate } from '@/core/clock';
import { type BusinessDocument, released, strict, where } from '@/core/documents';
import { message } from '@/core/notices';
import { isOutdated } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { type Assignment, changesIn, isSame, withChanges } from './assigning';
import {
  type CustomerList,
  DRAWDOWN,
  isInForce,
  LABEL,
  LABEL_CUSTOMERS,
  type LabelCustomer,
  MAPPING,
  MAPPING_ID,
  type Mapping,
  type MappingEntry,
  SATISFIED,
  USES_LABEL,
} from './records';

type Id = string | number;

const rowsOf = <T>(collectionName: string, name: string, values?: Record<string, unknown>): Promise<T[]> =>
  strict.getDocumentsBySqlCodeAndNotPage<T>(
    storedQuery({ collectionName, serviceName: 'rent' }, `discountLabelFunctions-${name}`, values),
  );

/** Which label each customer holds. */
export async function getDiscountLabelMapping(): Promise<MappingEntry[]> {
  const rows = await rowsOf<MappingEntry>(MAPPING.collectionName, 'discountLabelMapping-debtor');
  return rows.map(({ custId, discountLabelId }) => ({ custId, discountLabelId }));
}

/** Whether all of the first are among the second; false when there is nothing to compare. */
export function getInclude({ arr1, arr2 }: { arr1: readonly Id[]; arr2: readonly Id[] }): boolean {
  const pairs = arr1.flatMap((one) => arr2.filter((other) => isSame(one, other)));
  return arr1.length > 0 && arr2.length > 0 && pairs.length === arr1.length;
}

/** Whether they have something in common; two empty lists have. */
export const getIntersection = ({ arr1, arr2 }: { arr1: readonly Id[]; arr2: readonly Id[] }): boolean =>
  (!arr1.length && !arr2.length) || arr1.some((one) => arr2.some((other) => isSame(one, other)));

interface SatisfyRow {
  debtorId?: CustomerId;
  discountLabelId?: string;
}

const satisfyRows = () => rowsOf<SatisfyRow>(SATISFIED.collectionName, 'satisfyMapping');

/** The debtors for whom a label is meant. */
export async function getSatisfyCustList({ discountLabelId }: { discountLabelId: string }): Promise<CustomerId[]> {
  const rows = await satisfyRows();
  return rows.flatMap((row) => (row.debtorId && isSame(row.discountLabelId, discountLabelId) ? row.debtorId : []));
}

interface Debtors {
  debtorIdList: readonly CustomerId[];
  /** The label at hand. */
  discountLabelId: string;
}

export interface Classified {
  singleLabelCustList: LabelCustomer[];
  multipleLabelCustList: LabelCustomer[];
}

/** Debtors who satisfy one label, and those who can choose among several. */
export const debtorClassify = (debtors: Debtors): Promise<Classified> => classify(debtors, 0);

/** The same, and whoever satisfies none counts as satisfying the label at hand. */
export const debtorClassify1 = (debtors: Debtors): Promise<Classified> => classify(debtors, 1);

async function classify({ debtorIdList, discountLabelId }: Debtors, least: number): Promise<Classified> {
  const lists: Classified = { singleLabelCustList: [], multipleLabelCustList: [] };
  if (!debtorIdList.length) return lists;
  const rows = await satisfyRows();
  const matching = new Map(
    debtorIdList.map((id) => [id, rows.filter(({ debtorId }) => isSame(debtorId ?? 'null', id))]),
  );
  const others = [...matching.values()].flatMap((own) => (own.length > 1 ? own : []));
  const inForce = new Set(await labelsInForce(others.map((row) => row.discountLabelId ?? '')));
  const counts = (row: SatisfyRow) =>
    isSame(row.discountLabelId, discountLabelId) || inForce.has(row.discountLabelId ?? '');
  const customers = await companies(debtorIdList);
  for (const id of debtorIdList) {
    const own = matching.get(id) ?? [];
    const count = Math.max(own.length > 1 ? own.filter(counts).length : own.length, least);
    const entry = entryOf(id, customers.get(id));
    if (count === 1) lists.singleLabelCustList.push({ ...entry, discountLabelId });
    else if (count > 1) lists.multipleLabelCustList.push(entry);
  }
  return lists;
}

async function labelsInForce(ids: readonly string[]): Promise<string[]> {
  if (!ids.length) return [];
  const payLoad = { ...LABEL, searchFactors: where({ uniqueId: [...new Set(ids)] }, 'in') };
  const labels = await strict.getDocumentsByCondition({ payLoad });
  const today = businessDate();
  return labels.flatMap(({ uniqueId, content }) => (isInForce(content.formData, today) ? uniqueId : []));
}

/** As they were last released. */
export async function companies(ids: readonly CustomerId[]): Promise<Map<CustomerId, Company>> {
  const payLoad = { ...released(COMPANY), searchFactors: where({ uniqueId: [...new Set(ids)] }, 'in') };
  const found = await strict.getDocumentsByCondition<BusinessDocument<Company>>({ payLoad });
  return new Map(found.map(({ uniqueId, content }) => [uniqueId, content.formData]));
}

const entryOf = (id: CustomerId, { custId = '', custName = '', custEnglishName = '' }: Company = {}) => ({
  id,
  custId: id,
  custCode: custId,
  custNameCn: custName,
  custNameEn: custEnglishName,
});

/**
 * Changes the mapping, which is everybody's: only the customers concerned, and from its newest state. `before` is the
 * mapping from which the user has chosen, so that nobody loses a label that somebody else gave meanwhile.
 */
export async function upDataMappingTab({
  before,
  ...assignment
}: Assignment & { before?: readonly MappingEntry[] }): Promise<void> {
  await changeNewest<BusinessDocument<Mapping>>(
    () => strict.getDocumentByUniqueId({ ...MAPPING, id: MAPPING_ID }),
    async ({ id, revision, content }) => {
      const { mappinglist = [] } = content.formData;
      const isHeldHere = (custId: CustomerId) =>
        mappinglist.some(
          (entry) => isSame(entry.custId, custId) && isSame(entry.discountLabelId, assignment.discountLabelId),
        );
      const changes = changesIn(before ?? mappinglist, assignment);
      const next = withChanges(
        mappinglist,
        changes.filter(({ custId, discountLabelId }) => discountLabelId || isHeldHere(custId)),
      );
      if (isEqual(next, mappinglist)) return;
      const formData = { ...content.formData, mappinglist: next };
      await strict.updateDocument({
        id,
        revision,
        schema: { content: MAPPING },
        content: { ...content, formData },
        serviceName: MAPPING.serviceName,
      });
    },
  );
}

/** When somebody else was faster, the change is made once more, from their state. */
async function changeNewest<T>(read: () => Promise<T | null | undefined>, change: (document: T) => Promise<void>) {
  for (;;) {
    const document = await read();
    if (!document) return;
    try {
      await change(document);
      return;
    } catch (error) {
      if (!isOutdated(error)) throw error;
    }
  }
}

/** The customers whose drawdown is under way: all of them, or those who use their label for it. */
async function drawing({ onlyWithLabel }: { onlyWithLabel: boolean }): Promise<Set<string>> {
  const running = await strict.getDocuments<
    BusinessDocument<{ custUniqueId?: CustomerId; discountLabelState?: string }>
  >({
    collectionName: 'flow_business_record',
    serviceName: 'archive',
    contentCondition: { flowDefId: DRAWDOWN, flowState: 'R' },
  });
  const locking = running.filter(
    ({ content }) => !onlyWithLabel || isSame(content.formData.discountLabelState, USES_LABEL),
  );
  return new Set(locking.map(({ content }) => String(content.formData.custUniqueId ?? '')));
}

async function firstLocked(changes: readonly LabelCustomer[], onlyWithLabel: boolean): Promise<Company | undefined> {
  if (!changes.length) return undefined;
  const locked = await drawing({ onlyWithLabel });
  const first = changes.find(({ custId }) => locked.has(String(custId)));
  return first && ((await companies([first.custId])).get(first.custId) ?? {});
}

/** Whether the labels of these customers can change from the old list to the new one: none of them draws just now. */
export async function checkChangeList({
  oldExportList,
  exportList,
}: {
  oldExportList: readonly LabelCustomer[];
  exportList: readonly LabelCustomer[];
}): Promise<boolean> {
  const listed = new Set(exportList.map(({ custId }) => String(custId)));
  const removed = oldExportList
    .filter(({ custId }) => !listed.has(String(custId)))
    .map((one) => ({ ...one, discountLabelId: '' }));
  const before = new Map(oldExportList.map((one) => [String(one.custId), one.discountLabelId ?? '']));
  const changed = exportList.filter(
    ({ custId, discountLabelId }) => !isSame(before.get(String(custId)), discountLabelId),
  );
  const customer = await firstLocked([...removed, ...changed], false);
  if (!customer) return true;
  const number = customer.custId ?? '';
  message.warning(
    trStr(
      `客户编号为${number}的客户在DrawDown流程中，无法修改!`,
      `The customer with customer No.${number}is in the drawdown process and cannot be modified!`,
    ),
  );
  return false;
}

/**
 * Whether the customers of a label can be saved so. It looks at those whose label in the mapping would change: also a
 * customer who comes from another label loses that one in the middle of a drawdown.
 */
export async function upDateInfo(assignment: Assignment): Promise<boolean> {
  const customer = await firstLocked(changesIn(await getDiscountLabelMapping(), assignment), true);
  if (!customer) return true;
  message.warning(
    trStr(
      `${customer.custName ?? ''}客户在DrawDown流程中，无法修改!`,
      `${displayName(customer)} is in the drawdown process and cannot be modified!`,
    ),
  );
  return false;
}

/** The lists of customers in which one holds a label. */
export const findDiscountLabelInfo = (entry: { discountLabelId: string; custId: CustomerId }) =>
  rowsOf<BusinessDocument<CustomerList>>('discountLabel_customer_info_res', 'info', entry);

/** By which templates the rents of a limit's debtor can be computed: those agreed with the debtor, else the firm's own. */
export async function getPaymentMode({ limitId }: { limitId: string }): Promise<string[]> {
  // The limit can be one that is applied for.
  const place = { collectionName: 'limit_credit_info', serviceName: 'credit' } as const;
  const limit = limitId ? await strict.getDocumentByUniqueId({ ...place, id: limitId }) : undefined;
  const debtorId = limit?.content.formData.custId ?? '';
  const businessUnit = debtorId ? ((await companies([debtorId])).get(debtorId)?.businessUnit ?? '') : '';
  const templatesIn = async (...query: Parameters<typeof rowsOf>) =>
    (await rowsOf<{ algTemplate?: string }>(...query)).flatMap(({ algTemplate }) => algTemplate || []);
  const agreed = await templatesIn('special_schema_apply_res', 'result1', { debtorId });
  return agreed.length ? agreed : templatesIn('price_schema', 'result2', { businessUnit });
}

/** What a change makes of the customers of each label; nothing leaves them as they are. */
async function changeLists(change: (list: CustomerList) => CustomerList): Promise<void> {
  const lists = await strict.getDocuments({ ...LABEL_CUSTOMERS });
  for (const { id: listId, content: listed } of lists) {
    if (isEqual(change(listed.formData), listed.formData)) continue;
    await changeNewest<BusinessDocument<CustomerList>>(
      () => strict.getDocumentById({ ...LABEL_CUSTOMERS, id: listId }),
      async ({ id, revision, content }) => {
        const commitData = { ...content, formData: change(content.formData) };
        await strict.release({ ...LABEL_CUSTOMERS, id, revision, commitData });
      },
    );
  }
}

/** Whoever gets a label stands in the list of that label, and in no other as its holder. */
export const upDateCustomerLabelinfo = ({ customerLabelInfo: own }: { customerLabelInfo: LabelCustomer }) =>
  changeLists(({ multipleLabelCustList = [], exportList = [], ...list }) => {
    const { discountLabelId = '', discountLabelName = '', labelDistributionDate, assignorName, assignorId } = own;
    const label = { discountLabelId, discountLabelName, labelDistributionDate, assignorName, assignorId };
    const isOwn = ({ custId }: LabelCustomer) => isSame(custId, own.custId);
    const isHere = Boolean(discountLabelId) && isSame(list.discountLabelId, discountLabelId);
    const others = isHere
      ? exportList.map((one) => (isOwn(one) ? own : one))
      : exportList.filter((one) => !isOwn(one) || !one.discountLabelId);
    return {
      ...list,
      multipleLabelCustList: multipleLabelCustList.map((one) => (isOwn(one) ? { ...one, ...label } : one)),
      exportList: isHere && !exportList.some(isOwn) ? [...others, own] : others,
    };
  });

/** Takes a label that is deleted out of the lists of the others. */
export const upDateCustomerLabelinfo2 = ({ discountLabelId }: { discountLabelId: string }) =>
  changeLists(({ multipleLabelCustList = [], exportList = [], ...list }) => {
    const holdsIt = (one: LabelCustomer) => isSame(one.discountLabelId, discountLabelId);
    const none = { discountLabelId: '', discountLabelName: '', labelDistributionDate: '' };
    return {
      ...list,
      multipleLabelCustList: multipleLabelCustList.map((one) => (holdsIt(one) ? { ...one, ...none } : one)),
      exportList: exportList.filter((one) => !holdsIt(one)),
    };
  });

/** Removes what says who satisfies and who holds a label. */
export async function deleteDlCustInfo({
  discountLabelId,
  discountLabelCustomerId: id,
}: {
  discountLabelId: string;
  discountLabelCustomerId?: string;
}): Promise<void> {
  await upDataMappingTab({ discountLabelId, exportList: [] });
  if (id) {
    await strict.deleteDocument({ ...LABEL_CUSTOMERS, id });
    await strict.deleteDocument({ ...released(LABEL_CUSTOMERS), id });
  }
  const [satisfied] = await strict.getDocuments({ ...SATISFIED, condition: { discountLabelId } });
  if (satisfied) await strict.deleteDocument({ ...SATISFIED, id: satisfied.id });
  await upDateCustomerLabelinfo2({ discountLabelId });
}

/** Deletes a label with all that is known of its customers; false when one of them uses it just now. */
export async function deleteDiscountLabel({ discountLabelId }: { discountLabelId: string }): Promise<boolean> {
  if (!(await upDateInfo({ discountLabelId, exportList: [] }))) return false;
  // The server refuses this where drawdowns name the label, and then nothing has changed.
  await strict.deleteDocument({ ...released(LABEL), id: discountLabelId });
  const [list] = await strict.getDocuments({ ...LABEL_CUSTOMERS, condition: { discountLabelId } });
  await deleteDlCustInfo({ discountLabelId, discountLabelCustomerId: list?.id });
  await strict.deleteDocument({ ...LABEL, id: discountLabelId });
  return true;
}
