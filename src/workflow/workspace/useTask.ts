import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import type { BusinessUnit, ContextId, EngineReply, UnitPlace, WorkItem } from '../records';
import { callEngine, readPartyNames, tellReason } from '../service';
import { leaveGone } from './outcome';
import { unitsOf } from './task';

export interface Task {
  work?: WorkItem;
  units: readonly BusinessUnit[];
  /** Why it could not be read. */
  failure?: string;
  reload: UnitPlace['onFrush'];
}

/** The task of the workspace: read when it opens, and anew when a unit was completed or reopened. */
export function useTask(contextId: ContextId): Task {
  const [work, setWork] = useState<WorkItem>();
  const [failure, setFailure] = useState<string>();
  /** Of several reloads at the same time the last one counts, and all end with it. */
  const newest = useRef<Promise<EngineReply<WorkItem> | undefined>>(undefined);

  const read = useCallback(async (): Promise<EngineReply<WorkItem> | undefined> => {
    const reading = callEngine('initWorkSpace', { taskGuideContextId: contextId }).catch((error: unknown) => {
      if (reading === newest.current) setFailure(error instanceof Error ? error.message : String(error));
      return undefined;
    });
    newest.current = reading;
    const reply = await reading;
    if (reply?.data) await readPartyNames([reply.data]);
    if (reading !== newest.current) return newest.current;
    if (reply?.data) {
      setWork(reply.data);
      setFailure(undefined);
    } else if (reply && !leaveGone(reply)) setFailure(tellReason(reply));
    return reply;
  }, [contextId]);

  useEffect(() => {
    setWork(undefined);
    void read();
    return () => {
      newest.current = undefined;
    };
  }, [read]);

  const reload = useCallback<UnitPlace['onFrush']>(
    async (callback) => {
      const reply = await read();
      callback?.(reply);
      return reply;
    },
    [read],
  );
  const units = useMemo(() => (work ? unitsOf(work) : []), [work]);
  return { work, units, failure, reload };
}
