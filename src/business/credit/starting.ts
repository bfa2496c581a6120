/** Begins the processes on limits. The server makes the application of those that take existing limits into their hands. */
import { selectedIn } from '@/business/customers';
import { message } from '@/core/notices';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { openForm } from '@/forms/openForm';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { pickDocuments } from '@/lists/pickDocuments';
import { beginProcess } from '@/workflow/start/begin';
import { FLOW, PRICED } from './records';

/**
 * `context` is spread last, so a caller that passes its own `primaryMG` replaces the id of the
 * signed-in user.
 */
const begin = (procDefId: string, context: Record<string, unknown>) =>
  beginProcess({ procDefId, context: { primaryMG: signedInUser().currentUser?.id, ...context } });

export async function startNewCredit(): Promise<void> {
  const title = ['选择客户', 'Choose the customer'] as const;
  const picked = await pickDocuments({ list: 'custBasicInfoQuery', service: 'customer', single: true, title });
  const [customer] = picked ?? [];
  // The fallback to an empty object lets this line run before the check for a customer, when
  // nothing was picked.
  const { custName, custEnglishName } = customer?.content?.formData ?? {};
  if (!customer) return;
  const chosen = await openForm({
    code: 'limitAddition',
    service: 'credit',
    title: ['流程发起', 'Start the process'],
    size: 'small',
    values: { limitType: PRICED },
    isLoose: true,
  });
  // Without an answer to the form no process begins.
  if (!chosen) return;
  const { limitType } = chosen.formData;
  // The English name changes its key here, from `custEnglishName` to `custEnName`.
  await begin(FLOW.newCredit, { custId: customer.id, custName, custEnName: custEnglishName, limitType });
}

export async function startWith(procDefId: string, list: QueryListHandle): Promise<void> {
  const limits = selectedIn(list, trStr('请先勾选额度！', 'Please tick the limits first!'));
  if (!limits.length) return;
  // Two ticked limits "a" and "b" travel as the single text "a,b".
  await begin(procDefId, { limitIds: limits.map(({ uniqueId }) => uniqueId).join(',') });
}

/**
 * Held by the module, so it blocks across all rows and lists, not just the row that was pressed.
 */
let isStarting = false;

/** A second press meanwhile would begin another process. */
export async function startAmendment({ uniqueId }: ListRow): Promise<void> {
  if (isStarting) return;
  // Set before the first `await`, so a second press already finds it.
  isStarting = true;
  try {
    await begin(FLOW.amendment, { limitIds: uniqueId });
  } finally {
    // Runs after a failure as well; otherwise no amendment could be started until the page is
    // reloaded.
    isStarting = false;
  }
}

/** Each special price is for one limit. */
export async function startSpecialPrice(list: QueryListHandle): Promise<void> {
  // With nothing ticked `limit` is undefined and neither branch below runs; with two ticked,
  // `others` holds the second and only the warning appears.
  const [limit, ...others] = selectedIn(list, trStr('请先勾选额度！', 'Please tick the limits first!'));
  if (others.length) message.warning(trStr('请只勾选一个额度！', 'Please tick a single limit!'));
  else if (limit) await begin('specialPriceApply:specialPriceApply', { limitId: limit.uniqueId });
}
