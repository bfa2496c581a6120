/** What factoring contracts still have to fulfil after they were paid out: as it was agreed, and what was added since. */
import { CONDITIONS, hasFileIn } from '@backend/business/contracts/riskConditions';
import type { Store, Stored } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { releasedOf } from '@backend/store/versions';
import { conditionsOf, isSet, MOST_PAYMENTS, type RiskCondition } from '@/business/factoring/riskConditions';
import { listIn } from '@/core/values';

/**
 * The deadline that marks a condition as due after payment. It is compared as text, so a stored
 * number 4 matches too.
 */
const AFTER_PAYMENT = '4';

/**
 * Reading is all these functions need, so they ask for no more of the store.
 */
type Sees = Pick<Store, 'all' | 'find'>;

/** With the newest state of their conditions. */
export const contractsWithConditions = (store: Sees) => {
  // Keyed by contract, so if two records name the same contract the later one counts. Contracts
  // without a record are left out below.
  const held = new Map(store.all(CONDITIONS).map((one) => [one.content.formData.factorUniqueId, one]));
  return store.all(releasedOf('contract_main_info')).flatMap(({ id, content: { formData } }) => {
    const riskCondition = held.get(id);
    if (!riskCondition) return [];
    // The contract's own code stands in only when the agreement number is undefined; an empty
    // string would be kept.
    const { custId, custName, ContractCode, singleFactorProtocolCode = ContractCode } = formData;
    const customer = { custId, custName, custEnName: englishNameOf(store, custId) };
    return [{ id, uniqueId: id, ...customer, singleFactorProtocolCode, riskCondition }];
  });
};

/**
 * One row per condition, agreed ones before added ones. The condition's id replaces the
 * contract's, so rows of one contract stay distinct. A condition agreed for the second payment
 * gets paymentTimes '2' and isNew '0'; an added one has no payment and gets '1'.
 */
export function conditionsAfterFunding(store: Sees) {
  const isProved = hasFileIn(store);
  return contractsWithConditions(store).flatMap(({ riskCondition, ...contract }) =>
    [...agreedIn(store, riskCondition), ...addedIn(riskCondition)].map(({ paymentTimes, condition }) => ({
      ...contract,
      id: condition.id,
      uniqueId: condition.id,
      conditionId: condition.id,
      paymentTimes,
      conditions: condition.conditions,
      responsible: condition.responsible,
      isNew: paymentTimes ? '0' : '1',
      isProved: isProved(condition) ? '1' : '0',
      unionRiskCondition: condition,
    })),
  );
}

/** The conditions of each payment, as they were approved. */
export const conditionsByPayment = (store: Sees) =>
  contractsWithConditions(store).map(({ riskCondition, ...contract }) => {
    // Taken from the released copy, so changes not yet released don't show; without such a copy
    // the data is empty.
    const approved = store.find(releasedOf(CONDITIONS), riskCondition.id)?.content.formData ?? {};
    return { ...contract, allPayTimes: MOST_PAYMENTS, riskConditionData: approved };
  });

interface Found {
  /** The payment for which it was agreed; what was added since belongs to none. */
  paymentTimes?: string;
  condition: RiskCondition;
}

/**
 * Walks through payments 1 to MOST_PAYMENTS in the released copy, keeping the selected conditions
 * with the right deadline.
 */
function agreedIn(store: Sees, { id }: Stored): Found[] {
  const approved = store.find(releasedOf(CONDITIONS), id)?.content.formData ?? {};
  return Array.from({ length: MOST_PAYMENTS }, (_, at) => at + 1).flatMap((payment) =>
    listIn<RiskCondition>(approved[conditionsOf(payment)])
      .filter(({ deadline, select }) => String(deadline) === AFTER_PAYMENT && isSet(select))
      .map((condition) => ({ paymentTimes: String(payment), condition })),
  );
}

/**
 * Reads the current record, not the released copy, and takes each entry without checking deadline
 * or selection.
 */
const addedIn = ({ content }: Stored): Found[] =>
  listIn<RiskCondition>(content.formData.newAfterFundingList).map((condition) => ({ condition }));
