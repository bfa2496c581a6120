/** What stands before the adjustment of a contract. */
import { selectedIn } from '@/business/customers';
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { beginProcess } from '@/workflow/start/begin';

const PROCESS = 'contractAdjustProcessZQCZ:contractAdjustProcessZQCZ';

/**
 * Shared by both lists, which differ only in what they take from the row: `contextOf` picks the
 * fields that enter the process context.
 */
async function start(list: QueryListHandle, contextOf: (row: ListRow) => FormValues): Promise<void> {
  const [chosen] = selectedIn(list, trStr('请先勾选数据！', 'Please tick a row first!'));
  // With nothing ticked no process begins.
  if (!chosen) return;
  await beginProcess({ procDefId: PROCESS, context: contextOf(chosen) });
}

/**
 * These rows carry the contract, the loan and the customer's name at the top level.
 */
export const adjustContract = (list: QueryListHandle) =>
  start(list, ({ contractUniqueId, loanId, custName }) => ({ contractUniqueId, loanId, custName }));

/**
 * A project row keeps the customer's name inside its form data, and its `uniqueId` is renamed so
 * that the process knows it as a project.
 */
export const adjustFromProject = (list: QueryListHandle) =>
  start(list, ({ uniqueId, content }) => ({
    projectUniqueId: uniqueId,
    custName: content?.formData?.custName,
  }));
