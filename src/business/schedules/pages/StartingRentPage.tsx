/*
 * Joins the form for the start of rent with the schedule that follows from it. The unit's context
 * names the loan, whose terms are looked up before either part is drawn. A save is first checked
 * by mayStore; isDone then notes the ids in the context and has the schedule generated. The made
 * counter links the two parts, since a new count mounts the table again.
 */
import { useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { SaveFoot } from '@/forms/document/SaveFoot';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { importAddress, queryCashFlow, queryQuotation } from '../rent';
import { faultOfStartDay, faultsOfFunding, type RentStart } from '../rentStart';
import { ALGORITHM, openPlans, type Quotation } from '../terms';
import { PlanPart, refusesPlans } from '../view/PlanPart';
import ScheduleTable from '../view/ScheduleTable';
import { RENTS, type ScheduleKind } from '../view/scheduleKinds';
import { LOANS, termsOf } from '../view/terms';

const STARTS = 'contract_startingRent_info';

/** The day from which rent runs on a loan, with what was agreed on it. The schedule that comes of it completes the unit. */
export default function StartingRentPage(place: UnitPlace) {
  const { context, isReadonly, guide, reopen, setContext } = useUnit(place);
  // Until the context has loaded, both ids are empty strings, and the lookup below gets no key.
  const { rentId = '', loanUniqueId = '' } = (context.value ?? {}) as Record<string, string | undefined>;
  const terms = useLookUp(loanUniqueId || undefined, async () => {
    const found = await queryQuotation({ id: loanUniqueId, collectionName: LOANS });
    const loan: Quotation & { actualLoanDate?: string } = found?.content.formData ?? {};
    const contract = await termsOf(loan, LOANS);
    // An adjustment may have agreed on something else since.
    const { algTemplate, rateSubsection } = loan;
    // Both fields are taken from the loan together, so its algorithm is not combined with the
    // contract's rate sections. A loan without an algorithm leaves the contract's terms as they
    // are.
    const terms = algTemplate ? { ...contract, algTemplate, rateSubsection } : contract;
    return { loanDateReal: loan.actualLoanDate, DirectContract: agreedNow(terms, loan) };
  });
  /** Counts the schedules that were made here: each is read anew. */
  const [made, setMade] = useState(0);
  // The terms depend on an id from the context, so a failed context is reported in place of a
  // lookup that had nothing to ask for.
  if (!terms.value) return <Unanswered {...(context.hasFailed ? context : terms)} />;
  const { DirectContract: agreedBefore } = terms.value;
  const owner = { id: rentId, collectionName: STARTS };
  // Imports are addressed to the rent start record, although the table below shows the schedule of
  // the loan.
  const kind: ScheduleKind = { ...RENTS, generate: undefined, importTo: () => importAddress.schedule(owner) };

  // Checks run in stages: the start day against the stored rents, then funding, then the agreed
  // plans. A fault of the day hides those of funding, and refusesPlans runs only when no fault was
  // found before it.
  const mayStore = async (page: FormPageHandle): Promise<boolean> => {
    const start = page.getFormData() as RentStart;
    const schedule = await queryCashFlow({ id: loanUniqueId, flowId: place.taskGuideData.processInstId });
    // With no schedule yet, the day is checked against an empty list of rents.
    const faultOfDay = faultOfStartDay(start, schedule?.rentCells ?? []);
    const faults = faultOfDay ? [faultOfDay] : faultsOfFunding(start);
    for (const fault of faults) message.warning(trStr(...fault));
    // The plans are judged on the terms merged with what the form holds now, the same merge that
    // the plan part draws.
    return !faults.length && !refusesPlans(agreedNow(agreedBefore, page.getFormData()), owner);
  };
  // Answers true only when the schedule was generated. With the imported algorithm the answer is
  // false, because the user still has to bring the schedule in.
  const isDone = async ({ state }: FormPageHandle): Promise<boolean> => {
    const { uniqueId = state.id, commitId } = state.auditFormData ?? {};
    // The context is written before the schedule is generated. The rentId is added at the first
    // save only; later saves keep the one already there.
    await setContext({
      ...(!rentId && { rentId: state.id }),
      lendCommitId: commitId,
      fileRelatedFieldName: { rentId: uniqueId },
    });
    const isImported = String(agreedBefore.algTemplate) === ALGORITHM.imported;
    if (isImported) message.warning(trStr('请导入租金表！', 'Please import the schedule!'));
    const isMade = !isImported && (await dispatch({ type: 'loan/creatRentQZ', id: rentId }));
    // The new count is the table's key, so the table drops its old rows and loads again. Without a
    // generated schedule the unit is reopened instead.
    if (isMade) setMade((before) => before + 1);
    else await reopen();
    return isMade;
  };
  return (
    <>
      <SysDocument
        code="startingRent"
        serviceName="contract"
        id={rentId}
        readonlyPage={isReadonly}
        hideButtons
        refData={terms.value}
        validate={mayStore}
        autoCompleteBusinessUnitWhenSave={isDone}
        frame={({ page, form }) => {
          // Drawing uses the form data in the page's state, while a change asks the page for its
          // data at the moment it is made, so two changes in a row build on each other.
          const record = agreedNow(agreedBefore, page.state.currentFormData);
          const change = (make: (record: Quotation) => Partial<Quotation>) =>
            page.formChangeHandler(make(agreedNow(agreedBefore, page.getFormData())));
          return (
            <>
              {form}
              {page.state.schema && (
                <PlanPart {...{ record, owner }} plans={openPlans(record)} onChange={isReadonly ? undefined : change} />
              )}
              {page.state.schema && !isReadonly && <SaveFoot page={page} onSave={() => page.saveHandler()} />}
            </>
          );
        }}
        {...guide}
      />
      <ScheduleTable
        key={made}
        kind={kind}
        id={loanUniqueId}
        collectionName={LOANS}
        record={agreedBefore}
        readonlyPage={isReadonly}
        decidesUnit
        {...guide}
      />
    </>
  );
}

/** The terms of the contract, with what the application has agreed anew. */
const agreedNow = (terms: Quotation, { agreedRepayMent, algorithmItemInfo }: RentStart): Quotation => ({
  ...terms,
  ...(agreedRepayMent?.length && { agreedRepayMent }),
  ...(algorithmItemInfo?.length && { algorithmItemInfo }),
});
