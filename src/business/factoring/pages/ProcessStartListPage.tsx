import { where, whereForm } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { ListRow } from '@/lists/contract';
import { taskGuide } from '@/workflow/guide';
import { FlowStartPage } from '@/workflow/start/pages/FlowStartPage';

const PROCESS = 'factoringFurtherPayment:factoringFurtherPayment';

/** Starts the approval of a further payment from a contract that is paid in several. */
export default function ProcessStartListPage() {
  return (
    <FlowStartPage procDefId={PROCESS} searchFactors={whereForm({ ifMorePayment: '1' })} afterQuery={markRunning} />
  );
}

/** A contract whose payment is being approved says so. */
async function markRunning(rows: ListRow[]): Promise<ListRow[]> {
  const records = await taskGuide.searchProcInstContextByCondition({
    searchFactors: [
      ...where({ 'content.flowDefId': PROCESS, 'content.flowState': 'R' }),
      ...whereForm({ factorUniqueId: rows.map(({ id }) => id) }, 'in'),
    ],
  });
  const running = new Set(records.map(({ content }) => content.formData.factorUniqueId));
  return rows.map((row) => ({ ...row, approval: running.has(row.id) ? trStr('审批中', 'Under way') : '' }));
}
