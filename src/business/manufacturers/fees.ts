/** The service fees of manufacturers, which they apply for by loan. */
import { selectedIn } from '@/business/customers';
import { type FormValues, strict } from '@/core/documents';
import { sumOf } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { idsIn, listIn } from '@/core/values';
import type { QueryListHandle } from '@/lists/contract';
import { beginProcess } from '@/workflow/start/begin';
import { LOAN } from './records';

const APPLICATION = 'manufactureChargeApproval:manufactureChargeApproval';

/** Begins an application for the fees of the ticked loans; the server refuses loans of several manufacturers. */
export async function applyForFees(list: QueryListHandle): Promise<void> {
  const loans = selectedIn(list, trStr('请先勾选借据！', 'Please tick a loan first!'));
  if (!loans.length) return;
  const context = { loanIds: loans.map(({ id }) => id).join() };
  await beginProcess({ procDefId: APPLICATION, context });
}

interface Fee extends FormValues {
  uniqueId?: string;
  chargeAmount?: number;
}

/** What the application begins with: the fees that the process is about. */
export async function feesChosen({ loanIds, chargeIds: chosen }: FormValues): Promise<FormValues> {
  const chargeIds = idsIn(chosen);
  const ids = idsIn(loanIds);
  const loans = ids.length ? await strict.getDocumentsByIds({ ...LOAN, ids }) : [];
  const chargeList = loans
    .flatMap(({ content }) => listIn<Fee>((content.formData as { chargeList?: unknown }).chargeList))
    .filter(({ uniqueId = '' }) => chargeIds.includes(uniqueId));
  return { chargeIds, chargeList, applyAmount: sumOf(chargeList, 'chargeAmount') };
}
