/** What the steps of an application begin with, and what they check when it is sent on. */
import { strict } from '@/core/documents';
import type { UnitChecks } from '@/workflow/checks';
import type { UnitStart } from '@/workflow/unitPage';
import { byCode } from './application';
import { claimsAgainst, lawsuitFor, recordedNow } from './claims';

/**
 * The preview requests its file under this sign and applicationChecks searches for it, so both
 * have to share the value.
 */
export const REVIEW_FORM = 'litigationReviewForm';

/** All agreements on which the debtor is late; whoever applies takes out what isn't sued on. */
export async function preparedCase({ context }: UnitStart) {
  const { custId, custName, custEnName, custCode } = context as Record<string, string | undefined>;
  // Sorted before anything else uses them, so that lawsuitFor joins codes and names in the order
  // of the detail rows. Each row takes its _id as id.
  const claims = byCode(await claimsAgainst({ custId: custId ?? 'null' })).map((claim) => ({
    ...claim,
    id: claim._id,
  }));
  return {
    ...{ custId, custName, custEnName, customerBP: custCode, isCaseOver: '0' },
    ...{ litigationContractDetail: claims, ...lawsuitFor(claims) },
    ...recordedNow(),
  };
}

/**
 * Holds back a submit until the context has singleFactorProtocolCodes; other operations pass.
 */
export const caseChecks: UnitChecks = {
  async beforeOperation({ operation, context }) {
    const { singleFactorProtocolCodes } = await context();
    if (operation.applicationDefinitionId !== 'submit' || singleFactorProtocolCodes) return undefined;
    return {
      refuse: [
        '业务单元【基本信息】【诉讼合同明细】未完成，请点击页面保存按钮完成此项',
        'Please save the case with the agreements to sue on first',
      ],
    };
  },
};

export const applicationChecks: UnitChecks = {
  async beforeOperation({ operation, work, context }) {
    // Only a submit from this one activity is checked; returning undefined lets the operation go
    // on.
    if (operation.applicationDefinitionId !== 'submit' || work.actDefId !== 'lawsuitApplication_Act2') return undefined;
    const { litigationUniqueId } = await context();
    // The file has to come from this very process and work item, so a form made in another work
    // item doesn't count.
    const condition = {
      templateSign: REVIEW_FORM,
      flowId: work.processInstId,
      workItemId: work.id,
      litigationUniqueId,
    };
    const made = await strict.getDocuments({ serviceName: 'credit', collectionName: 'pageoffice_file', condition });
    return made.length
      ? undefined
      : { refuse: ['请预览 Application Form', 'Please look at the application form first'] };
  },
};
