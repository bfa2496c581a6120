/** The guarantee, mortgage and pledge contracts of the first deal. */
import { nameOf } from '../../story/customers';
import { codeOfLimit, contracts, find, limits } from '../../story/deals';
import { day, idOf, released } from '../../story/records';

/** The pledge isn't the standard text. */
const ROWS = [
  ['G01', '1', ['cust1008'], 8_000_000, '1'],
  ['G02', '1', ['person2001', 'person2002'], 8_000_000, '1'],
  ['M01', '2', ['person2001'], 3_000_000, '1'],
  ['P01', '3', ['cust1008'], 2_000_000, '0'],
] as const;

/**
 * The four rows secure this one contract, so its limit, project, customer and signing day go into
 * each of them.
 */
const main = find(contracts, 'contract1');
/** What is mortgaged or pledged stands in the limit. */
const thingOf = (contractType: string, party: string) =>
  find(limits, main.limit).guarantees?.find(({ by, type }) => by === party && type === contractType)?.details;

/**
 * The position of a row goes into its id, so a row put in between shifts the ids after it; the
 * accessory list copies these ids and follows.
 */
export const examples = ROWS.map(([ending, contractType, parties, guaranteeAmount, isFormContract], at) => {
  // The first party stands for the whole row: it decides the customer type, is the trader and is
  // looked up in the limit. G02 has two persons, and person2001 is taken.
  const [first] = parties;
  const isCompany = first.startsWith('cust');
  // Spreading false or undefined adds nothing, so each kind gets just its own fields: G01 has the
  // guarantee list, G02 doesn't because its parties are persons, M01 has mortgageType and P01
  // pledgeType. The details from the limit come late and replace earlier fields of the same name,
  // but not signDate, state or _isValidate.
  const formData = {
    contractListUniqueId: 'accessorylist1',
    creditUniqueId: main.limit,
    limitCode: codeOfLimit(main.limit),
    accessoryCode: main.code + ending,
    ContractCode: main.code + ending,
    mainContractUniqueId: main.id,
    projectUniqueId: main.project,
    custId: main.customer,
    custName: nameOf(main.customer),
    contractType,
    customerType: isCompany ? 'BP' : 'person',
    isFormContract,
    guaranteeAmount,
    traderList: parties.map((party) => ({ trader: party, traderDisplay: nameOf(party) })),
    trader: first,
    traderDisplay: parties.map(nameOf).join('，'),
    ...(contractType === '1' &&
      isCompany && {
        enterpriseGuaranteeList: [{ guarantorId: first, guarantorName: nameOf(first), modeOfResolution: '2' }],
      }),
    ...(contractType === '2' && { mortgageType: '0' }),
    ...(contractType === '3' && { pledgeType: '4' }),
    ...(contractType !== '1' && thingOf(contractType, first)),
    signDate: day(-main.signed),
    state: '1',
    _isValidate: true,
  };
  return released(idOf('accessory', main.id, at), formData, { by: 'zhaolei', on: -main.signed });
});
