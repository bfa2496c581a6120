/** What projects bring into their processes, and who reviews them. */
import { faultOfQuotation } from '@backend/business/schedules/quotations';
import { restoreSchedule } from '@backend/business/schedules/storedSchedules';
import { recordsOf } from '@backend/server/access';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { publish, releasedOf, save, withFields } from '@backend/store/versions';
import type { ProcessEnd, ProcessStart, UnitOfStation } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import dayjs from 'dayjs';
import { pick } from 'lodash-es';
import { faultsOf } from '@/business/leases/faults';
import type { ContextFacts } from '@/workflow/context';

const PROJECTS = 'project_basic_info';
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

/** What is offered is one amount, in its terms as in its rents. */
export const isQuoted: Holds = (store, context) =>
  ofProject(store, QUOTATIONS, context).every((quotation) => !faultOfQuotation(store, QUOTATIONS, quotation));

export const hasConditions: Holds = (store, context) => ofProject(store, 'project_risk_condition', context).length > 0;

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
