/** Amendments of what was paid out: the customer's loans, and what holds the request up. */
import {
  asksFor,
  CHANGE,
  changedLoans,
  faultOfChanges,
  type LoanAmendment,
  type LoanChange,
  type LoanDue,
} from '@/business/schedules';
import { businessDate } from '@/core/clock';
import { strict } from '@/core/documents';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { isUpload } from '@/files/service';
import type { UnitChecks } from '@/workflow/checks';

/** A loan on which something is still due. */
export interface ChangeableLoan extends LoanChange {
  dues: readonly LoanDue[];
}

const LIMITS = { serviceName: 'archive', collectionName: 'limit_credit_info_res' };

export const loansOf = (custId: string): Promise<ChangeableLoan[]> =>
  strict.getDocumentsBySqlCodeAndNotPage<ChangeableLoan>(
    storedQuery(LIMITS, 'postLoanAmendGetPrepaySchedule', { custId }),
  );

/** Whoever asks goes by what is due now, not by what was when the page was opened. */
export async function faultOfAmendment(amendment: LoanAmendment) {
  const loans = changedLoans(amendment).length ? await loansOf(String(amendment.custId)) : [];
  const duesOf = (id: string) => loans.find((loan) => loan.activationUniqueId === id)?.dues;
  return faultOfChanges(amendment, duesOf, businessDate());
}

/** What customers hand in for other requests, by which the files are found. */
export const filesOfRequest = (custId: unknown, flowId: string) => ({ fileId: `${custId}_${flowId}` });

export const amendmentChecks: UnitChecks = {
  async beforeOperation({ operation, work, context }) {
    if (operation.applicationDefinitionEntity.id !== 'submit') return undefined;
    const { applyType, custId } = await context();
    const isOther = asksFor({ applyType: applyType as string }, CHANGE.other);
    if (!isOther || (await isUpload(filesOfRequest(custId, work.processInstId)))) return undefined;
    return { refuse: ['其他贷后申请附件未上传！', 'The files of the other request are missing!'] };
  },
};
