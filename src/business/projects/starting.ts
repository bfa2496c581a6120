/** What stands before the processes of projects. */
import { pick } from 'lodash-es';
import { checkAntiIntercept, selectedIn } from '@/business/customers';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { QueryListHandle } from '@/lists/contract';
import { beginProcess } from '@/workflow/start/begin';
import type { StartRecord } from '@/workflow/start/context';
import type { ProjectDocument } from './records';

const ADJUSTMENT = 'projectAdjustApprovalProcess:projectAdjustApprovalProcess';

/** Begins the adjustment of the chosen project; the server refuses a project that is in a process already. */
export async function startAdjustment(list: QueryListHandle): Promise<void> {
  const [project] = selectedIn(list);
  if (!project) return void message.warning(trStr('请先勾选项目！', 'Please tick a project first!'));
  const context = { projectUniqueId: project.uniqueId, custName: project.content?.formData?.custName };
  await beginProcess({ procDefId: ADJUSTMENT, context });
}

const APPROVAL = 'projectApproval:projectApproval';

/** Hands in a project once more whose first approval came to nothing. */
export async function startApproval({ uniqueId, content }: ProjectDocument): Promise<void> {
  if (await checkAntiIntercept(String(content.formData.custId), APPROVAL)) return;
  const context = { projectUniqueId: uniqueId, ...pick(content.formData, ['custId', 'custName', 'projectName']) };
  await beginProcess({ procDefId: APPROVAL, context });
}

/** Customers are records themselves; a contract names its own. */
export const customerOf = ({ uniqueId, custId }: StartRecord, isCustomer: boolean): string | undefined =>
  (isCustomer ? uniqueId : custId) as string | undefined;

/** Warns of a doubtful customer, and only refuses where the check says so. */
export async function mayBegin(
  process: string,
  record: StartRecord | undefined,
  isCustomer: boolean,
): Promise<boolean> {
  const customer = record && customerOf(record, isCustomer);
  return !customer || !(await checkAntiIntercept(customer, process));
}
