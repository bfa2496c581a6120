/**
 * What still has to be fulfilled after a contract was paid out. Conditions that are added later stand in the contract's
 * document of conditions; nobody's work is lost when two add some at once.
 */
import { range } from 'lodash-es';
import { now } from '@/core/clock';
import { type FormValues, formFields, strict, where } from '@/core/documents';
import { newMark, RequestFailure } from '@/core/request';
import { listIn } from '@/core/values';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { conditionsOf, isSet, type RiskCondition } from './riskConditions';

const CONTRACTS = { serviceName: 'contract', collectionName: 'contract_main_info_res' };
const CONDITIONS = { serviceName: 'contract', collectionName: 'contract_riskCondition_list' };

export type Added = RiskCondition & FormValues;

interface Held {
  riskCondition?: { uniqueId: string; revision?: string; content: { formData: FormValues } };
}

export const getContractInfo = (singleFactorProtocolCode: string): Promise<Held[]> =>
  strict.getDocumentsBySqlCodeAndNotPage<Held>(
    storedQuery(CONTRACTS, 'afterFundingManagement-contractInfos', { singleFactorProtocolCode }),
  );

interface Funded {
  allPayTimes?: number | string;
  /** By payment, under the names of their fields. */
  riskConditionData?: FormValues;
}

const AFTER_PAYMENT = '4';

/** What was agreed for the time after each later payment: the list's own query asks for it. */
export async function agreedLater() {
  const contracts = await strict.getDocumentsBySqlCodeAndNotPage<Funded>(
    storedQuery(CONTRACTS, 'afterFundingManagement-riskCondsPayment', {}),
  );
  return contracts.flatMap((contract) =>
    range(2, Number(contract.allPayTimes ?? 0) + 1).flatMap((payment) =>
      listIn<RiskCondition>(contract.riskConditionData?.[conditionsOf(payment)])
        .filter(({ deadline, select }) => String(deadline) === AFTER_PAYMENT && isSet(select))
        .map((unionRiskCondition) => ({ ...contract, paymentTimes: String(payment), unionRiskCondition })),
    ),
  );
}

/** A condition that somebody adds after the payment, with what the contract says of its kind. */
export function addedCondition(id: string, typed: FormValues, contract: FormValues): Added {
  const { factoringType = '', busiCategories = '', contractTemplate = '' } = contract;
  return {
    ...{ purpose: '1', responsible: 'Operation' },
    ...typed,
    ...{ id, uniqueId: id, deadline: '4', check: '0', isEditCons: '1', isNew: '1', select: true, _isFirstPay: true },
    ...{ factoringType, busiCategories, contractTemplate },
    createdTime: now().format('YYYY-MM-DD HH:mm:ss'),
  };
}

/** In the form that all conditions have theirs in. */
export const newConditionId = (): string =>
  newMark().replace(/^(.{8})(.{4}).(.{3}).(.{3})(.{12})$/, '$1-$2-4$3-a$4-$5');

/** What it came to: the conditions are so now, there is no such contract, or nothing had to change. */
export type Outcome = 'changed' | 'missing' | 'same';

const TRIES = 5;

/** Writes the list alone, and only into the state that it was read from. Then it is read again, to see whether it stands. */
export async function changeAdded(
  code: string,
  change: (added: Added[], contract: FormValues) => Added[],
  isDone: (added: Added[]) => boolean,
): Promise<Outcome> {
  for (let tries = 0; tries <= TRIES; tries += 1) {
    const [contract] = await getContractInfo(code);
    const document = contract?.riskCondition;
    if (!document) return 'missing';
    const { formData } = document.content;
    const added = [...listIn<Added>(formData.newAfterFundingList)];
    if (isDone(added)) return tries ? 'changed' : 'same';
    const newAfterFundingList = change(added, formData);
    await strict.updateFields({
      ...CONDITIONS,
      searchFactors: where({ uniqueId: document.uniqueId, revision: document.revision }),
      fieldFactors: formFields({ newAfterFundingList }),
    });
  }
  throw new RequestFailure('refused');
}
