import { type FormValues, strict } from '@/core/documents';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { actualAmounts } from './actualAmounts';
import { faultOfChoice, faultOfEstimate, faultOfRest, isChosen, type Rest, WAIVERS, type Waiver } from './records';

const RECEIVABLES = { serviceName: WAIVERS.serviceName, collectionName: 'account_receivable' };

/** What is open today on the loans of an application, and what it comes to: customers have paid since it was written. */
export async function renewed({ custId = '', applyType = '', activationInfo = [] }: Waiver): Promise<Partial<Waiver>> {
  const chosen = activationInfo.filter(isChosen);
  const [[owed], amounts] = await Promise.all([
    strict.getDocumentsBySqlCodeAndNotPage<Pick<Waiver, 'activationInfo'> & FormValues>(
      storedQuery(RECEIVABLES, 'debtsToWaive', { custId }),
    ),
    actualAmounts({ custId, type: applyType, chosen }, strict),
  ]);
  const open = new Map(owed?.activationInfo?.map((row) => [row.activationUniqueId, row.openAmount]));
  return {
    activationInfo: activationInfo.map((row) => ({ ...row, openAmount: open.get(row.activationUniqueId) ?? 0 })),
    ...amounts,
  };
}

/** Why an application can't be handed in for posting. The server asks all of it again when it posts. */
export async function objectionToPosting(waiver: Waiver) {
  const fault = faultOfChoice(waiver);
  if (fault) return fault;
  const activationIds = waiver.activationInfo?.filter(({ select }) => select).map((row) => row.activationUniqueId);
  const [left] = await strict.getDocumentsBySqlCodeAndNotPage<Rest>(
    storedQuery(RECEIVABLES, 'WaiveAndWriteOffGetMarginUnfunding', { custId: waiver.custId, activationIds }),
  );
  return faultOfRest(left ?? {}) ?? faultOfEstimate(waiver);
}
