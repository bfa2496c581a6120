/** The customers to whom a label can be given, as they stand on its page. */

import { sortBy } from 'lodash-es';
import { strict } from '@/core/documents';
import { type Classified, debtorClassify, getDiscountLabelMapping, getSatisfyCustList } from './discountLabelFunctions';
import { type LabelDocument, labelsToGive, nameIn } from './distribution';
import { LABEL_CUSTOMERS, type LabelCustomer, type MappingEntry } from './records';

export interface CustomersOfLabel extends Classified {
  /** The stored list of the label's customers. */
  id?: string;
  /** Who held which label when this was read. */
  mapping: readonly MappingEntry[];
  /** Those among which customers can choose. */
  labels: readonly LabelDocument[];
  exportList: readonly LabelCustomer[];
}

/**
 * Those who satisfy the label now. Who holds which is told by the mapping, since labels are also given in other places; the
 * stored lists of the labels know who gave them, and when.
 */
export async function customersOfLabel(discountLabelId: string): Promise<CustomersOfLabel> {
  const [debtorIdList, mapping, labels, lists] = await Promise.all([
    getSatisfyCustList({ discountLabelId }),
    getDiscountLabelMapping(),
    labelsToGive(discountLabelId),
    strict.getDocuments({ ...LABEL_CUSTOMERS, condition: {} }),
  ]);
  const classified = await debtorClassify({ debtorIdList, discountLabelId });
  const stored = lists.find(({ content }) => content.formData.discountLabelId === discountLabelId);
  // The label's own list first: others may still name whoever has left them.
  const given = sortBy(lists, (list) => list !== stored).flatMap(({ content: { formData } }) => [
    ...(formData.exportList ?? []),
    ...(formData.multipleLabelCustList ?? []),
  ]);
  const withLabel = (customer: LabelCustomer): LabelCustomer => {
    const entry = mapping.find(({ custId }) => custId === customer.custId);
    const held = entry?.discountLabelId ?? '';
    const known = given.find((one) => one.custId === customer.custId && one.discountLabelId === held);
    const { labelDistributionDate = entry?.labelDistributionDate, assignorName, assignorId } = known ?? {};
    return {
      ...customer,
      discountLabelId: held,
      discountLabelName: held && nameIn(labels, held),
      ...(held && { labelDistributionDate, assignorName, assignorId }),
    };
  };
  const single = classified.singleLabelCustList.map((customer) => {
    const known = withLabel(customer);
    return known.discountLabelId === discountLabelId ? { ...known, select: true } : { ...customer, select: false };
  });
  const multiple = classified.multipleLabelCustList.map(withLabel);
  return {
    id: stored?.id,
    mapping,
    labels,
    singleLabelCustList: single,
    multipleLabelCustList: multiple,
    exportList: [...single, ...multiple].filter(
      (one) => one.discountLabelId === discountLabelId && one.select !== false,
    ),
  };
}
