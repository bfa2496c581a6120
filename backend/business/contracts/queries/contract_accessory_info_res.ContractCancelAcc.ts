import { securedBy } from '@backend/business/receipts/contractDebts';
import type { Stored, StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { pick } from 'lodash-es';
import { REVISION } from '@/business/contracts/rows/records';
import { listIn } from '@/core/values';

const isSecurity = ({ content }: Stored) => content.formData.contractType !== REVISION;

type Fields = Record<string, unknown>;
type Party = Partial<Record<'trader' | 'traderDisplay', string>>;

/** A guarantee can bind several. */
const partiesOf = ({ traderList, trader, traderDisplay }: Fields): readonly Party[] => {
  const parties = listIn(traderList) as readonly Party[];
  return parties.length ? parties : [{ trader, traderDisplay } as Party];
};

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
      traderEnDisplay: partiesOf(formData)
        .map(({ trader, traderDisplay }) => englishNameOf(store, trader) ?? traderDisplay)
        .join(', '),
      ...pick(formData, ['custId', 'custName', 'traderDisplay', 'signDate', 'state']),
    }));
