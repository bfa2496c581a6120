import { pick } from 'lodash-es';
import { type Ref, useEffect, useImperativeHandle, useMemo, useRef } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { usePhone } from '@/core/device';
import type { FormPageHandle, SaveOptions } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import { taskGuide } from '../guide';
import type { ContextId, Operation, WorkItem } from '../records';
import { callEngine } from '../service';
import { type GivenOpinion, recordOpinion } from './opinions';
import styles from './opinions.module.css';

export interface OpinionFormHandle {
  isUnsaved(): boolean;
  isFilled(): boolean;
  /** Frames what is missing or wrong, and leads to the first of it. */
  validate(): Promise<boolean>;
  /** Stores the form, then the opinion with the engine; nothing when the form refuses. */
  save(options?: SaveOptions): Promise<GivenOpinion | undefined>;
}

interface Props {
  ref: Ref<OpinionFormHandle>;
  work: WorkItem;
  /** The unit, or the operation, whose opinion it is. */
  contextId: ContextId;
  /** The operation that asks for it, in a dialog. */
  operation?: Operation;
  isReadonly?: boolean;
  /** The opinion stays in its form. */
  isUnrecorded?: boolean;
  /** Told how many fields are to be mended. */
  onWrongFields?: (count: number) => void;
}

/** What somebody says at a station: one document for each work item. */
export function OpinionForm({ ref, work, contextId, operation, isReadonly, isUnrecorded, onWrongFields }: Props) {
  const form = useRef<FormPageHandle>(null);
  const committee = useCommittee(work);
  // The step has a form of its own on phones, which begins with what the engine knows.
  const isPhone = usePhone() && !operation;
  const onPhone = useLookUp(isPhone ? contextId : undefined, async () => {
    const [{ data }, contextData] = await Promise.all([
      callEngine('queryOpinion', { taskGuideContextId: contextId }),
      taskGuide.getProcInstContext({ props: { taskGuideData: work } }),
    ]);
    return { begun: pick(data, 'agree', 'opinion'), contextData };
  });
  const refData = useMemo(
    () => ({
      opinonList: committee,
      noButton: true,
      openModal: Boolean(operation),
      applicationDefinitionId: operation?.applicationDefinitionId,
      // To approve is an opinion in itself.
      mayApprove: !operation && work.operationEntitys.some((one) => one.applicationDefinitionId === 'approve'),
      taskGuideData: work,
      taskGuideContextId: contextId,
      taskGuideFlag: isReadonly ? 'query' : '',
      contextData: onPhone.value?.contextData,
    }),
    [committee, operation, work, contextId, isReadonly, onPhone.value],
  );
  const own = useMemo(() => ({ workItem: work.id }), [work.id]);

  useImperativeHandle(ref, () => ({
    isUnsaved: () => Boolean(form.current?.isUnsaved),
    isFilled: () => Boolean(form.current?.state.currentFormData?.opinion),
    validate: async () => Boolean(await form.current?.validateForms()),
    async save(options) {
      if (!(await form.current?.saveHandler(options))) return undefined;
      const { agree, opinion } = form.current?.state.currentFormData ?? {};
      const given = { agree: textOf(agree), opinion: textOf(opinion) };
      if (!isUnrecorded) await recordOpinion(contextId, work, given);
      return given;
    },
  }));

  if (isPhone && !onPhone.value) return <Unanswered {...onPhone} rows={2} columns={1} />;
  return (
    <div className={styles.form}>
      <SysDocument
        ref={form as never}
        code={isPhone ? 'OpinonInfo' : 'opinionEdit'}
        serviceName="credit"
        condition={own}
        initFormData={onPhone.value?.begun}
        appendData={{ ...own, flowId: work.processInstId }}
        refData={refData}
        readonlyPage={isReadonly}
        hideButtons
        taskGuideData={work}
        taskGuideContextId={contextId}
        frame={({ page, form }) => (
          <>
            {form}
            <Told count={page.state.wrongFields ?? 0} tell={onWrongFields} />
          </>
        )}
      />
    </div>
  );
}

function Told({ count, tell }: { count: number; tell?: (count: number) => void }) {
  useEffect(() => tell?.(count), [count, tell]);
  return null;
}

const textOf = (value: unknown) => (value === undefined || value === null ? '' : String(value));

/** What the review committee has said, where an operation of this task goes by it. */
function useCommittee({ operationEntitys, contextId }: WorkItem) {
  const isAsked = operationEntitys.some(({ attributes }) => attributes.showConfim === 'true');
  const { value } = useLookUp(isAsked ? contextId : undefined, async () => {
    const param = { operStation: '评审会委员', workItemId: contextId };
    const at = { taskGuideContextId: contextId, context: {} };
    const { data } = await callEngine('queryOperStationOpinionList', { ...at, param });
    return data?.opinionEntityList ?? [];
  });
  return value;
}
