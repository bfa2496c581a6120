/*
 * Picks the purchases of one main contract and adds supplier fields taken from their trader.
 */
import type { StoredQuery } from '@backend/server/contract';
import { PURCHASE } from '@/business/contracts/subcontracts/kinds';

/** What was bought under a main contract, and from whom. */
export const query: StoredQuery = ({ mainContractUniqueId }, { store }) =>
  store
    .all('contract_accessory_info_res')
    .filter(({ schemaUniqueCode, content }) => {
      // Without an id nothing matches. Otherwise undefined would equal undefined and bring in
      // purchases that name no main contract.
      return (
        schemaUniqueCode === PURCHASE &&
        mainContractUniqueId &&
        content.formData.mainContractUniqueId === mainContractUniqueId
      );
    })
    .map((one) => {
      const { trader, traderDisplay } = one.content.formData;
      const seller = { supplierUniqueId: trader, supplier: traderDisplay };
      // The seller is spread first, so supplier fields already stored win.
      return { ...one, content: { formData: { ...seller, ...one.content.formData } } };
    });
