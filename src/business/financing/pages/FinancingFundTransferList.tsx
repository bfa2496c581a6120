import { signedInUser } from '@/core/user';
import { QueryList } from '@/lists/QueryList';
import { taskGuide } from '@/workflow/guide';
import { openWorkspace } from '@/workflow/opening';

/** Money that the firm moves between its own accounts. */
export default function FinancingFundTransferList() {
  const start = async () => {
    const { name, organizations } = signedInUser().currentUser ?? {};
    const { taskGuideContextId } = await taskGuide.create(undefined, {
      procDefId: 'financingFundTransfer:financingFundTransfer',
      context: { custName: name, applyPeople: name, applyDept: organizations?.[0]?.organizationName },
    });
    if (taskGuideContextId) openWorkspace(taskGuideContextId);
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
