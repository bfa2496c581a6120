/** What the choice of labels for customers changes. */
import type { LabelCustomer, MappingEntry } from './records';

/** Ids are compared as texts, and nothing is no label. */
export const isSame = (one: unknown, other: unknown): boolean => String(one ?? '') === String(other ?? '');

export interface Assignment {
  /** The label at hand. */
  discountLabelId: string;
  /** Who is to hold which label. */
  exportList: readonly LabelCustomer[];
}

/** The entries of customers whose label changes: they get another one, or hold this one and are listed no more. */
export function changesIn(mapping: readonly MappingEntry[], assignment: Assignment): LabelCustomer[] {
  const { discountLabelId, exportList } = assignment;
  const labels = new Map(mapping.map((entry) => [String(entry.custId), entry.discountLabelId]));
  // Of several entries for a customer the last one counts.
  const wanted = new Map(exportList.map((entry) => [String(entry.custId), entry]));
  const removed = mapping
    .filter((entry) => isSame(entry.discountLabelId, discountLabelId) && !wanted.has(String(entry.custId)))
    .map(({ custId }) => ({ custId, discountLabelId: '', labelDistributionDate: '' }));
  const given = [...wanted.values()].filter((one) => !isSame(labels.get(String(one.custId)), one.discountLabelId));
  return [...removed, ...given];
}

/** The mapping with these changes. Everybody has one label at most, and whoever has none doesn't stand there. */
export function withChanges(mapping: readonly MappingEntry[], changes: readonly LabelCustomer[]): MappingEntry[] {
  const changed = new Map(
    changes.map(({ custId, discountLabelId = '', labelDistributionDate = '' }) => [
      String(custId),
      { custId, discountLabelId, labelDistributionDate },
    ]),
  );
  const known = new Set(mapping.map(({ custId }) => String(custId)));
  const added = [...changed.values()].filter(({ custId }) => !known.has(String(custId)));
  return [...mapping.map((entry) => changed.get(String(entry.custId)) ?? entry), ...added].filter(
    ({ discountLabelId }) => discountLabelId,
  );
}

interface By {
  discountLabelId: string;
  assignorName?: string;
  assignorId?: string;
  labelDistributionDate: string;
}

interface Lists {
  singleLabelCustList?: readonly LabelCustomer[];
  multipleLabelCustList?: readonly LabelCustomer[];
}

const isTicked = ({ select }: LabelCustomer): boolean => Boolean(select);

/** Both lists as they are stored, and who holds a label by them. Whoever held it before keeps the day of that. */
export function assigned(
  { singleLabelCustList = [], multipleLabelCustList = [] }: Lists,
  { discountLabelId, ...by }: By,
  before: readonly MappingEntry[] = [],
): Required<Lists> & { exportList: LabelCustomer[] } {
  const held = new Map(before.map((entry) => [String(entry.custId), entry.discountLabelId]));
  const given = (customer: LabelCustomer, label: string): LabelCustomer => {
    const isKept = held.get(String(customer.custId)) === label && customer.labelDistributionDate;
    return { ...customer, ...(!isKept && by), discountLabelId: label };
  };
  const single = singleLabelCustList.map((customer) =>
    isTicked(customer)
      ? given(customer, discountLabelId)
      : { ...customer, labelDistributionDate: '', assignorName: '', assignorId: '' },
  );
  const multiple = multipleLabelCustList.map((customer) =>
    customer.discountLabelId ? given(customer, customer.discountLabelId) : customer,
  );
  return {
    singleLabelCustList: single,
    multipleLabelCustList: multiple,
    exportList: [...single.filter(isTicked), ...multiple.filter((customer) => customer.discountLabelId)],
  };
}

/** Ticks all customers, or none when all are ticked. */
export function allTicked(
  customers: readonly LabelCustomer[],
  { discountLabelName, ...by }: By & { discountLabelName?: string },
): LabelCustomer[] {
  const nobody = {
    discountLabelName: '',
    discountLabelId: '',
    labelDistributionDate: '',
    assignorName: '',
    assignorId: '',
  };
  return customers.every(isTicked)
    ? customers.map((customer) => ({ ...customer, select: false, ...nobody }))
    : customers.map((customer) => ({ ...customer, select: true, discountLabelName, ...by }));
}
