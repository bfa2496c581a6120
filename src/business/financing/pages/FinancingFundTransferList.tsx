import { signedInUser } from '@/core/user';
import { QueryList } from '@/lists/QueryList';
import { beginProcess } from '@/workflow/start/begin';

/** Money that the firm moves between its own accounts. */
export default function FinancingFundTransferList() {
  const start = async () => {
    const { name, organizations } = signedInUser().currentUser ?? {};
    await beginProcess({
      procDefId: 'financingFundTransfer:financingFundTransfer',
      context: { custName: name, applyPeople: name, applyDept: organizations?.[0]?.organizationName },
    });
  };
  return (
    <QueryList
      queryCode="financingFundTransferQuery"
      code="financingFundTransfer"
      serviceName="financing"
      readonlyPage
      hideSelection
      offered={{ onSelectFinish: start }}
    />
  );
}
