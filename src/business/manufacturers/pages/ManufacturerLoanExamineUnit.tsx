/*
 * Shows the loans that share one manufactureLoanId as a list inside a workflow step, and checks
 * them before the step is completed. The process context supplies two ids, and without both of
 * them a notice stands in place of the list. Adding lessees or changing a loan goes through
 * reopening the later steps, because the accounts and charges entered there are worked out from
 * these loans. The completion check reads the loans from the store rather than from the rows on
 * screen.
 */
import { useRef } from 'react';
import { Unanswered } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import { strict } from '@/core/documents';
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { settings } from '@/core/settings';
import { trStr } from '@/core/utilsI18n';
import type { ListHandle, ListRow } from '@/lists/contract';
import { pickDocuments } from '@/lists/pickDocuments';
import { SubDocumentList } from '@/lists/SubDocumentList';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { completion } from '@/workflow/unit/CompleteStep';
import { reopenSteps } from '@/workflow/unit/reopenSteps';
import { useUnit } from '@/workflow/unit/useUnit';
import { openManufacturerQuotation } from '../ManufacturerQuotation';
import { LOAN } from '../records';

/** Whether the loans are being applied for, or examined; other stations only show them. */
const WORK: Readonly<Record<string, boolean>> = { projectApply_Act1: true, [settings.lesseeLoanExamination]: false };

/** What was entered for the former loans. */
const LATER_STEPS = ['accounts', 'charges'];

/** The loans for lessees of a manufacturer's project that are applied for together. */
export default function ManufacturerLoanExamineUnit(place: UnitPlace) {
  const { context, isReadonly, guide } = useUnit(place);
  const list = useRef<ListHandle>(null);
  // The hooks above have to stay ahead of this return and the next one: React needs the same hooks
  // in the same order on each render.
  if (!context.value) return <Unanswered {...context} />;
  const { manufactureLoanId, projectUniqueId } = context.value as Record<string, string>;
  if (!manufactureLoanId || !projectUniqueId) {
    return <Nothing>{trStr('本流程还没有放款申请', 'This process has no loans yet')}</Nothing>;
  }
  // The list is queried after the reopening has finished. If reopening rejects, the query is not
  // reached.
  const changed = async () => {
    await reopenSteps(place, LATER_STEPS);
    await list.current?.onQuery({ pageFlag: true });
  };
  // The looked-up flag has three outcomes: true where the loans are applied for, false where they
  // are examined, and undefined for a step that WORK doesn't list.
  const open = ({ id }: ListRow) =>
    openManufacturerQuotation({
      loanId: id,
      isReadonly,
      workItemFlag: WORK[taskGuide.getActiDefId({ props: place }) ?? ''],
      guide,
      onChange: changed,
    });
  const add = async () => {
    const picked = await pickDocuments({
      list: 'lesseesToLend',
      service: 'manufacturer',
      title: ['选择承租人', 'Lessees'],
      props: { refData: { projectUniqueId } },
    });
    // Without a choice nothing is posted, and the later steps stay as they were.
    if (!picked) return;
    // The default separator is a comma, so the picked ids "a" and "b" travel as "a,b" in the
    // query.
    const ids = picked.map(({ id }) => id).join();
    const path = withQuery(`/api/manufacturer/loans/${encodeURIComponent(manufactureLoanId)}`, { ids });
    // Awaited before changed, so a rejected request doesn't reopen steps for loans that weren't
    // added.
    await strictRequest(path, { method: 'POST', once: {} });
    await changed();
  };
  const missing = async () => {
    const loans = await strict.getDocuments({ ...LOAN, condition: { manufactureLoanId } });
    if (!loans.length) return trStr('请新增承租人的放款申请！', 'Please add the loans of the lessees!');
    // Number lets both 1 and "1" pass. An absent mark becomes NaN and null becomes 0, so such
    // loans count as incomplete.
    const open = loans.find(({ content }) => Number((content.formData as { _isValidate?: unknown })._isValidate) !== 1);
    return open && trStr('请完善放款申请！', 'Please complete the loans!');
  };
  return (
    <Section>
      <SubDocumentList
        ref={list as never}
        code="manufacturerLoanExamine"
        serviceName="manufacturer"
        readonlyPage={isReadonly}
        hideSelection={isReadonly}
        hideOperationColumn
        condition={{ manufactureLoanId }}
        link={{ column: 'custName', opens: open }}
        onClickTableItem={open}
        onAdd={add}
        onChange={() => void reopenSteps(place, LATER_STEPS)}
        refData={{ editableInList: !isReadonly, readonlyPage: isReadonly }}
        onComplete={completion({ place, check: missing })}
        {...guide}
      />
    </Section>
  );
}
