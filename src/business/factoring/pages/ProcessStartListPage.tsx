import { where, whereForm } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { ListRow } from '@/lists/contract';
import { taskGuide } from '@/workflow/guide';
import { FlowStartPage } from '@/workflow/start/pages/FlowStartPage';

const PROCESS = 'factoringFurtherPayment:factoringFurtherPayment';

/** Starts the request for a payment that a factoring contract plans. */
export default function ProcessStartListPage() {
  return <FlowStartPage procDefId={PROCESS} afterQuery={markRunning} />;
}

const keyOf = ({ factorUniqueId, grantCount }: Record<string, unknown>) => `${factorUniqueId} ${grantCount}`;

/** A payment says so when a part of it is being requested already. */
async function markRunning(rows: ListRow[]): Promise<ListRow[]> {
  const records = await taskGuide.searchProcInstContextByCondition({
    searchFactors: [
      ...where({ 'content.flowDefId': PROCESS, 'content.flowState': 'R' }),
      ...whereForm({ factorUniqueId: rows.map(({ factorUniqueId }) => factorUniqueId) }, 'in'),
    ],
  });
  const running = new Set(records.map(({ content }) => keyOf(content.formData)));
  return rows.map((row) => ({ ...row, approval: running.has(keyOf(row)) ? trStr('审批中', 'Under way') : '' }));
}
