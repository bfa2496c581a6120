/*
 * Starts the approval of a drafted repayment structure from the row chosen in a list. The choice
 * comes first, then a search for a running process, then the start; either of the first two can
 * end it.
 */
import { pick } from 'lodash-es';
import { selectedIn } from '@/business/customers';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { QueryListHandle } from '@/lists/contract';
import { taskGuide } from '@/workflow/guide';
import { beginProcess } from '@/workflow/start/begin';

const STRUCTURE = 'spriceSchema:spriceSchema';

/** What the process is told of a row, by the same names. */
const TOLD = [
  ...['uniqueId', 'sales', 'custUniqueId', 'custCode', 'custName', 'custEnName', 'segment', 'businessType'],
  ...['createdUserId', 'createdTime', 'schemaName', 'defaultSchemaId', 'defaultSchemaName'],
];

/** Has the chosen draft approved. */
export async function startStructure(list: QueryListHandle): Promise<void> {
  const [draft] = selectedIn(list, trStr('请先勾选数据！', 'Please tick a row first!'));
  if (!draft) return;
  // This has to come before the start, or a draft could get a second process beside its running
  // one.
  const running = await taskGuide.searchProcInstContext({
    condition: { uniqueId: draft.uniqueId },
    contentCondition: { flowDefId: STRUCTURE, flowState: 'R' },
  });
  if (running.length) {
    message.error(
      trStr('该笔数据处于流程中，不能再次发起特殊还款结构审批！', 'This structure is being approved already!'),
    );
    return;
  }
  const told = pick(draft, TOLD);
  // The pricing/SpecialSchema unit finds its document by schemaApplyId, so the draft's uniqueId
  // goes in under that name, too.
  await beginProcess({
    procDefId: STRUCTURE,
    context: { ...told, schemaApplyId: draft.uniqueId, custId: told.custUniqueId },
  });
}
