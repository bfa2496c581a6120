import { useMemo, useRef, useState } from 'react';
import { planOf } from '@/business/contracts';
import { reportBesideBasics } from '@/business/credit';
import { createRentBL } from '@/business/schedules';
import { BusyButton } from '@/components/BusyButton';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { StateMark } from '@/components/StateMark';
import type { DocumentContent, FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle, FormPageState } from '@/engine/contract';
import { getFilesOfEach } from '@/files/service';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { accepted, paidFor, recourseOf } from '../acceptance';
import { drawdownOf, noteDay } from '../application';
import { isSellerKnown } from '../sellers';
import { TermsWithPlan } from '../TermsWithPlan';

const STAGE = '3';
const ACCEPTED = '1';
/** The station at which the contracts are signed: only the day of the payment can still change there. */
const SIGNING = 'drawdown_Act5';

/** Operations look a drawdown through: terms, charges, vouchers, the plan of its repayment. Then they accept it. */
export default function AcceptancePage(place: UnitPlace) {
  const { context, isReadonly, guide, complete, reopen, setContext } = useUnit(place);
  const [saved, setSaved] = useState(0);
  const [isLoaded, setLoaded] = useState(false);
  const form = useRef<FormPageHandle>(null);
  const begunOn = useRef<unknown>(undefined);
  /** What the last save has made is complete. */
  const isPrepared = useRef(false);
  const factorUniqueId = String(context.value?.factorUniqueId ?? '');
  const limitId = context.value?.LimitUniqueId as string | undefined;
  const isSigning = place.taskGuideData.actDefId === SIGNING;
  const refData = useMemo(() => ({ ...reportBesideBasics(limitId), isSigning }), [limitId, isSigning]);
  const state = useLookUp(factorUniqueId ? `${factorUniqueId} ${saved}` : undefined, () => drawdownOf(factorUniqueId));
  if (!context.value) return <Unanswered {...context} />;

  /** The step is done once there is a plan, the seller is known well enough, and the drawdown was accepted. */
  const prepare = async ({ id, currentFormData: { sellerId } }: Pick<FormPageState, 'id' | 'currentFormData'>) => {
    const isMade = await createRentBL({ quotationId: id, collectionName: 'contract_main_info', flowType: STAGE });
    return isMade && (await isSellerKnown(sellerId));
  };
  const follow = async (page: FormPageState) => {
    const { startDate } = page.currentFormData;
    const isMoved = isSigning && begunOn.current !== startDate;
    const signed = isMoved ? await getFilesOfEach([planOf({ factorUniqueId })]) : [];
    await setContext({
      IFNCR: recourseOf(page.currentFormData),
      // What was signed of an earlier change doesn't count for this one.
      ...(isMoved && {
        rentcommitId: '1',
        formerPlans: signed
          .flat()
          .map(({ id }) => id)
          .join(),
      }),
    });
    begunOn.current = startDate;
    const { confirmButton, _isValidate } = page.auditFormData?.content?.formData ?? {};
    isPrepared.current = Boolean(_isValidate) && (await prepare(page));
    setSaved((before) => before + 1);
    await (isPrepared.current && confirmButton === ACCEPTED ? complete() : reopen());
  };
  const accept = async () => {
    const page = form.current;
    // Whoever applied has saved it as complete, by another form.
    if (!page || !(await page.validateForms())) return;
    // Saving works out what it costs: since that was done last, another amount may have been applied for.
    if (!(await page.saveHandler({ isQuiet: true })) || !isPrepared.current) return;
    const { sales, OP, creator } = context.value as FormValues & { creator?: { id?: string } };
    const flowId = place.taskGuideData.processInstId;
    const told = { flowId, factorUniqueId, salesId: sales, OP, createrId: creator?.id };
    if (!(await dispatch({ type: 'loan/confirmButton', context: told }))) return;
    if (!(await drawdownOf(factorUniqueId)).acceptDate) await noteDay(factorUniqueId, 'acceptDate');
    message.success(trStr('已受理', 'Accepted'));
    setSaved((before) => before + 1);
    await complete();
  };
  const acceptance = state.value?.confirmButton === ACCEPTED;
  return (
    <TermsWithPlan
      factorUniqueId={factorUniqueId}
      guide={guide}
      version={saved}
      hasPlan={Boolean(state.value?._isValidate)}
      isReadonly={isReadonly}
      actions={
        acceptance ? (
          <StateMark kind="good">
            {trStr(`已受理 ${state.value?.acceptDate}`, `Accepted ${state.value?.acceptDate}`)}
          </StateMark>
        ) : (
          !isReadonly && (
            <BusyButton disabled={!isLoaded} onClick={accept}>
              {trStr('确认受理', 'Accept')}
            </BusyButton>
          )
        )
      }
    >
      <SysDocument
        ref={form as never}
        code="factorAcceptance"
        serviceName="contract"
        id={factorUniqueId}
        refData={refData}
        readonlyPage={isReadonly}
        wrapContent={withAmounts}
        onDataInit={({ content: { formData } }) => {
          // Whoever applied has put the sum of the receivables there.
          if (formData.confirmButton !== ACCEPTED) Object.assign(formData, paidFor(formData));
        }}
        onLoaded={(page) => {
          begunOn.current ??= page.getFormData().startDate;
          setLoaded(true);
        }}
        onDataCreate={follow}
        {...guide}
      />
    </TermsWithPlan>
  );
}

const withAmounts = ({ formData, ...content }: DocumentContent): DocumentContent => ({
  ...content,
  formData: accepted(formData),
});
