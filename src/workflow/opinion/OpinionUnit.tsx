import { useMemo, useRef } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import { taskGuide } from '../guide';
import type { UnitPlace } from '../records';
import { callEngine } from '../service';
import { useKeeper } from '../workspace/keepers';
import { FormerOpinions } from './FormerOpinions';
import { recordOpinion } from './opinions';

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
  const {
    taskGuideData: work,
    taskGuideContextId,
    readonlyPage = taskGuide.isTaskGuideReadOnlyPage({ props }),
  } = props;
  const form = useRef<FormPageHandle>(null);
  const committee = useCommittee(props);

  const save = async (): Promise<boolean> => {
    const { validateForms, saveHandler, isComplete = true, notSaveAgree } = props;
    if (validateForms && !(await validateForms())) return false;
    if (saveHandler && (await saveHandler()) !== true) return false;
    if (!(await form.current?.saveHandler())) return false;
    const { agree, opinion } = form.current?.state.currentFormData ?? {};
    if (!notSaveAgree) {
      await recordOpinion(taskGuideContextId, work, { agree: text(agree), opinion: text(opinion) });
    }
    const finish = isComplete ? taskGuide.completeBusinessUnit : taskGuide.startBusinessUnit;
    await finish({ props });
    return true;
  };
  const { isBeside } = useKeeper({ isUnsaved: () => Boolean(form.current?.isUnsaved), save });
  const refData = useMemo(() => ({ opinonList: committee, noButton: true }), [committee]);
  const own = { workItem: work.id };

  return (
    <>
      <Section title={trStr('岗位意见', 'Your opinion')}>
        <SysDocument
          ref={form as never}
          code="opinionEdit"
          serviceName="credit"
          condition={own}
          appendData={{ ...own, flowId: work.processInstId }}
          refData={refData}
          readonlyPage={readonlyPage}
          hideButtons
          {...taskGuide.getTaskGuideProps({ props })}
        />
        {!readonlyPage && !isBeside && (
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

const text = (value: unknown) => (value === undefined || value === null ? '' : String(value));

/** What the review committee has said, where an operation of this task goes by it. */
function useCommittee({ taskGuideData: { operationEntitys, contextId } }: UnitPlace) {
  const isAsked = operationEntitys.some(({ attributes }) => attributes.showConfim === 'true');
  const { value } = useLookUp(isAsked ? contextId : undefined, async () => {
    const param = { operStation: '评审会委员', workItemId: contextId };
    const { data } = await callEngine('queryOperStationOpinionList', { taskGuideContextId: contextId, param });
    return data?.opinionEntityList ?? [];
  });
  return value;
}
