/** What projects bring into their processes, and who reviews them. */
import { restoreSchedule } from '@backend/business/schedules/storedSchedules';
import { recordsOf } from '@backend/server/access';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { publish, releasedOf, save, withFields } from '@backend/store/versions';
import type { ProcessEnd, ProcessStart, Sent } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import dayjs from 'dayjs';
import { pick } from 'lodash-es';
import { compareAmounts, sumOf } from '@/core/money';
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

/** What is leased secures the money: whatever a page has checked, nobody hands in a project that lacks some of it. */
export function demandWorth({ context, store }: Sent): void {
  const ofProject = (collection: string) =>
    store.all(collection).filter(({ content }) => content.formData.projectUniqueId === context.projectUniqueId);
  const [quotation] = context.projectUniqueId ? ofProject(QUOTATIONS) : [];
  if (!quotation) return;
  const worth = sumOf(ofProject('assets_lease_info'), ({ content }) => content.formData.totalNetWorth);
  if (compareAmounts(worth, quotation.content.formData.principal as number) < 0) {
    throw new EngineFailure('租赁物总价值不能小于融资金额！');
  }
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
