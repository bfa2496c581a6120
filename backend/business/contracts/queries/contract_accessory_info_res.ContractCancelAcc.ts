/*
 * Turns the stored sub-contracts into flat rows for a list. Revisions are dropped first, so
 * securedBy is not worked out for them. The amount falls back to accessoryContractCount only when
 * guaranteeAmount is null or undefined: a stored 0 stays 0. The arguments of the query are
 * ignored, so the caller gets every row.
 */
import { securedBy } from '@backend/business/receipts/contractDebts';
import type { Stored, StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { pick } from 'lodash-es';
import { REVISION } from '@/business/contracts/rows/records';
import { PURCHASE } from '@/business/contracts/subcontracts/kinds';
import { englishNamesOf } from '../accessoryContracts';

/**
 * A contract without a contractType passes too, since only an exact match with REVISION is left
 * out.
 */
const isSubContract = ({ content }: Stored) => content.formData.contractType !== REVISION;

/** The contracts below others, in force or void. */
export const query: StoredQuery = (_, { store }) =>
  store
    .all('contract_accessory_info_res')
    .filter(isSubContract)
    .map((contract) => ({ ...contract, secured: securedBy(store, contract) }))
    .map(({ id, uniqueId, schemaUniqueCode, secured, content: { formData } }) => ({
      id,
      uniqueId,
      schemaUniqueCode,
      contractType: 'accessory',
      contractCode: formData.accessoryCode,
      amount: formData.guaranteeAmount ?? formData.accessoryContractCount,
      /** Whoever voids it is told. */
      secured,
      // Codes and papers know a purchase as one of the other agreements.
      guaranteeType: schemaUniqueCode === PURCHASE ? 'purchase' : formData.contractType,
      custEnName: englishNameOf(store, formData.custId),
      traderEnDisplay: englishNamesOf(store, formData),
      ...pick(formData, ['custId', 'custName', 'traderDisplay', 'signDate', 'state']),
    }));
