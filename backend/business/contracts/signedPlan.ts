/**
 * The parties of a drawdown sign the plan of its repayment with the agreement. If the payment moves after that, they sign the
 * changed plan before anything is paid.
 */
import { filesAt } from '@backend/files/filed';
import { save, withFields } from '@backend/store/versions';
import type { Sent } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { PLAN_MISSING, planOf } from '@/business/contracts/drawdowns/changedPlanFile';
import type { SignedPlan } from '@/business/contracts/rows/records';
import { rowsOf } from './accessoryContracts';

const SINGLE = '6';

export function demandSignedPlan({ store, context, user, isEarly }: Sent): void {
  const drawdown = store.find('contract_main_info', String(context.factorUniqueId));
  const list = store.find('contract_accessory_list', String(context.contractListUniqueId));
  if (!drawdown || !list) return;
  const copies = filesAt(store, planOf(context)).map(({ id }) => id);
  const { startDate } = drawdown.content.formData;
  const { signings = 0 } = rowsOf(list).find(({ contractType }) => contractType === SINGLE) ?? {};
  const signed = list.content.formData.signedPlan;
  const isSigned = signed?.signings === signings;
  if (isSigned && signed.startDate === startDate) return;
  if (isSigned && !isEarly && copies.every((id) => signed.copies.includes(id))) throw new EngineFailure(PLAN_MISSING);
  const signedPlan: SignedPlan = { startDate, signings, copies };
  save(store, 'contract_accessory_list', withFields(list, { signedPlan }), user.id);
}
