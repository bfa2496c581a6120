import type { StoredQuery } from '@backend/server/contract';
import { totalLimitOf } from '../limitTotals';

/** The companies that have the same actual controller as the named one, which comes first, with what they owe together. */
export const query: StoredQuery = ({ custId }, { store }) => {
  const companies = store.all('customer_basic_info_res');
  const named = companies.filter(({ uniqueId }) => uniqueId === custId);
  const controller = named[0]?.content.formData.realControlPersonId;
  const others = companies.filter(
    ({ uniqueId, content }) => controller && uniqueId !== custId && content.formData.realControlPersonId === controller,
  );
  const group = [...named, ...others];
  const groupTotalLimit = totalLimitOf(
    store,
    group.map(({ uniqueId }) => uniqueId),
  );
  return group.map(({ content: { formData } }) => ({
    custName: formData.custName,
    NurelNo: formData.NurelNo,
    groupTotalLimit,
  }));
};
