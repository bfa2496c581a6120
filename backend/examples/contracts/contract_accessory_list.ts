/** The list of what secures the first deal. */
import { nameOf } from '../../story/customers';
import { codeOfLimit, contracts, find } from '../../story/deals';
import { released } from '../../story/records';
import { examples as accessories } from './contract_accessory_info';

/**
 * Must be the same deal as in contract_accessory_info, or the header would name another limit and
 * customer than the contracts below it.
 */
const main = find(contracts, 'contract1');

/**
 * The rows are copied from the accessory records, so the codes and amounts can't differ. Only G01
 * brings an enterpriseGuaranteeList; it is undefined in the others.
 */
const formData = {
  creditUniqueId: main.limit,
  limitCode: codeOfLimit(main.limit),
  custId: main.customer,
  custName: nameOf(main.customer),
  contractList: accessories.map(({ id, content: { formData } }) => ({
    id,
    contractId: id,
    contractType: formData.contractType,
    customerType: formData.customerType,
    isFormContract: formData.isFormContract,
    contractCode: formData.accessoryCode,
    traderDisplay: formData.traderDisplay,
    guaranteeAmount: formData.guaranteeAmount,
    enterpriseGuaranteeList: formData.enterpriseGuaranteeList,
  })),
};

/**
 * The accessory contracts point back to this id in their contractListUniqueId, so both have to
 * change together.
 */
export const examples = [released('accessorylist1', formData, { by: 'zhaolei', on: -main.signed })];
