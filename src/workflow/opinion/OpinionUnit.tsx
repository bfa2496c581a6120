import { useRef } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import { taskGuide } from '../guide';
import type { UnitPlace } from '../records';
import { useKeeper } from '../workspace/keepers';
import { FormerOpinions } from './FormerOpinions';
import { OpinionForm, type OpinionFormHandle } from './OpinionForm';

interface Props extends UnitPlace {
  readonlyPage?: boolean;
  /** The checks and the save of the page that holds the opinion under its own form. */
  validateForms?: () => unknown;
  saveHandler?: () => unknown;
  /** False: the page isn't complete yet, so saving opens its unit again. */
  isComplete?: boolean;
  /** The opinion stays in its form. */
  notSaveAgree?: boolean | 0;
}

/** The opinion of a station: the form, and what others have said before. Saving it completes the unit. */
export default function OpinionUnit(props: Props) {
  const { taskGuideData: work, taskGuideContextId, notSaveAgree } = props;
  const isReadonly = props.readonlyPage ?? taskGuide.isTaskGuideReadOnlyPage({ props });
  const form = useRef<OpinionFormHandle>(null);

  const save = async (): Promise<boolean> => {
    const { validateForms, saveHandler, isComplete = true } = props;
    if (validateForms && !(await validateForms())) return false;
    if (saveHandler && (await saveHandler()) !== true) return false;
    if (!(await form.current?.save())) return false;
    await (isComplete ? taskGuide.completeBusinessUnit : taskGuide.startBusinessUnit)({ props });
    return true;
  };
  const { isBeside } = useKeeper({ isUnsaved: () => Boolean(form.current?.isUnsaved()), save });

  return (
    <>
      <Section title={trStr('岗位意见', 'Your opinion')}>
        <OpinionForm
          ref={form}
          work={work}
          contextId={taskGuideContextId}
          isReadonly={isReadonly}
          isUnrecorded={Boolean(notSaveAgree)}
        />
        {!isReadonly && !isBeside && (
          <BusyButton type="primary" onClick={save}>
            {trStr('提交', 'Submit')}
          </BusyButton>
        )}
      </Section>
      <Section title={trStr('前手意见', 'Earlier opinions')}>
        <FormerOpinions work={work} />
      </Section>
    </>
  );
}
