import { taskGuide } from '../guide';
import { openWorkspace } from '../opening';

/** Begins a process, and opens its first step for whoever has that. False: it is for somebody else, or nothing began. */
export async function beginProcess(process: Parameters<typeof taskGuide.create>[1]): Promise<boolean> {
  const { taskGuideContextId } = await taskGuide.create(undefined, process);
  if (taskGuideContextId) openWorkspace(taskGuideContextId);
  return Boolean(taskGuideContextId);
}
