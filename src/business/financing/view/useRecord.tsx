import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import type { FormValues } from '@/core/documents';
import { tellFailure } from '@/core/request';
import type { RecordPlace } from '@/core/routing/location';
import type { FormPageHandle, FormPageState, TaskGuideProps } from '@/engine/contract';
import type { SaveAction, SysDocumentProps } from '@/forms/document/types';
import type { TabsHandle } from '@/lists/RecordPage';
import { taskGuide } from '@/workflow/guide';
import { CONTRACT, type WITHDRAWAL } from '../records';
import { follow, mayRelease, PLAN, releaseWithSchedule, SCHEDULE } from './following';

export interface FinancingRecordProps {
  /** None begins a new one. */
  id?: string;
  place?: RecordPlace;
  readonlyPage?: boolean;
  /** In a step, which is complete once there is a schedule. */
  guide?: TaskGuideProps;
  /** Told of each save. */
  onStored?: (id: string) => unknown;
  ref?: Ref<FormPageHandle>;
}

/** What contracts and withdrawals have in common: what follows a save, and how they come into force. */
export function useFinancingRecord(of: typeof CONTRACT | typeof WITHDRAWAL, props: FinancingRecordProps) {
  const { readonlyPage, guide, onStored, ref } = props;
  const form = useRef<FormPageHandle>(null);
  useImperativeHandle(ref, () => form.current as FormPageHandle);
  const tabs = useRef<TabsHandle>(null);
  const [isInForce, setInForce] = useState(false);
  /** Some state of it is in force, even if a newer one is being worked on. */
  const [wasReleased, setReleased] = useState(false);
  const [isDecidedOn, setDecidedOn] = useState(false);
  const openSchedule = () => {
    tabs.current?.refresh([SCHEDULE]);
    tabs.current?.open(SCHEDULE);
  };
  const stored = async ({ id, currentFormData }: FormPageState, action: SaveAction) => {
    await onStored?.(id);
    if (action !== 'create' && action !== 'modify') return;
    const tab = await follow(of, id, currentFormData, guide);
    tabs.current?.refresh([PLAN, SCHEDULE]);
    if (tab) tabs.current?.open(tab);
  };
  /** Keeps what the server computes out of what counts as typed. */
  const show = async (page: FormPageHandle, name: string, ask: (exceptId: string) => Promise<number | undefined>) => {
    const { id, auditFormData } = page.state;
    // What is in force says what there was when it was agreed.
    if (readonlyPage || (!guide && auditFormData?.status === 'RELEASE')) return;
    await ask(id).then((amount) => page.updateFormData({ [name]: amount } as FormValues), tellFailure);
  };
  return {
    tabs,
    openSchedule,
    show,
    wasReleased,
    mayRelease: !guide && !readonlyPage && mayRelease(),
    isReadonly: Boolean(readonlyPage) || isInForce || isDecidedOn,
    release: () => form.current && releaseWithSchedule(form.current, of),
    /** For the page of the record. */
    page: {
      ref: form,
      tabsRef: tabs,
      id: props.id,
      place: props.place,
      service: of.serviceName,
      isInTask: Boolean(guide),
    },
    form: {
      onDataCreate: stored,
      updateReadonlyPage: (isReleased) => {
        setInForce(isReleased);
        setReleased(true);
      },
      ...guide,
    } satisfies Partial<SysDocumentProps>,
    /** What was released is changed in a new version only. */
    async noteLoaded({ state: { id, auditFormData } }: FormPageHandle) {
      if (guide || !id) return;
      const { status } = auditFormData ?? {};
      setInForce(status === 'RELEASE');
      setReleased(status !== 'NEW');
      if (readonlyPage || status === 'RELEASE') return;
      // Whoever holds the step of its process changes it there.
      const condition = { [of === CONTRACT ? 'contractUniqueId' : 'withdrawalId']: id };
      const running = await taskGuide.searchProcInstContext({ condition, contentCondition: { flowState: 'R' } });
      setDecidedOn(running.length > 0);
    },
  };
}
