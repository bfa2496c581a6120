/** A quotation whose page is open: its plans and its schedule beside the form, for screens that arrange them. */
import { ImportOutlined } from '@ant-design/icons';
import { useState } from 'react';
import type { Action } from '@/components/Actions';
import { sameAmount, sumOf } from '@/core/money';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle, TaskGuideProps } from '@/engine/contract';
import { isRent } from '../records';
import { ALGORITHM, openPlans, type Quotation } from '../terms';
import { PlanPart, refusesPlans } from './PlanPart';
import type { ScheduleKind } from './scheduleKinds';
import { useSchedule } from './useSchedule';

interface Asked {
  page: FormPageHandle;
  kind: ScheduleKind;
  collectionName: string;
  /** One version of it, which is only shown. */
  commitId?: string;
  readonlyPage?: boolean;
  guide?: TaskGuideProps;
  /** Shows where something is to be mended. */
  onWrong: (where: 'plan' | 'terms') => void;
  /** Told after a schedule was asked for, also when none came of it. */
  onGenerated?: () => unknown;
}

export function useQuotation({ page, kind, collectionName, commitId, readonlyPage, guide, ...tells }: Asked) {
  const { onWrong, onGenerated } = tells;
  const { id, currentFormData } = page.state;
  const record = currentFormData as Quotation;
  const source = { ...guide, kind, id, collectionName, commitId, isOfVersion: Boolean(commitId) };
  const schedule = useSchedule(source);
  const plans = openPlans(record);
  const [isPlanTouched, setPlanTouched] = useState(false);

  const changePlan = (change: (record: Quotation) => Partial<Quotation>) => {
    page.formChangeHandler(change(page.getFormData() as Quotation));
    setPlanTouched(true);
  };
  const arePlansRight = (): boolean => {
    const areRight = !refusesPlans(page.getFormData() as Quotation, { id, collectionName });
    if (!areRight) onWrong('plan');
    return areRight;
  };
  /** Whether the quotation is stored with a schedule that fits it. */
  const save = async (): Promise<boolean> => {
    if (!arePlansRight()) return false;
    const isImported = String(page.getFormData().algTemplate) === ALGORITHM.imported;
    // What is told of the schedule that is made then stands for the save, too.
    if (!(await page.saveHandler({ isQuiet: !isImported }))) {
      // Where the server didn't answer, nothing is wrong with the terms.
      if (!(await page.validateForms({ hideErrorMessage: true }))) onWrong('terms');
      return false;
    }
    setPlanTouched(false);
    const { principal } = page.getFormData() as Quotation;
    if (isImported) {
      // One that was imported for another amount is none.
      const isThere = sameAmount(sumOf(schedule.value?.rentCells?.filter(isRent), 'principal'), principal);
      if (!isThere) message.warning(trStr('请导入租金表！', 'Please import the schedule!'));
      // It says of itself whether it still fits.
      schedule.reload(isThere);
      return isThere;
    }
    const isMade = await schedule.generate(page.state.id);
    onGenerated?.();
    return isMade;
  };
  const isImported = String(record.algTemplate) === ALGORITHM.imported;
  const importing: Action[] =
    isImported && id && !readonlyPage
      ? [{ text: trStr('导入', 'Import'), icon: <ImportOutlined />, onClick: () => schedule.importFile() }]
      : [];
  return {
    record,
    source,
    schedule,
    plans,
    arePlansRight,
    save,
    importing,
    planPart: (
      <PlanPart
        plans={plans}
        record={record}
        owner={{ id, collectionName }}
        onChange={readonlyPage ? undefined : changePlan}
      />
    ),
    /** Tells the browser's tab that there is something to lose. */
    unsavedPlan: isPlanTouched && <i hidden data-unsaved="" />,
  };
}
