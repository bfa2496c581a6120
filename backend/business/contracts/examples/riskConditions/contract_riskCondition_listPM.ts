/** Before the first two payments of deal 3 all that was asked for was proved. The third is still to come. */
import { companyOf, nameOf } from '@backend/story/customers';
import { contracts, find, loans } from '@backend/story/deals';
import { day, released } from '@backend/story/records';
import { asked } from './contract_riskCondition_list';

const contract = find(contracts, 'contract3');
/** The proof was there some days before the money left. */
const AHEAD = 2;
/**
 * Deadline '4' means after the payment (放款后), so such a condition can't be proved before the money
 * leaves.
 */
const AFTERWARDS = '4';

/**
 * The payment number is the position among this contract's loans, so their order in `loans`
 * decides which conditions belong to which. For the second loan asked(2) gives three conditions;
 * the one with deadline '4' drops out, and conditions3no2a and conditions3no2b stay, with 'proved'
 * added to their ids so that they differ from the rows they answer.
 */
export const proved = loans
  .filter((loan) => loan.contract === contract.id)
  .map(({ principal, paidOut }, at) => ({
    payment: at + 1,
    principal,
    paidOut,
    on: paidOut - AHEAD,
    conditions: asked(at + 1)
      .filter(({ deadline }) => deadline !== AFTERWARDS)
      .map(({ select, ...condition }) => ({
        ...condition,
        id: `${condition.id}proved`,
        uniqueId: `${condition.id}proved`,
        check: '1',
        displayrow: '1',
      })),
  }));

/**
 * One number names everything of a payment: for 2 the record and its workflow ids are
 * conditions3payment2 and the grant is grant3no2.
 */
export const examples = proved.map(({ payment, principal, paidOut, on, conditions }) =>
  released(
    `conditions3payment${payment}`,
    {
      factorUniqueId: contract.id,
      grantDate: day(paidOut),
      grantCount: String(payment),
      grantId: `grant3no${payment}`,
      procInstId: `conditions3payment${payment}`,
      workItemId: `conditions3payment${payment}`,
      custId: contract.customer,
      custCode: companyOf(contract.customer).number,
      custName: nameOf(contract.customer),
      ContractCode: contract.code,
      payAmount: principal,
      riskConditionList: conditions,
      riskConditionLists: [],
    },
    { by: 'chenjing', on, schemaUniqueCode: 'RiskConditionPayment' },
  ),
);
