import { strict } from '@/core/documents';
import { taskGuide } from '@/workflow/guide';
import { PROJECT, type ProjectDocument } from '../records';

export interface Standing {
  project: ProjectDocument | null;
  /** While it is decided on, it is only written in the steps of the process. */
  isInProcess: boolean;
  /** Whether it can be changed outside of a process: what was approved changes by another one. */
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
  return { project, isInProcess, isOpen: Boolean(project) && !isReleased && !isInProcess };
}
