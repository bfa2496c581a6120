/*
 * Lets a step view and edit the limits of an application, in tabs with a form each, and keeps the
 * process informed of what they come to. Reading can also write: an editable task whose
 * application has no limits yet creates the first one. Adding and removing reopen the unit before
 * they touch the stored limits, and read the list again afterwards. Once all limits are right,
 * `isDone` updates the process context and reopens the steps that rest on a changed value.
 */
import { PlusOutlined } from '@ant-design/icons';
import { Space } from 'antd';
import { useEffect } from 'react';
import { askToDelete } from '@/components/askToDelete';
import { BusyButton } from '@/components/BusyButton';
import { Unanswered } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { strict } from '@/core/documents';
import { readAmount } from '@/core/money';
import { tellFailure } from '@/core/request';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { reopenSteps } from '@/workflow/unit/reopenSteps';
import { useUnit } from '@/workflow/unit/useUnit';
import { PAPERS } from '../../documents/handingIn';
import { FLOW, LIMIT, type Limit, type LimitDocument } from '../../records';
import { reopenWritten } from '../../reporting/reopening';
import { isHeadOfSales, noteHeadOfSales } from '../headOfSales';
import { limitsAtStep, limitsOf, toldToProcess } from '../limits';
import { LimitForm } from './LimitForm';
import { LimitTabs } from './LimitTabs';
import { useLimitsAtWork } from './useLimitsAtWork';

/** The limits of an application, each with a form of its own. The unit is complete when all of them are. */
export default function LimitsPage(place: UnitPlace) {
  const { context, isReadonly, ...unit } = useUnit(place);
  const { applyId, limitType, custId, custName, custEnName } = (context.value ?? {}) as Limit & { custEnName?: string };

  // Only stores the limit; once the list is on screen, the caller has to read it again for the new
  // one to appear.
  const add = async (first: boolean): Promise<LimitDocument> => {
    const formData = {
      title: '额度',
      applyId,
      limitType,
      custId,
      custName,
      custEnglishName: custEnName,
      primaryMG: signedInUser().currentUser?.id,
      borrowAmount: 0,
      overdraft: 0,
      forfaitingUsedAmount: 0,
      limitStatus: '1',
      first,
    };
    return strict.createDocument<LimitDocument>({
      schema: { uniqueCode: 'limitBasicInfo', content: LIMIT },
      content: { formData },
      serviceName: LIMIT.serviceName,
    });
  };
  const limits = useLimitsAtWork(applyId, async () => {
    // Returns before the creation below, so looking at history doesn't add a limit.
    if (taskGuide.isShowHistoryData({ props: place })) return limitsAtStep(applyId ?? '', place);
    const found = await limitsOf(applyId ?? '');
    // A read-only task keeps the empty list and ends at the notice that there are no limits.
    return found.length || isReadonly ? found : [await add(true)];
  });
  // Must precede the check of `limits.value`: without an id there is nothing to read, and the user
  // would not learn that saving comes first.
  if (context.value && !applyId) {
    return <Nothing>{trStr('请先保存授信申请', 'Please save the application first')}</Nothing>;
  }
  if (!limits.value) return <Unanswered {...(context.hasFailed ? context : limits)} />;
  if (!limits.value.length) return <Nothing>{trStr('本流程没有额度', 'This process has no limits')}</Nothing>;

  /** Later steps are told what the limits came to once all of them are right. */
  const isDone = async ({ state }: FormPageHandle): Promise<boolean> => {
    await reopenWritten(place, limits.value ?? [], state);
    const saved = await limits.allDone(state.id);
    if (!saved) return false;
    const told = await toldToProcess(saved);
    // Taken before `setContext` writes the new values, because the two comparisons below need the
    // old ones.
    const before = await taskGuide.getProcInstContext({ props: place });
    await unit.setContext(told);
    if (before.involvedCustomer !== told.involvedCustomer) await reopenSteps(place, ['custDocChoose', PAPERS]);
    // The old total is read as a number first, so that a difference in notation alone doesn't
    // reopen the step.
    if (readAmount(before.totalCreditAmount) !== told.totalCreditAmount) await reopenSteps(place, ['creditReviewers']);
    return true;
  };
  const { forms, readAgain } = limits;
  const addAnother = async () => {
    // If reopening fails, the error ends the function here and no limit is created.
    await unit.reopen();
    const { id } = await add(false);
    await readAgain();
    // Comes after the second reading, since the new tab exists only once the list contains its id.
    forms.onOpen(id);
  };
  const remove = async (limit: LimitDocument, name: string) => {
    const { id, content } = limit;
    // Reopening and deleting happen inside the callback handed to the question, in that order, so
    // a failed reopening leaves the limit in place.
    const isRemoved = await askToDelete([{ name, number: content.formData.limitCode }], undefined, async () => {
      await unit.reopen();
      await strict.deleteDocument({ ...LIMIT, id });
    });
    if (isRemoved) await readAgain();
  };
  const { processDefinitionId, actDefId } = place.taskGuideData;
  const mayAdd = !isReadonly && processDefinitionId === FLOW.newCredit;
  const at = limits.value.findIndex(({ id }) => id === forms.open);
  // Undefined when no limit matches the open tab, as `at` is then -1. `mayRemove` asks for a
  // position above 0, so the first limit always stays. The second, at 1, can go while it has no
  // number; with one, only in the activity named there.
  const added = limits.value[at];
  /** Those who decide don't strike out what was applied for; it has a number from its first save on. */
  const mayRemove = at > 0 && (!added?.content.formData.limitCode || actDefId === 'newCreditApproval_Act1');
  const actions = mayAdd && (
    <Space>
      {mayRemove && added && (
        <BusyButton size="small" onClick={() => remove(added, trStr(`额度${at + 1}`, `Limit ${at + 1}`))}>
          {trStr('删除额度', 'Delete this limit')}
        </BusyButton>
      )}
      <BusyButton size="small" icon={<PlusOutlined />} onClick={addAnother}>
        {trStr('新增额度', 'Add a limit')}
      </BusyButton>
    </Space>
  );
  return (
    <LimitTabs limits={limits.value} actions={actions} {...forms}>
      {(limit) => <LimitForm limit={limit} place={place} isReadonly={isReadonly} isDone={isDone} />}
    </LimitTabs>
  );
}

export function LimitsShown(place: UnitPlace) {
  const { taskGuideData: work, taskGuideFlag } = place;
  // Someone who merely queries the task is not noted as its head of sales.
  const isHead = taskGuideFlag !== 'query' && isHeadOfSales(work);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the task is another object with every reading of it.
  useEffect(() => {
    if (isHead) noteHeadOfSales(work).catch(tellFailure);
  }, [isHead, work.id]);
  return <LimitsPage {...place} />;
}
