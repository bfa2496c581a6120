/** What secures a deal, in one list for each. */
import { contracts, find } from '@backend/story/deals';
import { released } from '@backend/story/records';
import { groupBy } from 'lodash-es';
import { examples as accessories } from './contract_accessory_info';

/** What a lease buys from its supplier secures nothing, and stands in no list. */
const listed = accessories.filter(({ content }) => content.formData.contractListUniqueId);
/**
 * Gives one pair of list id and rows for each contract that has sub-contracts. A group exists only
 * because a row fell into it, so none is empty; the cast in `examples` relies on that.
 */
const lists = Object.entries(groupBy(listed, ({ content }) => content.formData.contractListUniqueId));

export const examples = lists.map(([id, rows]) => {
  const [{ content }] = rows as [(typeof rows)[number]];
  // These are read from the first row alone. That is enough, because the rows of a list come from
  // one contract and agree in them.
  const { creditUniqueId, limitCode, custId, custName, mainContractUniqueId } = content.formData;
  const contractList = rows.map(({ id: contractId, content: { formData } }) => ({
    id: contractId,
    contractId,
    select: true,
    defaultList: 1,
    trader: formData.trader,
    contractType: formData.contractType,
    customerType: formData.customerType,
    isFormContract: formData.isFormContract,
    contractCode: formData.accessoryCode,
    traderDisplay: formData.traderDisplay,
    guaranteeAmount: formData.guaranteeAmount,
    enterpriseGuaranteeList: formData.enterpriseGuaranteeList,
  }));
  const { signed } = find(contracts, String(mainContractUniqueId));
  // The list takes the id its rows already carry in `contractListUniqueId`, which is how they find
  // each other. It is dated to the day on which the main contract was signed.
  return released(id, { creditUniqueId, limitCode, custId, custName, contractList }, { by: 'zhaolei', on: -signed });
});
