/** What stands below the contracts of the deals: guarantees, mortgages, pledges and purchases. */
import { companyOf, nameOf } from '@backend/story/customers';
import { codeOfLimit, contracts, find, limits, masters } from '@backend/story/deals';
import { packagesOf } from '@backend/story/leases';
import { day, idOf, released } from '@backend/story/records';
import { PURCHASE } from '@/business/contracts/subcontracts/kinds';

/**
 * `ending` is appended to a contract code to make the code of the sub-contract. `parties` can't be
 * empty, since the first of them becomes the trader. `isFormContract` may be left out and then
 * counts as '1'.
 */
type Row = readonly [
  ending: string,
  contractType: string,
  parties: [string, ...string[]],
  amount: number,
  isFormContract?: string,
];

/**
 * The keys are ids of contracts in the story, and each is looked up there. The index of a row goes
 * into `idOf` for its record, so add new rows at the end of their contract if the existing ids
 * should stay as they are.
 */
const ROWS: Readonly<Record<string, readonly Row[]>> = {
  contract1: [
    ['G01', '1', ['cust1008'], 8_000_000],
    ['G02', '1', ['person2001', 'person2002'], 8_000_000],
    ['M01', '2', ['person2001'], 3_000_000],
    // Not the standard text.
    ['P01', '3', ['cust1008'], 2_000_000, '0'],
  ],
  contract5: [['G01', '1', ['person2003'], 3_000_000]],
  contract6: [['G01', '1', ['cust1008'], 2_400_000]],
  contract10: [['G01', '1', ['cust1008'], 3_000_000]],
};

/** What is mortgaged or pledged stands in the limit. */
const thingOf = (limit: string, contractType: string, party: string) =>
  find(limits, limit).guarantees?.find(({ by, type }) => by === party && type === contractType)?.details;

/**
 * Drops all that stands before the first digit: `contract10` gives `accessorylist10`. Rows of one
 * contract share this value, and the lists of securities are grouped by it.
 */
const listOf = (contract: string) => `accessorylist${contract.replace(/^\D+/, '')}`;

/** What was bought for a lease, from its supplier. */
const purchases = ['contract6', 'contract10'].map((id) => {
  const main = find(contracts, id);
  const { code, customer, project, seller, amount, signed } = main;
  // There is no `contractListUniqueId` here, and that is what keeps purchases out of the lists of
  // securities. Setting one would make them show up there.
  const formData = {
    accessoryCode: `${code}Z01`,
    ContractCode: `${code}Z01`,
    accessoryContractName: '买卖合同',
    mainContractUniqueId: id,
    projectUniqueId: project,
    custId: customer,
    custName: nameOf(customer),
    contractType: '8',
    trader: seller,
    traderDisplay: nameOf(seller),
    accessoryContractCount: amount,
    leaseBasic: packagesOf(project),
    isByLeases: 'yes',
    signDate: day(-signed),
    state: '1',
    _isValidate: true,
  };
  const origin = { by: companyOf(customer).manager, on: -signed, schemaUniqueCode: PURCHASE };
  // The id follows the contract's: `contract6` gives `purchase6`, so the two records can't clash.
  return released(id.replace('contract', 'purchase'), formData, origin);
});

export const examples = [
  ...Object.entries(ROWS).flatMap(([contract, rows]) => rows.map(documentOf(contract))),
  ...purchases,
];

/**
 * Works in two steps: the contract is looked up once, and the function that is returned builds a
 * record for each of its rows. It has to be a function declaration, because `examples` above calls
 * it while the module is still loading; a `const` would not be set yet.
 */
function documentOf(contract: string) {
  const main = find(contracts, contract);
  // Under a master agreement the sub-contracts are numbered after the master's code, otherwise
  // after the contract's own.
  const mainCode = main.master ? find(masters, main.master).code : main.code;
  return ([ending, contractType, parties, guaranteeAmount, isFormContract = '1']: Row, at: number) => {
    const [first] = parties;
    // The first party decides for all of them. Row G02 of `contract1` names two persons:
    // `customerType` becomes 'person', `trader` is `person2001`, and both names are joined in
    // `traderDisplay`.
    const isCompany = first.startsWith('cust');
    // Spreading `false` or `undefined` adds nothing, so each kind gets just its own fields. G01 of
    // `contract1` has a company as guarantor and gets `enterpriseGuaranteeList`; G02 has persons
    // and gets none; M01 gets `mortgageType` and whatever details the limit holds for
    // `person2001`.
    const formData = {
      contractListUniqueId: listOf(main.id),
      creditUniqueId: main.limit,
      limitId: main.limit,
      guaraitorId: parties,
      limitCode: codeOfLimit(main.limit),
      accessoryCode: mainCode + ending,
      ContractCode: mainCode + ending,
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
      ...(contractType !== '1' && thingOf(main.limit, contractType, first)),
      signDate: day(-main.signed),
      state: '1',
      _isValidate: true,
    };
    return released(idOf('accessory', main.id, at), formData, { by: 'zhaolei', on: -main.signed });
  };
}
