/*
 * Looks up the opinions given in a process and lists those of other work items, with a mark for
 * agreement where there is one.
 */
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { ReadFailure } from '@/components/ReadFailure';
import { StateMark } from '@/components/StateMark';
import { trStr } from '@/core/utilsI18n';
import type { FlowOpinion } from '../calls';
import type { WorkItem } from '../records';
import { callEngine } from '../service';
import styles from './opinions.module.css';

/** What was said of the case at the stations before, the newest first. */
export function FormerOpinions({ work }: { work: WorkItem }) {
  const { value, hasFailed, retry } = useLookUp(work.contextId, async () => {
    const { data } = await callEngine('queryOpinionListByProcIdAndActDefId', { procInstId: work.processInstId });
    // An entry needs a text or an agreement to stay. `filter` makes a new array, so `reverse`
    // leaves the reply as it was; missing data becomes an empty list.
    return (data ?? []).filter(({ workItem, opinion, agree }) => workItem !== work.id && (opinion || agree)).reverse();
  });
  // Asked before the value, since a failed look-up without one would otherwise show nothing at
  // all.
  if (hasFailed) return <ReadFailure retry={retry} />;
  if (!value) return null;
  if (!value.length) return <Nothing>{trStr('还没有其他意见', 'Nobody has said anything yet')}</Nothing>;
  return (
    <ol className={styles.opinions}>
      {value.map((one) => (
        <li key={one.id}>
          <Agreement opinion={one} />
          <b>{one.parameters.operUserName}</b> <span>{trStr(one.parameters.activityName)}</span>
          <p>{one.opinion}</p>
          <time>{one.workDate.slice(0, 16)}</time>
        </li>
      ))}
    </ol>
  );
}

/**
 * Only 'no' counts as bad; any other agreement that isn't empty is shown as good.
 */
const Agreement = ({ opinion: { agree, parameters } }: { opinion: FlowOpinion }) =>
  agree ? <StateMark kind={agree === 'no' ? 'bad' : 'good'}>{trStr(parameters.agreeName)}</StateMark> : null;
