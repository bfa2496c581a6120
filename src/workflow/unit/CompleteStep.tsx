import { CompleteButton } from '@/components/CompleteButton';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { taskGuide } from '../guide';
import type { UnitPlace } from '../records';

interface Completion {
  place: UnitPlace;
  /** What is still missing; nothing completes the step. "nothing to check" leaves it as it is. */
  check: () => Promise<string | undefined | typeof NOTHING_TO_CHECK>;
  done?: readonly [chinese: string, english: string];
}

export const NOTHING_TO_CHECK = Symbol('nothing to check');

/**
 * Completes a step by a check of its own; one that finds something missing opens the step again. A list gets it as
 * `onComplete`, by which buttons of its template may call it.
 */
export const completion =
  ({ place, check, done = ['业务单元完成！', 'This step is complete!'] }: Completion) =>
  async (): Promise<void> => {
    const page = { props: place };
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

/** The button for it, where no list is at hand. */
export const CompleteStep = (step: Completion) =>
  taskGuide.isTaskGuideReadOnlyPage({ props: step.place }) ? null : <CompleteButton onClick={completion(step)} />;
