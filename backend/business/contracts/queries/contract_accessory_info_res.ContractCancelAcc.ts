import { securedBy } from '@backend/business/receipts/contractDebts';
import type { Stored, StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { pick } from 'lodash-es';
import { REVISION } from '@/business/contracts/rows/records';
import { englishNamesOf } from '../accessoryContracts';

const isSecurity = ({ content }: Stored) => content.formData.contractType !== REVISION;

/** The contracts that secure others, in force or void. */
export const query: StoredQuery = (_, { store }) =>
  store
    .all('contract_accessory_info_res')
    .filter(isSecurity)
    .map((contract) => ({ ...contract, secured: securedBy(store, contract) }))
    .map(({ id, uniqueId, schemaUniqueCode, secured, content: { formData } }) => ({
      id,
      uniqueId,
      schemaUniqueCode,
      contractType: 'accessory',
      contractCode: formData.accessoryCode,
      amount: formData.guaranteeAmount,
      /** Whoever voids it is told. */
      secured,
      guaranteeType: formData.contractType,
      custEnName: englishNameOf(store, formData.custId),
      traderEnDisplay: englishNamesOf(store, formData),
      ...pick(formData, ['custId', 'custName', 'traderDisplay', 'signDate', 'state']),
    }));
