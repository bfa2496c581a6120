/*
 * Draws the form of a post-loan amendment inside its workflow unit and links the form to the
 * process. The unit's context names the customer and the stored document, and the form gets its
 * helpers through refData. Before a save the data are checked; afterwards the context takes over
 * the id and the kinds of request, and two later steps are reopened.
 */
import { useMemo, useRef } from 'react';
import { wrapColumnsRealControl } from '@/business/customers';
import type { LoanAmendment } from '@/business/schedules';
import { Unanswered } from '@/components/lookUp';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { useHandedPage } from '@/engine/handed';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { reopenSteps } from '@/workflow/unit/reopenSteps';
import { useUnit } from '@/workflow/unit/useUnit';
import { guarantorQuery, importingInto, wrapGuaranteeColumns } from '../limits/guarantees';
import { faultOfAmendment, filesOfRequest } from '../loanChanges';

/** What a customer asks to have changed after the payout: loans paid back early or extended, guarantees, and others. */
export default function PostLoanAmendmentPage(place: UnitPlace) {
  const { context, isReadonly, guide, setContext } = useUnit(place);
  const form = useRef<FormPageHandle>(undefined);
  const { processInstId } = place.taskGuideData;
  const custId = context.value?.custId;
  const page = useHandedPage({ custId, readonlyPage: isReadonly });
  // The helpers stay the same objects until the customer, process or page changes. The import gets
  // a function instead of the form because the ref may still be empty when this is built.
  const refData = useMemo(
    () => ({
      _page: page,
      wrapGuaranteeColumns,
      getGuarantorQuery: guarantorQuery(page),
      wrapColumnsRealControl: wrapColumnsRealControl({ stopped: 'refused', isOn: () => true }),
      files: filesOfRequest(custId, processInstId),
      ...importingInto('guarantees', () => form.current),
    }),
    [custId, processInstId, page],
  );
  if (!context.value) return <Unanswered {...context} />;

  const mayStore = async (page: FormPageHandle): Promise<boolean> => {
    const fault = await faultOfAmendment(page.getFormData() as LoanAmendment);
    if (fault) message.warning(trStr(...fault));
    return !fault;
  };
  /** Later steps and their checks go by what is asked for. */
  const isDone = async ({ state }: FormPageHandle): Promise<boolean> => {
    // The kind may be one value or a list: '1' stays '1', and ['1', '2'] becomes '1,2'. The
    // context is stored before the steps reopen, since they go by it.
    await setContext({ applyId: state.id, applyType: [state.currentFormData.applyType].flat().join() });
    await reopenSteps(place, ['amendedContracts', 'guaranteeDecision']);
    return true;
  };
  return (
    <SysDocument
      code="postLoanAmendment"
      serviceName="archive"
      id={context.value.applyId as string}
      readonlyPage={isReadonly}
      refData={refData}
      validate={mayStore}
      autoCompleteBusinessUnitWhenSave={isDone}
      onLoaded={(page) => {
        form.current = page;
      }}
      {...guide}
    />
  );
}
