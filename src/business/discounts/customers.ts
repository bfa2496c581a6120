/** The customers to whom a label can be given, as they stand on its page. */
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
 * Those who satisfy the label now. Who holds it is told by the mapping, since labels are also given in other places; the
 * stored list knows who gave it, and when.
 */
export async function customersOfLabel(discountLabelId: string): Promise<CustomersOfLabel> {
  const [debtorIdList, mapping, labels, [stored]] = await Promise.all([
    getSatisfyCustList({ discountLabelId }),
    getDiscountLabelMapping(),
    labelsToGive(discountLabelId),
    strict.getDocuments({ ...LABEL_CUSTOMERS, condition: { discountLabelId } }),
  ]);
  const lists = await debtorClassify({ debtorIdList, discountLabelId });
  const { exportList: given = [], multipleLabelCustList: several = [] } = stored?.content.formData ?? {};
  const withLabel = (customer: LabelCustomer): LabelCustomer => {
    const held = mapping.find(({ custId }) => custId === customer.custId)?.discountLabelId ?? '';
    const known = [...given, ...several].find((one) => one.custId === customer.custId && one.discountLabelId === held);
    const { labelDistributionDate, assignorName, assignorId } = known ?? {};
    return {
      ...customer,
      discountLabelId: held,
      discountLabelName: held && nameIn(labels, held),
      ...(held && { labelDistributionDate, assignorName, assignorId }),
    };
  };
  const single = lists.singleLabelCustList.map((customer) => {
    const known = withLabel(customer);
    return known.discountLabelId === discountLabelId ? { ...known, select: true } : { ...customer, select: false };
  });
  const multiple = lists.multipleLabelCustList.map(withLabel);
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
