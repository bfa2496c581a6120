import { CompleteButton } from '@/components/CompleteButton';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { taskGuide } from '../guide';
import type { UnitPlace } from '../records';

interface Props {
  place: UnitPlace;
  /** What is still missing; nothing completes the step. "nothing to check" leaves it as it is. */
  check: () => Promise<string | undefined | typeof NOTHING_TO_CHECK>;
  done?: readonly [chinese: string, english: string];
}

export const NOTHING_TO_CHECK = Symbol('nothing to check');

/** For steps that are complete by a check of their own. One that finds something missing opens the step again. */
export function CompleteStep({ place, check, done = ['业务单元完成！', 'This step is complete!'] }: Props) {
  const page = { props: place };
  const finish = async () => {
    const missing = await check();
    if (missing === NOTHING_TO_CHECK) return;
    if (missing) {
      message.error(missing);
      await taskGuide.startBusinessUnit(page);
      return;
    }
    await taskGuide.completeBusinessUnit(page);
    message.success(trStr(...done));
  };
  if (taskGuide.isTaskGuideReadOnlyPage(page)) return null;
  return <CompleteButton onClick={finish} />;
}
