/** A running contract is repaid otherwise from now on: which loans that can be, and what becomes of their schedules. */
import { loansOf } from '@backend/business/receipts/contractDebts';
import { loansAtWork } from '@backend/business/schedules/asking';
import { LOANS, loansOwed, scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { englishNameOf } from '@backend/server/customers';
import { text } from '@backend/server/texts';
import { releasedOf, save } from '@backend/store/versions';
import type { ProcessEnd, ProcessStart, Sent } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { memoize } from 'lodash-es';
import dayjs from '@/core/dayjs';
import { listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { settleLoan } from './outcomes';

export const ADJUSTMENTS = 'contract_adjust_info';
const CONTRACTS = 'contract_main_info';

const NOTHING_OPEN = text([
  '该合同没有可调整的借据，或正在其他流程中',
  'No loan of this contract can be adjusted, or another process decides on it',
]);
const SEVERAL = text([
  '该合同有多笔借据，请从合同调整中选择借据',
  'This contract has several loans: please choose one among the contracts',
]);
const NO_PLAN = text(['请先生成调整后的租金表', 'The adjusted schedule has to be made first']);

/** Finds the loans of a contract on which something is still due, and on which nobody else decides. */
export function adjustableIn(store: Store): (contract: Stored) => Stored[] {
  const taken = loansAtWork(store);
  const owed = memoize((custId: unknown) => new Set(loansOwed(store, custId).map(({ id }) => id)));
  return ({ id: contractId, content }) =>
    loansOf(store, contractId).filter(({ id }) => owed(content.formData.custId).has(id) && !taken.has(id));
}

/** It begins on a contract, on one of its loans, or on the project from which the contract came. */
export function beginAdjustment({ store, user, context, now }: ProcessStart): ContextFacts {
  const { contractUniqueId, projectUniqueId, loanId } = context;
  const contract = store
    .all(releasedOf(CONTRACTS))
    .find(({ id, content }) =>
      contractUniqueId
        ? id === contractUniqueId
        : projectUniqueId && content.formData.projectUniqueId === projectUniqueId,
    );
  const [loan, ...others] = contract ? adjustableIn(store)(contract).filter(({ id }) => !loanId || id === loanId) : [];
  if (!contract || !loan) throw new EngineFailure(NOTHING_OPEN);
  if (others.length) throw new EngineFailure(SEVERAL);
  const { custId, custName, ContractCode, projectUniqueId: project } = contract.content.formData;
  demandTheirs({ store, user }, custId, custName);
  const { loanNum, loanAmount } = loan.content.formData;
  const { projectName } = store.find('project_basic_info', String(project ?? ''))?.content.formData ?? {};
  const custEnName = englishNameOf(store, custId);
  const formData = {
    ...{ contractUniqueId: contract.id, loanId: loan.id, custId, custName, custEnName, loanNum, loanAmount },
    ...{ contractCode: ContractCode, adjDate: dayjs(now).format('YYYY-MM-DD') },
  };
  const { id } = save(
    store,
    ADJUSTMENTS,
    { schemaUniqueCode: 'contractAdjustExplain', content: { formData } },
    user.id,
  );
  return {
    ...{ contractAdjustId: id, contractUniqueId: contract.id, projectUniqueId: project, projectName, custId, custName },
    custEnName,
    // By this name others see that the loan is being decided on.
    loanUniqueId: loan.id,
  };
}

const loanOf = (store: Store, { loanUniqueId }: ContextFacts) => store.find(LOANS, String(loanUniqueId ?? ''));

/** What is decided on is a new schedule: typed term by term, or from a workbook. */
export function handInAdjustment({ store, context }: Sent): void {
  const { agreedRepayMent } = store.find(ADJUSTMENTS, String(context.contractAdjustId))?.content.formData ?? {};
  const isImported = scheduleDocumentOf(store, context.loanUniqueId)?.status !== 'RELEASE';
  if (!isImported && !listIn(agreedRepayMent).length) throw new EngineFailure(NO_PLAN);
}

export function settleAdjustment(end: ProcessEnd): void {
  const loan = loanOf(end.store, end.context);
  if (loan) settleLoan(end, loan);
}
