/** Starts the admission of introducers from the list of those who may become one. */
import {
  askForControllers,
  type CompanyDocument,
  displayName,
  isStopped,
  notTheirs,
  selectedIn,
} from '@/business/customers';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { RequestFailure } from '@/core/request';
import { writeInSteps } from '@/core/steps';
import { signedInUser } from '@/core/user';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { openForm } from '@/forms/openForm';
import type { QueryListHandle } from '@/lists/contract';
import { taskGuide } from '@/workflow/guide';
import { getCustomerInfoByCustId } from './facts';
import { ACCESS, STATE } from './records';
import { stepsToMark } from './states';

/**
 * Checks the selection, lets the user choose category and template, and starts the process from
 * within the form. The list is refreshed only when something was started.
 */
export async function startAccess(list: QueryListHandle): Promise<void> {
  const ids = selectedIn(list).flatMap(({ uniqueId }) => uniqueId ?? []);
  if (!ids.length) return;
  // Read anew rather than taken from the rows, because the checks below depend on the present
  // states.
  const customers = await getCustomerInfoByCustId(ids);
  // Who looks after the customers is asked only if their own records give no reason to refuse.
  const refusal = refusalOf(customers) || (await strangeAmong(customers));
  if (refusal) return void message.warning(refusal);
  const started = await openForm({
    code: 'introducerCategory',
    title: ['流程发起', 'Start the process'],
    props: {
      validate(form) {
        const { introducerCategory, IATemplate } = form.getFormData();
        if (introducerCategory && IATemplate) return true;
        message.error(trStr('请选择介绍人分类和IA模板！', 'Please choose the category and the template!'));
        return false;
      },
      // Runs the start while the form is being saved; the joined ids are what the form gets back
      // as its result.
      async onCreate({ formData }) {
        await start(customers, formData);
        return ids.join();
      },
    },
  });
  // Nothing was started, so the selection stays as it is.
  if (!started) return;

  list.changeSelectingMode(false);
  await list.onQuery();
  await askForControllers(customers);
}

/**
 * The first reason that applies is told, with the names of all customers it applies to; an empty
 * text or undefined means that none does.
 */
function refusalOf(customers: readonly CompanyDocument[]): string | undefined {
  // Gives an empty text when no customer fits, which the checks below take as no objection.
  const names = (are: (formData: CompanyDocument['content']['formData']) => boolean) =>
    customers
      .flatMap(({ content }) => (are(content.formData) ? displayName(content.formData) : []))
      .join(nameSeparator());
  const running = names(({ introducerState }) => introducerState === STATE.assessed);
  if (running) return trStr(`${running}正在准入流程中`, `Being assessed already: ${running}`);
  const admitted = names(({ introducerState }) => introducerState === STATE.admitted);
  if (admitted) return trStr(`${admitted}已准入`, `Admitted already: ${admitted}`);
  const stopped = names(isStopped);
  return stopped && trStr(`与${stopped}的合作已中止`, `Relationship stopped: ${stopped}`);
}

/** Only who looks after a customer may mark it. */
async function strangeAmong(customers: readonly CompanyDocument[]): Promise<string | undefined> {
  // One after the other, stopping at the first objection, so at most one customer is named.
  for (const { content } of customers) {
    const said = await notTheirs(content.formData);
    if (said) return `${displayName(content.formData)}: ${said}`;
  }
  return undefined;
}

/** The customers are marked only once there is a process for them. */
export async function start(customers: readonly CompanyDocument[], { introducerCategory, IATemplate }: FormValues) {
  // A missing value leaves an empty place, so the positions match those of custId: 'A' and nothing
  // give 'A,'.
  const joined = (field: 'custName' | 'custEnglishName' | 'businessUnit') =>
    customers.map(({ content }) => (content.formData as FormValues)[field] ?? '').join();
  // custId and IntroducerStates must keep the same order, since restoreStates finds a former state
  // by the position of the id. States '3' and none become '3,,', which splits back into '3' and ''
  // for the two customers.
  const context = {
    custId: customers.map(({ uniqueId }) => uniqueId).join(),
    custName: joined('custName'),
    custEnName: joined('custEnglishName'),
    businessUnit: joined('businessUnit'),
    introducerCategory,
    IATemplate,
    primaryMG: signedInUser().currentUser?.id,
    IntroducerStates: customers.map(({ content }) => `${content.formData.introducerState ?? ''},`).join(''),
  };
  // The process is the first step. If it is refused or fails, the error keeps the marking steps
  // from running, and no customer is left as being assessed without a process.
  await writeInSteps([
    {
      name: trStr('准入流程', 'process'),
      async write() {
        // An answer other than success doesn't throw by itself, so it is turned into a failure
        // here.
        const { response } = await taskGuide.create(undefined, { procDefId: ACCESS, context, once: customers });
        // It has told the reason.
        if (response.code !== 'success') throw new RequestFailure('refused', { told: true });
      },
    },
    ...customers.flatMap(({ uniqueId }) => stepsToMark(uniqueId, STATE.assessed)),
  ]);
}
