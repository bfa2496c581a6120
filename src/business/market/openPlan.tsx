/*
 * Opens the form of a plan and turns a stored plan into the record of a visit or a call.
 * `openPlan` hands the form its check, `validate`, and a button that ends in `syncTo`. That one
 * puts the outcome into a message and a boolean, and the form closes only on true.
 */
import { businessDate } from '@/core/clock';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { openForm } from '@/forms/openForm';
import { type MarketPlan, PLAN, type PlanDocument } from './records';
import { getCustomerInfo, synchronise } from './synchronising';

interface Wanted {
  /** The plan to open; none begins a new one. */
  plan?: PlanDocument;
  /** On which a new one is. */
  day?: string;
  /** Whom a new one is about, if it was opened from there. */
  about?: Pick<MarketPlan, 'customerId' | 'custName' | 'BPNo'>;
}

/** Opens a plan, which its author changes until a record has come of it. Resolves once it is closed. */
export async function openPlan({ plan, day = businessDate(), about }: Wanted): Promise<void> {
  const { currentUser } = signedInUser();
  const organization = currentUser?.organizations?.[0];
  let form: FormPageHandle | undefined;
  await openForm({
    code: 'marketPlan',
    service: PLAN.serviceName,
    id: plan?.id,
    title: ['销售计划', 'Sales plan'],
    values: about,
    readonly: Boolean(plan && (plan.createdUserId !== currentUser?.id || plan.content.formData.syncFlag)),
    props: (close) => ({
      refData: { defaultDate: day, isAboutKnown: Boolean(about) },
      appendData: {
        chiefDeptName: currentUser?.name ?? '',
        chiefDept: organization?.id ?? '',
        department: organization?.organizationName ?? '',
        thatDate: businessDate(),
      },
      validate,
      // The handle is kept for the button below, which asks it about unsaved changes.
      onLoaded: (page) => {
        form = page;
      },
      buttonOnClick: {
        closeModal: close,
        syncTo: async () => {
          // `syncTo` is given only the plan's id, so changes that are still in the form would not
          // get into the record.
          if (form?.isUnsaved) message.warning(trStr('请先保存计划', 'Please save the plan first'));
          else if (plan && (await syncTo(plan.id))) close();
        },
      },
    }),
  });
}

/** False keeps the plan from being saved. */
async function validate(form: FormPageHandle): Promise<boolean> {
  const {
    date,
    endDate = '',
    planDuration,
    planType,
    custName,
    customerId,
  } = form.state.currentFormData as unknown as MarketPlan;
  // The days are compared as texts of the form YYYY-MM-DD. A longer plan without an end is refused
  // as well, since "2027-03-01" > "" holds; one that ends on its first day passes.
  if (planDuration === '1' && date > endDate) {
    message.error(trStr('计划截止日小于计划起始日', 'The plan ends before it begins'));
    return false;
  }
  // Customers and opportunities keep their number in different fields. If nobody is found by that
  // name, the number is left as it was and the plan is saved all the same.
  if (planType === '0') {
    const known = await getCustomerInfo(custName, customerId);
    if (known) await form.updateFormData({ BPNo: known.type === 'BP' ? known.result.BPNo : known.result.BPCode });
  }
  return true;
}

const SAID: Record<'BP' | 'Opportunity', readonly [chinese: string, english: string]> = {
  BP: ['已将销售计划同步到拜访记录', 'The plan is among the visits now'],
  Opportunity: ['已将销售计划同步到销售日志', 'The plan is in the sales log now'],
};

/** Whether nothing is left to do. */
export async function syncTo(planId: string): Promise<boolean> {
  try {
    const outcome = await synchronise(planId);
    if (outcome === 'unknown') {
      message.warning(
        trStr('没有该名称的客户或商机，请重新选择', 'No customer or opportunity has this name: please choose again'),
      );
      return false;
    }
    // No outcome means that the plan had been dealt with before: nothing is said, but it counts as
    // done.
    if (outcome) message.success(trStr(...SAID[outcome]));
    return true;
  } catch (error) {
    // The failure is told here and becomes false, so callers need not catch anything and the form
    // stays open.
    tellFailure(error);
    return false;
  }
}
