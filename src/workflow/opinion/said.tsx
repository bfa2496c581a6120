/** What others have said of a case: opinions before this one, reasons for returns, answers to questions. */
import { uniq } from 'lodash-es';
import type { ReactNode } from 'react';
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { ReadFailure } from '@/components/ReadFailure';
import { StateMark } from '@/components/StateMark';
import type { BusinessDocument } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { openForm } from '@/forms/openForm';
import { SubDocumentList } from '@/lists/SubDocumentList';
import type { FlowOpinion } from '../calls';
import { taskGuide } from '../guide';
import type { UnitPlace, WorkItem } from '../records';
import { callEngine, dataIn, getUserNamesByUserIds } from '../service';
import styles from './opinions.module.css';

/**
 * The common shape into which the three sources turn their different engine records, so that
 * `Remarks` can draw them with one list.
 */
interface Remark {
  who: string;
  /** The station, or to whom it was said. */
  about?: string;
  mark?: ReactNode;
  /** What it answers. */
  question?: string;
  text: string;
  /**
   * Drawn up to its 16th character: a text in the form `YYYY-MM-DD HH:mm:ss`, as `recordOpinion`
   * writes it, loses its seconds.
   */
  when: string;
}

interface Source {
  title: readonly [chinese: string, english: string];
  read(work: WorkItem): Promise<Remark[]>;
}

/** What was said at the stations before this one, the newest first. */
async function formerOpinions({ id, processInstId }: WorkItem): Promise<FlowOpinion[]> {
  const data = await dataIn(callEngine('queryOpinionListByProcIdAndActDefId', { procInstId: processInstId }));
  // Drops what belongs to this very work item, and entries with neither a text nor a verdict.
  // `filter` makes a new array, so `reverse` doesn't turn round the engine's own answer.
  return (data ?? []).filter(({ workItem, opinion, agree }) => workItem !== id && (opinion || agree)).reverse();
}

/**
 * Serves both as the code of the stored list and as that of the form which opens from a row.
 */
const LIST = 'OpinionList';

/** On phones a stored list shows them; the engine keeps their records, not the documents' service. */
export const OpinionList = (place: UnitPlace) => (
  <div className={styles.former}>
    <SubDocumentList
      code={LIST}
      serviceName="credit"
      onClickTableItem={(row) =>
        void openForm({
          code: LIST,
          service: 'credit',
          readonly: true,
          title: sources.former.title,
          props: { initData: () => row as BusinessDocument },
        })
      }
      initListData={async () =>
        (await formerOpinions(place.taskGuideData)).map((one) => ({
          id: one.id,
          uniqueId: one.id,
          content: { formData: { ...one.parameters, activityName: trStr(one.parameters.activityName), ...one } },
        }))
      }
      {...taskGuide.getTaskGuideProps({ props: place })}
      readonlyPage
    />
  </div>
);

export type SourceName = 'former' | 'returned' | 'asked';

/**
 * The order of the keys matters: `OpinionUnit` takes its sections and tabs from `Object.keys` of
 * this table.
 */
export const sources: Readonly<Record<SourceName, Source>> = {
  former: {
    title: ['前手意见', 'Earlier'],
    // Without a verdict `agree &&` yields an empty value and no mark is drawn. With one, just `no`
    // counts as bad; any other value is marked good.
    async read(work) {
      return (await formerOpinions(work)).map(({ agree, opinion, workDate, parameters }) => ({
        who: parameters.operUserName,
        about: trStr(parameters.activityName),
        mark: agree && <StateMark kind={agree === 'no' ? 'bad' : 'good'}>{trStr(parameters.agreeName)}</StateMark>,
        text: opinion,
        when: workDate,
      }));
    },
  },
  returned: {
    title: ['退档意见', 'Returns'],
    async read({ contextId }) {
      const returns = (await dataIn(callEngine('queryUntreadList', { taskGuideContextId: contextId }))) ?? [];
      // The one who returned the case and the one who got it back are looked up together, each id
      // once. With no returns the list is empty and the request for names is skipped.
      const ids = uniq(returns.flatMap((one) => [one.untreadOperatorId, one.targetOperatorId]));
      const names = ids.length ? await dataIn(getUserNamesByUserIds({ userIds: ids })) : [];
      // Names are matched to ids by position, so the answer must keep the order of `ids`. With ids
      // `['7', '9']` and names `['A', 'B']`, `nameOf('9')` finds index 1 and gives `B`. Where no
      // name came, the id itself is shown.
      const nameOf = (id: string) => names?.[ids.indexOf(id)] ?? id;
      return returns.map((one) => ({
        who: nameOf(one.untreadOperatorId),
        about: `→ ${nameOf(one.targetOperatorId)}`,
        text: one.advice,
        when: one.workDate,
      }));
    },
  },
  asked: {
    title: ['征询意见', 'Questions'],
    async read({ contextId, participantId: participant }) {
      const about = { taskGuideContextId: contextId, participant, operFlag: 'readOnly' } as const;
      const data = await dataIn(callEngine('seekOpinionList', { data: about }));
      // Questions are nested in groups; they are flattened into one list, in which a question
      // without an answer stays and gets a substitute text.
      const given = data?.result.opinionVos.flatMap(({ csList }) => csList) ?? [];
      return given.map(({ question, answer, answerDate, parameters }) => ({
        who: parameters.operUserName,
        question,
        text: answer || trStr('尚未回复', 'No answer yet'),
        when: answerDate,
      }));
    },
  },
};

interface Props {
  source: SourceName;
  work: WorkItem;
  /** Draws the remarks with what belongs to them; nothing at all without remarks. */
  around?: (remarks: ReactNode) => ReactNode;
}

/**
 * With `around`, loading and an empty result both draw nothing, so a titled section appears only
 * when there are remarks or a failure to show. Without it, as in a tab the user has opened, the
 * same states get placeholder rows or a message.
 */
export function Remarks({ source, work, around }: Props): ReactNode {
  // The key joins source and context, so that returns and questions of one task, or one source in
  // two tasks, count as separate look-ups.
  const { value, hasFailed, failure, retry } = useLookUp(`${source} ${work.contextId}`, () =>
    sources[source].read(work),
  );
  const isOptional = Boolean(around);
  const draw = around ?? ((remarks: ReactNode) => remarks);
  // Must come before the test for a missing value: a failed read without a value would otherwise
  // look like one still loading, and the retry would not be offered.
  if (hasFailed) return draw(<ReadFailure failure={failure} retry={retry} />);
  if (!value) return isOptional ? null : <LoadingRows rows={3} columns={1} />;
  if (!value.length)
    return isOptional ? null : <Nothing>{trStr('还没有其他意见', 'Nobody has said anything yet')}</Nothing>;
  return draw(
    <ol className={styles.remarks}>
      {value.map(({ who, about, mark, question, text, when }, at) => (
        <li key={at}>
          <div>
            <b>{who}</b>
            <span>{about}</span>
            {mark}
          </div>
          {question && <q>{question}</q>}
          <p>{text}</p>
          <time>{when.slice(0, 16)}</time>
        </li>
      ))}
    </ol>,
  );
}
