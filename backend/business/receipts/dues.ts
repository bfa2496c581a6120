/** What falls due on all loans, a row for each amount. */
import { LESSEES } from '@backend/business/schedules/lessees';
import { isFactoring, LOANS } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { oncePerDocument } from '@backend/store/finding';
import { releasedOf } from '@backend/store/versions';
import { BILLED, type Billed } from '@/business/invoices/records';
import { type Debt, openOf, type Receivable } from '@/business/receipts/receivables';
import { COMPENSATION, isRent, ROW, withCompensation } from '@/business/schedules/records';
import { getDateDiff } from '@/core/dateUtil';
import { statusOf } from './receivables';

/** Manufacturers' lessees have loans of their own. */
export const loanOf = (store: Store, id: string) =>
  store.find(releasedOf(LOANS), id) ?? store.find(releasedOf(LESSEES.loans), id);

/** Lessees of a manufacturer have no record of their own: their loans stand under its id. */
export const englishDebtorOf = (store: Store, { loanId, formData }: Receivable['content']) =>
  store.find(releasedOf(LESSEES.loans), loanId) ? undefined : englishNameOf(store, formData.custId);

/** Leases and factoring have a fee each. */
export function chargeOf({ chargeType }: Pick<Debt, 'chargeType'>, businessType: unknown): Billed {
  if (chargeType === COMPENSATION) return BILLED.compensation;
  return isFactoring(businessType) ? BILLED.factoringCharge : BILLED.leaseCharge;
}

export const duesOn = (store: Store, today: string) => duesByLoan(store, today).flat();

/** A loan has the same list until something changes in it. */
export const duesByLoan = (store: Store, today: string) =>
  (store.all('account_receivable') as readonly unknown[] as readonly Receivable[]).map((one) =>
    duesIn(store, one, today),
  );

export function duesIn(store: Store, receivable: Receivable, today: string) {
  const { content } = receivable;
  return duesOf(
    receivable,
    englishDebtorOf(store, content),
    store.find(releasedOf('contract_main_info'), String(content.formData.contractId)),
    store.find('project_basic_info_res', String(content.projectId ?? '')),
    loanOf(store, content.loanId),
    today,
  );
}

const duesOf = oncePerDocument(
  (
    { id, content }: Receivable,
    custEnName: string | undefined,
    contract: Stored | undefined,
    project: Stored | undefined,
    loan: Stored | undefined,
    today: string,
  ) => {
    const { custId, custName, contractId, contractCode } = content.formData;
    const businessType = contract?.content.formData.businessType;
    const common = {
      ...{ debtId: id, loanId: content.loanId, custId, custName, custEnName, contractId, contractCode },
      projectNo: project?.content.formData.projectNo,
      loanNum: loan?.content.formData.loanNum,
      businessType: String([businessType].flat()[0] ?? ''),
    };
    return withCompensation(content.debt).map((debt) => {
      const openAmount = openOf(debt);
      const isLate = openAmount > 0 && debt.planCollectDate < today && !content.awaitsPayout;
      return {
        // First, see `oncePerDocument`.
        uniqueId: debt.id,
        ...common,
        ...debt,
        paymentType: isRent(debt)
          ? BILLED.rent
          : debt.term === ROW.deposit
            ? BILLED.deposit
            : chargeOf(debt, businessType),
        // Lists copy the rows: of what something was left out of, copies are ten times as slow.
        collectItemInfo: undefined,
        openAmount,
        payStatus: statusOf(debt),
        overdueDays: isLate ? Number(getDateDiff('days', debt.planCollectDate, today)) : 0,
      };
    });
  },
);
