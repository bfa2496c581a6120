import { COMPANY } from '@/business/customers';
import { strict } from '@/core/documents';
import { signedInUser } from '@/core/user';
import { taskGuide } from '@/workflow/guide';
import { PROJECT, type ProjectDocument } from '../records';

export interface Standing {
  project: ProjectDocument | null;
  /** While it is decided on, it is only written in the steps of the process. */
  isInProcess: boolean;
  /** Whether the user can change it outside of a process: what was approved changes by another one. */
  isOpen: boolean;
}

export async function standingOf(projectUniqueId: string): Promise<Standing> {
  const [project, running] = await Promise.all([
    strict.getDocumentByUniqueId({ ...PROJECT, id: projectUniqueId }),
    taskGuide.searchProcInstContext({ condition: { projectUniqueId }, contentCondition: { flowState: 'R' } }),
  ]);
  const isReleased = project?.status === 'RELEASE';
  // Later processes, such as payouts, name approved projects, too.
  const isInProcess = running.length > 0 && !isReleased;
  const { id: user } = signedInUser().currentUser ?? {};
  const { custId, primaryMG } = project?.content.formData ?? {};
  // The customer may have been handed over since.
  const customer = custId ? await strict.getDocumentByUniqueId({ ...COMPANY, id: custId }) : undefined;
  const { primaryMG: manager, assistMG, bdMG } = customer?.content.formData ?? {};
  const isOwn = Boolean(user) && [project?.createdUserId, primaryMG, manager, assistMG, bdMG].includes(user);
  return { project, isInProcess, isOpen: isOwn && !isReleased && !isInProcess };
}
