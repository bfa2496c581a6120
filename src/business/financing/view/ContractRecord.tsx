/*
 * Shows one financing contract as a form with tabs around it. `useFinancingRecord` holds the state
 * they share: whether the record is read-only, whether it was released, and how to open the
 * schedule. The algorithm chosen in the form decides whether there is a tab for the principal
 * plan, and a plan that was made into a schedule leads on to the schedule's tab. With a `commitId`
 * the same page shows a single version, whose plan rows come from the form data and whose
 * withdrawals are left out.
 */
import { type AgreedRow, PlanTable, type Quotation, ScheduleTable } from '@/business/schedules';
import type { FormValues } from '@/core/documents';
import { listIn } from '@/core/values';
import type { FormPageHandle } from '@/engine/contract';
import { RecordPage } from '@/lists/RecordPage';
import { availableCredit } from '../amounts';
import { STAGE } from '../quotationFactor';
import { CONTRACT, type FinancingContract, hasPrincipalPlan, METHOD } from '../records';
import { FINANCING, PRINCIPAL_PLAN } from '../scheduleKinds';
import { PLAN, planTab, SCHEDULE, scheduleTab } from './following';
import { type FinancingRecordProps, useFinancingRecord } from './useRecord';
import { WithdrawalHistory } from './WithdrawalHistory';

interface Props extends FinancingRecordProps {
  /** One version of it, with the plan and the schedule that it had. */
  commitId?: string;
  /** The lender, where it is known before. */
  lender?: Pick<FinancingContract, 'financingCustId' | 'financingCustCommitId' | 'financingCustName'>;
}

/**
 * Has to equal the code of the child tab, since it both filters the children and picks what is
 * drawn in the tab.
 */
const WITHDRAWALS = 'financingWithdrawalHistory';

/** A contract by which the firm borrows, with the plan of its principal and its schedule. */
export function ContractRecord({ lender, commitId, ...props }: Props) {
  const record = useFinancingRecord(CONTRACT, props);
  const { isReadonly, show, openSchedule } = record;
  const { guide } = props;
  // Fills in what the lender can still lend. Without a lender nothing is asked, and the result
  // isn't awaited, so the form stays usable in the meantime.
  const showCredit = (page: FormPageHandle, { financingCustId }: FinancingContract) => {
    if (financingCustId) void show(page, 'creditAvailableAmount', (id) => availableCredit(financingCustId, id));
  };
  return (
    <RecordPage
      {...record.page}
      relation="financingPartyRelation"
      readonly={isReadonly}
      form={{
        ...record.form,
        commitId,
        offered: { onRelease: record.release, mayRelease: record.mayRelease },
        initFormData: lender as FormValues | undefined,
        refData: { isLenderGiven: Boolean(lender) },
        // The credit is asked for on loading too, because a lender that is already in the record
        // causes no change. The result of `noteLoaded` is handed back to the form.
        onLoaded: (page) => {
          showCredit(page, page.getFormData());
          return record.noteLoaded(page);
        },
        // Looks at the changed values, so the credit is asked for again only when a lender is
        // among them.
        onFormChange: (_, changed, page) => showCredit(page, changed),
      }}
      arrange={(children, { formData }) => [
        ...(hasPrincipalPlan(formData.algTemplate) ? [planTab()] : []),
        scheduleTab(),
        // Money is drawn under contracts in force.
        ...children.filter(({ code }) => code !== WITHDRAWALS || (record.wasReleased && !commitId)),
      ]}
      tabs={{
        // The withdrawals are found by the id of the contract.
        [WITHDRAWALS]: ({ id }) => <WithdrawalHistory contractId={id} />,
        // A version passes the rows it was stored with, or an empty list if it had none; otherwise
        // `rows` stays undefined. The schedule opens only if generating succeeded, so a refused
        // plan leaves the user where the rows can be corrected.
        [PLAN]: ({ id, formData }) => (
          <PlanTable
            kind={PRINCIPAL_PLAN}
            id={id}
            collectionName={CONTRACT.collectionName}
            serviceName={CONTRACT.serviceName}
            record={formData as Quotation}
            rows={commitId ? listIn<AgreedRow>(formData.agreedRepayMent) : undefined}
            readonlyPage={isReadonly}
            decidesUnit
            onGenerated={(isMade) => isMade && openSchedule()}
            {...guide}
          />
        ),
        // For a version, the id the page was opened with comes first and the one from the tab is
        // the fallback; without a `commitId` the tab's id is used directly.
        [SCHEDULE]: ({ id, formData }) => (
          <ScheduleTable
            kind={FINANCING}
            // A version has an id of its own.
            id={(commitId && props.id) || id}
            collectionName={CONTRACT.collectionName}
            flowType={STAGE.financing}
            commitId={commitId}
            isOfVersion={Boolean(commitId)}
            custName={formData.contractCode as string | undefined}
            readonlyPage={isReadonly}
            ways={{
              isGenerated: !hasPrincipalPlan(formData.algTemplate),
              isImported: formData.algTemplate === METHOD.imported,
            }}
            decidesUnit
            {...guide}
          />
        ),
      }}
    />
  );
}
