/** What projects bring into their processes, and who reviews them. */
import { freeToDraw, LEASE, occupiedBy } from '@backend/business/credit/limitParts';
import { isValid } from '@backend/business/credit/validity';
import { faultOfQuotation } from '@backend/business/schedules/quotations';
import { restoreSchedule } from '@backend/business/schedules/storedSchedules';
import { recordsOf } from '@backend/server/access';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { need, publish, releasedOf, save, withFields } from '@backend/store/versions';
import type { ProcessEnd, ProcessStart, UnitOfStation } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import dayjs from 'dayjs';
import { pick } from 'lodash-es';
import { faultsOf } from '@/business/leases/faults';
import type { LeftForProject } from '@/business/projects/records';
import { addAmounts, sameAmount, sumOf } from '@/core/money';
import { idsIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';

const PROJECTS = 'project_basic_info';
const FACTORED = 'projectFacting_basic_info';
const PROJECTS_OF_ALL = [PROJECTS, FACTORED];
const COLLATERAL = 'assets_collateral_info';
const QUOTATIONS = 'project_quotation_info';
const COMMITTEE = '评审委员会';

/** The review committee, out of which each project gets the people who give their opinions. */
export function committeeOf(store: Store): string[] {
  const committee = recordsOf(store, 'sys_organization').find(({ organizationName }) => organizationName === COMMITTEE);
  return recordsOf(store, 'sys_user')
    .filter(({ organizations }) => organizations.some(({ id }) => id === committee?.id))
    .map(({ id }) => id);
}

/** What every step reads of a project. */
const TOLD = ['projectNo', 'projectName', 'custId', 'custName', 'applyId', 'judges'];

export const told = ({ id, commitId, content }: Stored) => ({
  projectUniqueId: id,
  projectCommitId: commitId,
  ...pick(content.formData, TOLD),
});

/** An adjustment begins with an approved project, and with the committee that knows it. */
export function takeProject({ context, store, user }: ProcessStart): ContextFacts {
  const id = String(context.projectUniqueId ?? '');
  const released = store.find(releasedOf(PROJECTS), id);
  if (!released) throw new EngineFailure('请选择已批准的项目');
  const { custId, custName } = released.content.formData;
  demandTheirs({ store, user }, custId, custName);
  // Collateral is kept up to date between processes: what stands now is what a refusal goes back to.
  for (const one of store.all(COLLATERAL)) {
    if (one.content.formData.projectUniqueId === id) publish(store, COLLATERAL, one, user.id);
  }
  return told(released);
}

const projectOf = (store: Store, { projectUniqueId }: ContextFacts): Stored | undefined =>
  PROJECTS_OF_ALL.map((name) => store.find(name, String(projectUniqueId ?? ''))).find(Boolean);

/** What the limits of a project have for it today; its own contracts may have taken some already. */
export function leftForProject(store: Store, id: string, now: Date): LeftForProject {
  const { limitId, amount } = need(projectOf(store, { projectUniqueId: id })).content.formData;
  const limits = idsIn(limitId);
  if (!limits.length) return {};
  const kind = store.find(PROJECTS, id) && LEASE;
  // What isn't granted yet, or has run out, is there for nobody.
  const valid = limits.flatMap((one) => store.find(releasedOf('limit_credit_info'), one) ?? []);
  const own = store.all('contract_main_info').filter(({ content }) => content.formData.projectUniqueId === id);
  const drawnOn = (limit: Stored) =>
    sumOf(
      own.filter(({ content }) => content.formData.limitId === limit.id),
      (contract) => occupiedBy(store, contract.id),
    );
  // One that was lowered below its use takes nothing away from the others.
  const left = sumOf(valid, (limit) =>
    isValid(limit, now) ? Math.max(0, addAmounts(freeToDraw(store, limit, kind), drawnOn(limit))) : drawnOn(limit),
  );
  return { left, isEnough: left >= addAmounts(amount) };
}

type Holds = NonNullable<UnitOfStation['holds']>;

const ofProject = (store: Store, collection: string, { projectUniqueId }: ContextFacts): Stored[] =>
  projectUniqueId
    ? store.all(collection).filter(({ content }) => content.formData.projectUniqueId === projectUniqueId)
    : [];

/** What is leased secures the money: each lease has its items, and all are worth what is financed. */
export const areWorthIt: Holds = (store, context) => {
  const items = store.all('assets_lease_item');
  const leases = ofProject(store, 'assets_lease_info', context).map((lease) => {
    const leaseItemsInfo = items.filter(({ content }) => content.formData.leaseId === lease.uniqueId);
    return { ...lease, content: { ...lease.content, leaseItemsInfo } };
  });
  const [quotation] = ofProject(store, QUOTATIONS, context);
  return !faultsOf(leases, quotation?.content.formData.principal as number | undefined).length;
};

/** What is offered is one amount: in the project, in its terms and in its rents. */
export const isQuoted: Holds = (store, context) => {
  const project = projectOf(store, context);
  return ofProject(store, QUOTATIONS, context).every(
    (quotation) =>
      sameAmount(project?.content.formData.amount as number, quotation.content.formData.principal as number) &&
      !faultOfQuotation(store, QUOTATIONS, quotation),
  );
};

export const hasConditions: Holds = (store, context) => ofProject(store, 'project_risk_condition', context).length > 0;

/** Factoring projects need no committee. */
export function noteApproval({ outcome, context, store, now }: ProcessEnd): void {
  const project = store.find(FACTORED, String(context.projectUniqueId ?? ''));
  if (outcome !== 'approved' || !project) return;
  save(store, FACTORED, withFields(project, { approveDate: dayjs(now).format('YYYY-MM-DD') }));
}

/**
 * The next adjustment of an approved project begins with the committee that reviewed it. One that is refused leaves the
 * schedule, too, as it had been approved.
 */
export function endReview({ outcome, context, store, now }: ProcessEnd): void {
  const id = String(context.projectUniqueId ?? '');
  const project = store.find(PROJECTS, id);
  if (outcome === 'approved' && project) {
    // A changed project was approved before.
    const { approveDate = dayjs(now).format('YYYY-MM-DD') } = project.content.formData;
    save(store, PROJECTS, withFields(project, { judges: context.judges as string | undefined, approveDate }));
  }
  if (outcome === 'approved' || !store.find(releasedOf(PROJECTS), id)) return;
  for (const quotation of store.all(QUOTATIONS)) {
    if (quotation.content.formData.projectUniqueId === id) restoreSchedule(store, quotation.id);
  }
}
