import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import type { FormValues } from '@/core/documents';
import { tellFailure } from '@/core/request';
import type { RecordPlace } from '@/core/routing/location';
import type { FormPageHandle, FormPageState, TaskGuideProps } from '@/engine/contract';
import type { SaveAction, SysDocumentProps } from '@/forms/document/types';
import type { TabsHandle } from '@/lists/RecordPage';
import type { CONTRACT, WITHDRAWAL } from '../records';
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
    isInForce,
    mayRelease: !guide && !readonlyPage && mayRelease(),
    isReadonly: Boolean(readonlyPage) || isInForce,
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
      updateReadonlyPage: setInForce,
      ...guide,
    } satisfies Partial<SysDocumentProps>,
    /** What was released is changed in a new version only. */
    noteLoaded: ({ state }: FormPageHandle) => {
      if (!guide && state.auditFormData?.status === 'RELEASE') setInForce(true);
    },
  };
}
