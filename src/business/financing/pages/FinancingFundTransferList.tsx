/*
 * Lists fund transfers for reading and begins the process for a new one when the list calls
 * onSelectFinish. The user's name and first organization serve twice, as reference data of the
 * list and in the context of the process.
 */
import { signedInUser } from '@/core/user';
import { QueryList } from '@/lists/QueryList';
import { beginProcess } from '@/workflow/start/begin';

/** Money that the firm moves between its own accounts. */
export default function FinancingFundTransferList() {
  const { name, organizations } = signedInUser().currentUser ?? {};
  const applicant = { applyPeople: name, applyDept: organizations?.[0]?.organizationName };
  const start = () =>
    beginProcess({
      procDefId: 'financingFundTransfer:financingFundTransfer',
      context: { custName: name, ...applicant },
    });
  return (
    <QueryList
      queryCode="financingFundTransferQuery"
      code="financingFundTransfer"
      serviceName="financing"
      refData={applicant}
      readonlyPage
      hideSelection
      offered={{ onSelectFinish: start }}
    />
  );
}
