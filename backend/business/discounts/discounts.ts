/** Which customers have which discount label, as far as processes and releases decide on it. */
import { unprocessable } from '@backend/server/calls';
import type { Store, Stored } from '@backend/server/contract';
import { text } from '@backend/server/texts';
import { changeInPlace, releasedOf, save, withFields } from '@backend/store/versions';
import type { ProcessEnd } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import { changesIn, withChanges } from '@/business/discounts/assigning';
import {
  DISTRIBUTION,
  type DiscountLabel,
  type Distributed,
  DRAWDOWN,
  isInForce,
  isMeantFor,
  LABEL,
  MAPPING,
  MAPPING_ID,
  type MappingEntry,
  SATISFIED,
  stateOn,
  USES_LABEL,
} from '@/business/discounts/records';
import { dayOf } from '@/core/dateUtil';

type Fields = Record<string, unknown>;

const entriesOf = (mapping: Pick<Stored, 'content'> | undefined) =>
  (mapping?.content.formData.mappinglist ?? []) as readonly MappingEntry[];

export const holders = (store: Store): readonly MappingEntry[] =>
  entriesOf(store.find(MAPPING.collectionName, MAPPING_ID));

/** A label in force, as it was released. */
function labelInForce(store: Store, id: unknown, now: Date): DiscountLabel | undefined {
  const label = store.find(releasedOf(LABEL.collectionName), String(id))?.content.formData as DiscountLabel | undefined;
  return isInForce(label, dayOf(now)) ? label : undefined;
}

/** The customers who draw by their label just now, and keep it until that has ended. */
const locked = (store: Store): Set<unknown> =>
  new Set(
    runningRecords(store)
      .filter(({ content }) => content.flowDefId === DRAWDOWN && content.formData.discountLabelState === USES_LABEL)
      .map(({ content }) => content.formData.custUniqueId),
  );

/** Whether a new state of the mapping takes a label away in the middle of a drawdown. */
export function disturbsDrawdowns(mapping: Pick<Stored, 'content'>, store: Store): boolean {
  const before = holders(store);
  const labelOf = (entries: readonly MappingEntry[], custId: unknown) =>
    entries.find((entry) => entry.custId === custId)?.discountLabelId;
  return [...locked(store)].some((custId) => labelOf(before, custId) !== labelOf(entriesOf(mapping), custId));
}

const DEBTOR = '0';

/** A released label says for whom it is meant, and whether it is in force. */
export function releaseLabel(store: Store, { id, content }: Stored, by: string): void {
  if (!store.all('webfs_file').some((file) => file.content.formData.uniqueId === id)) {
    throw unprocessable('请先上传标签审核文件! / Please upload the review of the label first!');
  }
  const label = content.formData as DiscountLabel;
  changeInPlace(store, LABEL.collectionName, id, { discountLabelState: stateOn(label, dayOf(new Date())) }, by);
  const debtorIdList = store
    .all('customer_basic_info_res')
    .filter((customer) => isDebtor(customer) && isMeantFor(label, customer.id))
    .map((customer) => customer.id);
  satisfy(store, id, debtorIdList, by);
}

const isDebtor = ({ content }: Stored): boolean =>
  [content.formData.custRole ?? []].flat().map(String).includes(DEBTOR);

function satisfy(store: Store, discountLabelId: string, debtorIdList: readonly string[], by?: string): void {
  const known = store
    .all(SATISFIED.collectionName)
    .find(({ content }) => content.formData.discountLabelId === discountLabelId);
  const content = { formData: { discountLabelId, debtorIdList } };
  save(store, SATISFIED.collectionName, { ...(known && { id: known.id }), content }, by);
}

/** Labels come into force and run out on their days. */
export function followDates(store: Store, now: Date): number {
  const today = dayOf(now);
  const late = store
    .all(releasedOf(LABEL.collectionName))
    .filter(({ content }) => content.formData.discountLabelState !== stateOn(content.formData as DiscountLabel, today));
  for (const { id, content } of late) {
    changeInPlace(store, LABEL.collectionName, id, {
      discountLabelState: stateOn(content.formData as DiscountLabel, today),
    });
  }
  return late.length;
}

const NOT_THEIRS = text([
  '所选折扣标签已失效，请重新选择',
  'The chosen discount label is no longer valid, please choose again',
]);

/** A drawdown goes by no other label than the one that its customer holds now. */
export function checkLabel(store: Store, { discountLabelId, custId }: Fields, now: Date): void {
  if (!discountLabelId) return;
  const isHeld = holders(store).some((one) => one.custId === custId && one.discountLabelId === discountLabelId);
  if (!isHeld || !labelInForce(store, discountLabelId, now)) throw new EngineFailure(NOT_THEIRS);
}

/** What the analyst has distributed holds from the approval on. Whoever draws by a label just now keeps that. */
export function enterLabels({ outcome, context, store, record, now }: ProcessEnd): void {
  const distribution = store.find(DISTRIBUTION.collectionName, String(context.checkDiscountLabelId ?? ''));
  const mapping = store.find(MAPPING.collectionName, MAPPING_ID);
  if (outcome !== 'approved' || !distribution || !mapping) return;
  const taken = locked(store);
  const given = ((distribution.content.formData.distributionList ?? []) as Distributed[]).flatMap(
    ({ debtorId: custId, discountLabelId }) =>
      discountLabelId && !taken.has(custId) && labelInForce(store, discountLabelId, now)
        ? { custId, discountLabelId, labelDistributionDate: dayOf(now) }
        : [],
  );
  const by = record.createdUserId;
  const mappinglist = withChanges(
    entriesOf(mapping),
    changesIn(entriesOf(mapping), { discountLabelId: '', exportList: given }),
  );
  save(store, MAPPING.collectionName, withFields(mapping, { mappinglist }), by);
  for (const { custId, discountLabelId } of given) {
    const known = store
      .all(SATISFIED.collectionName)
      .find(({ content }) => content.formData.discountLabelId === discountLabelId);
    const debtors = (known?.content.formData.debtorIdList ?? []) as readonly string[];
    // Labels for all are released before some of their customers come.
    if (!debtors.includes(custId)) satisfy(store, discountLabelId, [...debtors, custId], by);
  }
}
