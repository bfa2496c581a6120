/** What comes after a contract, or a withdrawal, was saved, and before it is released. */
import { markUnit } from '@/business/schedules';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle, TaskGuideProps } from '@/engine/contract';
import type { RelationChild } from '@/forms/document/versions';
import { afterSave, type NextStep } from '../afterSave';
import { createRepaymentPlan, queryAgreedRepayMentFactorById, STAGE } from '../quotationFactor';
import { CONTRACT, hasPrincipalPlan, type WITHDRAWAL } from '../records';
import { FINANCING } from '../scheduleKinds';

export const PLAN = 'plan';
export const SCHEDULE = 'schedule';

/** These are no documents of their own, so that the stored relation doesn't name them. */
export const planTab = (): RelationChild => ({ code: PLAN, name: trStr('还本计划', 'Repayment of principal') });
export const scheduleTab = (): RelationChild => ({ code: SCHEDULE, name: trStr(...FINANCING.title) });

type Place = typeof CONTRACT | typeof WITHDRAWAL;

const TABS: Partial<Record<NextStep, string>> = { generate: SCHEDULE, import: SCHEDULE, plan: PLAN };

/** Answers the tab to open. A step is complete while there is a schedule that fits the terms. */
export async function follow(place: Place, id: string, terms: FormValues, guide?: TaskGuideProps) {
  const { collectionName } = place;
  const isContract = collectionName === CONTRACT.collectionName;
  const { next, says } = afterSave(isContract ? 'financing' : 'withdrawal', terms);
  if (says) message.warning(trStr(...says));
  const calStage = isContract ? STAGE.financing : STAGE.withdrawal;
  const makes = next === 'generate';
  const isMade = makes
    ? await createRepaymentPlan({ id, collectionName, calStage })
    : Boolean((await FINANCING.read({ id, collectionName }))?.rentCells.length);
  await markUnit({ ...guide, decidesUnit: true }, isMade);
  return makes && !isMade ? undefined : TABS[next];
}

/** Without a process, the head of the treasury alone brings contracts and withdrawals into force. */
export const mayRelease = (): boolean => Boolean(signedInUser().userRole?.some(({ code }) => code === 'CFO'));

/** Releases what has a schedule; false when it refuses. */
export async function releaseWithSchedule(page: FormPageHandle, { collectionName }: Place): Promise<boolean> {
  const { id } = page.state;
  const schedule = await FINANCING.read({ id, collectionName });
  if (!schedule?.rentCells.length) {
    const hasPlan = collectionName === CONTRACT.collectionName && hasPrincipalPlan(page.getFormData().algTemplate);
    const plan = hasPlan ? await queryAgreedRepayMentFactorById({ id, collectionName }) : [];
    const wantsPlan = plan?.length === 1 && !plan[0]?.payDate;
    message.warning(
      wantsPlan
        ? trStr('请维护还本计划！', 'Please enter the repayment of principal!')
        : trStr('请生成还本付息表！', 'Please have the repayment schedule made!'),
    );
    return false;
  }
  if ((await page.release()) === false) return false;
  message.success(trStr('发布成功!', 'Released!'));
  return true;
}
