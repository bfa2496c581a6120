import { useState } from 'react';
import { useLookUp } from '@/components/lookUp';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { Participant } from '../calls';
import { requestOf } from '../models/taskguide';
import { callEngine, isDone, tellReason } from '../service';
import type { OperationPlace } from '../unitPage';
import { performThen } from './performing';
import { useSending } from './useSending';

interface Options {
  /** Sends the operation with what was chosen. */
  call: 'submit' | 'submitBranch';
  /** The station that is chosen at first; else the first one. */
  first?: string;
  /** False where the process can't say which stations there are. */
  isPossible?: boolean;
}

/** The stations that an operation can lead to, the one that is chosen, and the people who get the work there. */
export function useNextStations(place: OperationPlace, { call, first, isPossible = true }: Options) {
  const { operation } = place;
  const next = useLookUp(isPossible ? operation.contextId : undefined, async () => {
    const reply = await callEngine('selectNextParticipants', { taskGuideContextId: operation.contextId });
    if (!isDone(reply) || !reply.data) throw new Error(tellReason(reply));
    return reply.data;
  });
  const [branchId, setBranchId] = useState(first);
  const [people, choosePeople] = useState<Participant[]>([]);
  const { submitFlag: isFixed = false, branches = [] } = next.value ?? {};
  const branch = branches.find(({ id }) => id === branchId) ?? branches[0];

  const sending = useSending(async () => {
    if (!isFixed && branch?.participants.length && !people.length) {
      message.warning(trStr('请选择提交人员', 'Please choose who gets it'));
      return;
    }
    const more = isFixed ? {} : { branchId: branch?.id, userId: people.map(({ id }) => id).join(',') };
    await performThen(place, more, () => callEngine(call, requestOf(operation, more)));
  });
  return {
    next,
    branches,
    branch,
    people,
    choosePeople,
    /** After a return that said where the work goes next, there is nothing to choose. */
    fixed: isFixed
      ? trStr(
          '被退档时指定了点对点提交，请直接确定！',
          'Whoever sent it back has chosen where it goes next. Please just confirm!',
        )
      : undefined,
    chooseBranch(id: string) {
      setBranchId(id);
      choosePeople([]);
    },
    dialog: {
      size: 'form' as const,
      open: true,
      cancelText: trStr('关闭', 'Close'),
      onCancel: place.onCancel,
      okButtonProps: { disabled: !next.value },
      ...sending,
    },
  };
}
