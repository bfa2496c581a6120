/** The guarantee, mortgage and pledge contracts of the first deal. */
import { nameOf } from '../../story/customers';
import { contracts, find } from '../../story/deals';
import { day, idOf, released } from '../../story/records';

const ROWS = [
  ['G01', '1', ['cust1008']],
  ['G02', '1', ['person2001', 'person2002']],
  ['M01', '2', ['person2001']],
  ['P01', '3', ['cust1008']],
] as const;

const main = find(contracts, 'contract1');

export const examples = ROWS.map(([ending, contractType, parties], at) => {
  const formData = {
    ContractCode: main.code + ending,
    mainContractUniqueId: main.id,
    projectUniqueId: main.project,
    custId: main.customer,
    custName: nameOf(main.customer),
    contractType,
    traderList: parties.map((party) => ({ trader: party, traderDisplay: nameOf(party) })),
    trader: parties[0],
    traderDisplay: parties.map(nameOf).join('，'),
    signDate: day(-main.signed),
    state: '1',
    _isValidate: true,
  };
  return released(idOf('accessory', main.id, at), formData, { by: 'zhaolei', on: -main.signed });
});
