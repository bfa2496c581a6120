/*
 * Extends each stored draft with fields looked up from its debtor, from a structure in force and
 * from the parameter table. Nothing is filtered out: a lookup that finds nothing leaves its fields
 * undefined, and the draft is still listed.
 */
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { paramItems } from '@backend/store/paramTable';
import { IN_FORCE } from '@/business/prices/records';

/** The drafts, with what their approval is told of the debtor, and of the structure that counts without it. */
export const query: StoredQuery = (_, { store }) =>
  store.all('special_schema_apply').map((draft) => {
    const { debtorId, debtorName, algTemplate } = draft.content.formData;
    const debtor = store.find('customer_basic_info_res', String(debtorId))?.content.formData;
    // The first match in store order counts, unlike labelOf, which takes the last.
    const usual = store.all('price_schema').find(({ content: { formData } }) => {
      return formData.state === IN_FORCE && formData.businessUnit === debtor?.businessUnit;
    });
    const { schemaName: defaultSchemaName, segment, businessType } = usual?.content.formData ?? {};
    // The draft is spread first, so the fields below win over any of the same name at its top
    // level; its content stays as stored.
    return {
      ...draft,
      sales: debtor?.primaryMG,
      custUniqueId: debtorId,
      custCode: debtor?.custId,
      custName: debtorName,
      custEnName: englishNameOf(store, debtorId),
      ...{ segment, businessType, defaultSchemaId: usual?.id, defaultSchemaName },
      schemaName: paramItems(store, 'algTemplate').find(({ name }) => name === algTemplate)?.shortName,
    };
  });
