import { isPhone } from '@/core/device';
import { ask } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { taskGuide } from '../guide';
import { isWholeOnPhone } from '../onPhone';
import { openWorkspace } from '../opening';

/** Begins a process, and opens its first step for whoever has that. False: it is for somebody else, or nothing began. */
export async function beginProcess(process: Parameters<typeof taskGuide.create>[1]): Promise<boolean> {
  if (isPhone() && !isWholeOnPhone(process.procDefId) && !(await isForDesk())) return false;
  const { taskGuideContextId } = await taskGuide.create(undefined, process);
  if (taskGuideContextId) openWorkspace(taskGuideContextId);
  return Boolean(taskGuideContextId);
}

/** Whoever stands at the customer's can begin it all the same. */
const isForDesk = () =>
  ask({
    title: trStr('该流程需在PC端填写', 'This has to be filled in on a PC'),
    content: trStr('现在可以发起，之后请在PC端继续。', 'You can begin it now and go on there.'),
    okText: trStr('发起流程', 'Begin'),
  });
