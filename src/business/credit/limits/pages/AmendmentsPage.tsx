/*
 * Shows the amendments of one application as tabs, with a form for each, and completes the unit
 * when all are finished. The application's id comes from the unit's context and is the key both
 * for reading the amendments and for working out the limits that result from them. The forms share
 * one `isDone`, which checks the amendments together before it writes to the process context and
 * reopens the papers.
 */
import { pick, pickBy } from 'lodash-es';
import { Unanswered } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { reopenSteps } from '@/workflow/unit/reopenSteps';
import { useUnit } from '@/workflow/unit/useUnit';
import { checkCustomerProhibitedRelationship } from '../../customers/stoppedParties';
import { PAPERS } from '../../documents/handingIn';
import { AMENDED_KINDS, AMENDMENT, FLOW } from '../../records';
import { reopenWritten } from '../../reporting/reopening';
import { importingInto } from '../guarantees';
import { limitsAfter, limitsAtStep, limitsOf, toldToProcess } from '../limits';
import { LimitForm } from './LimitForm';
import { LimitTabs } from './LimitTabs';
import { useLimitsAtWork } from './useLimitsAtWork';

/** What the limits of an application will be, each with a form of its own. The unit is complete when all of them are. */
export default function AmendmentsPage(place: UnitPlace) {
  const { context, isReadonly, setContext } = useUnit(place);
  const applyId = context.value?.applyId as string | undefined;
  const amendments = useLimitsAtWork(applyId, () =>
    taskGuide.isShowHistoryData({ props: place })
      ? limitsAtStep(applyId ?? '', place, AMENDMENT)
      : limitsOf(applyId ?? '', false, AMENDMENT),
  );
  // A failed context takes precedence: without it there is no `applyId` to read by, so the state
  // of the amendments would hide the cause.
  if (!amendments.value) return <Unanswered {...(context.hasFailed ? context : amendments)} />;
  if (!amendments.value.length) return <Nothing>{trStr('本流程没有额度', 'This process has no limits')}</Nothing>;

  /** Whoever decides on them later does so by what the limits will be. */
  const isDone = async ({ state }: FormPageHandle): Promise<boolean> => {
    // Stands before the check, so it runs even while other amendments are unfinished.
    await reopenWritten(place, amendments.value ?? [], state);
    if (!(await amendments.allDone(state.id))) return false;
    // The process is told the limits as they come out after the amendments, not the amendment
    // records themselves.
    await setContext(await toldToProcess(await limitsAfter(applyId ?? '', FLOW.amendment)));
    await reopenSteps(place, [PAPERS]);
    // Not awaited, so completion doesn't wait for it; a rejection is only reported.
    checkCustomerProhibitedRelationship(applyId ?? '', FLOW.amendment).catch(tellFailure);
    return true;
  };
  return (
    <LimitTabs limits={amendments.value} {...amendments.forms}>
      {(amendment) => (
        <LimitForm
          limit={amendment}
          place={place}
          isReadonly={isReadonly}
          isDone={isDone}
          code="limitAmendInfo"
          record={AMENDMENT}
          offers={offers}
          known={isReadonly ? undefined : { ...NO_KINDS, ...pickBy(pick(context.value, AMENDED_KINDS)) }}
        />
      )}
    </LimitTabs>
  );
}

/**
 * Lies beneath the context's truthy values in `known`, so a kind that the context lacks reaches
 * the form as [] and replaces what the document held.
 */
const NO_KINDS = Object.fromEntries(AMENDED_KINDS.map((kind) => [kind, []]));

/**
 * Kept outside the component because `LimitForm` memoizes its reference data on `offers`; a new
 * function at each render would rebuild that data each time.
 */
const offers = (form: () => FormPageHandle | undefined) => importingInto('guaranteesAfter', form);
