/*
 * Shows the projects of one meeting and, on a wide screen, the workspace of the chosen project
 * beside them. The meeting, its projects and the name of its host are read together, and read
 * again when a task is done here or when the user comes back from another screen. The last value
 * that was read stays on view meanwhile, so the list and the open task aren't torn down by a new
 * read. On a narrow screen a tap opens the workspace on its own instead.
 */
import { type RefObject, useEffect, useRef, useState } from 'react';
import { LookUpFailure, Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { type StateKind, StateMark } from '@/components/StateMark';
import { useWide } from '@/core/device';
import { strict } from '@/core/documents';
import { numFormat } from '@/core/money';
import { message } from '@/core/notices';
import { useLocation } from '@/core/routing/location';
import { onNavigation } from '@/core/routing/navigation';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { findUser } from '@/forms/widgets/parts/people';
import { outcomeOf } from '@/mobile/result/outcome';
import { hostTasks } from '@/workflow/models/taskguide';
import { openWorkspace } from '@/workflow/opening';
import Workspace from '@/workflow/workspace/Workspace';
import { MEETING, type ReviewedProject } from '../records';
import type { Refused } from '../submission';
import styles from './meeting.module.css';
import { RefusedProjects } from './RefusedProjects';

/**
 * Reads the stored meeting, then its projects by a stored query, then the host, of whom the
 * meeting holds only the user id. Without a host no user is looked up, and a meeting that isn't
 * found gives empty fields.
 */
async function readMeeting(id: string) {
  const meeting = await strict.getDocumentById({ ...MEETING, id });
  const projects = await strict.getDocumentsBySqlCodeAndNotPage<ReviewedProject>({
    ...MEETING,
    configCode: 'meetingProjects',
    bodyObject: { kvMap: { meetingId: id } },
  });
  const formData = meeting?.content.formData ?? {};
  const host = formData.applicationNumber;
  return { ...formData, host: host && (await findUser(host)).name, projects };
}

interface Props {
  id: string;
  /** What was to be taken there and didn't go through. */
  refused: readonly Refused[];
}

/** The projects of a meeting with how far each has come; beside them the task of the chosen one, where there is room. */
export function MeetingProjects({ id, refused }: Props) {
  const isWide = useWide();
  const { value: newest, ...lookUp } = useLookUp(id, () => readMeeting(id));
  const [chosenId, choose] = useState<string>();
  const body = useRef<HTMLDivElement>(null);
  useNews(body, lookUp.retry);
  // What was typed into the task stays while the meeting is read anew.
  const known = useRef(newest);
  // A read that is under way or has failed gives no value, so the last known one is kept; the
  // failure is told above the list instead.
  known.current = newest ?? known.current;
  const value = known.current;
  // Reached only until the first answer has come.
  if (!value) return <Unanswered {...lookUp} />;

  const { projects } = value;
  // What the user clicked comes first, then the first project with an own task, then the first of
  // all. With A to be read and B and C due, B is shown; once B is done and the list is read anew,
  // C follows by itself. After a click on A, A stays as long as the meeting has it.
  const chosen = projects.find(({ procId }) => procId === chosenId) ?? projects.find(isDue) ?? projects[0];
  const list = (
    <Page
      name={trStr(`评审会 ${value.meetingNo}`, `Review ${value.meetingNo}`)}
      facts={[
        [trStr('会议时间', 'Time'), value.meetingTime],
        [trStr('主持人', 'Host'), value.host],
      ]}
    >
      <RefusedProjects refused={refused} />
      <LookUpFailure {...lookUp} />
      {!projects.length && <Nothing>{trStr('会议没有项目', 'The meeting has no projects')}</Nothing>}
      <ul className={styles.list}>
        {projects.map((project) => (
          <li key={project.procId}>
            <ProjectRow
              project={project}
              isChosen={isWide && project === chosen}
              onClick={() => {
                // Where there is room the click only changes the choice; otherwise the workspace
                // opens, with the flag "query" if the task isn't the user's own.
                if (isWide) choose(project.procId);
                else openWorkspace(project.contextId, { flag: project.isOwnTask ? undefined : 'query' });
              }}
            />
          </li>
        ))}
      </ul>
    </Page>
  );
  // Here the element for body isn't drawn, so useNews finds none and leaves finished tasks to
  // others.
  if (!isWide || !chosen) return list;
  return (
    <div ref={body} className={styles.meeting}>
      <div className={styles.projects}>{list}</div>
      <div className={styles.task}>
        <Task key={chosen.contextId} project={chosen} />
      </div>
    </div>
  );
}

const isDue = ({ isOwnTask }: ReviewedProject) => isOwnTask;

/** The workspace as its own screen draws it. */
function Task({ project: { contextId: taskGuideContextId, isOwnTask } }: { project: ReviewedProject }) {
  const location = useLocation();
  // The workspace takes its task from the query of its location, so the real location is passed on
  // with the query replaced. The key at the call is the contextId: the next step of a project gets
  // a new workspace, not the state of the last one.
  const query = { taskGuideContextId, ...(!isOwnTask && { flag: 'query' }) };
  return <Workspace route={{}} match={{ params: {} }} location={{ ...location, query }} />;
}

const STATES: Record<ReviewedProject['stage'], readonly [StateKind, chinese: string, english: string]> = {
  waiting: ['waiting', '等待上会', 'Waits for the meeting'],
  opinions: ['waiting', '待委员意见', 'Opinions due'],
  summary: ['running', '待汇总', 'To be summed up'],
  returned: ['waiting', '已退回', 'Sent back'],
  approved: ['good', '已批准', 'Approved'],
  refused: ['bad', '未通过', 'Refused'],
};

interface RowProps {
  project: ReviewedProject;
  isChosen: boolean;
  onClick: () => void;
}

function ProjectRow({ project, isChosen, onClick }: RowProps) {
  const { projectName, custName, amount, stage, missing } = project;
  const [kind, chinese, english] = STATES[stage];
  // Names of missing members replace the text of the stage but not its kind: "opinions" with two
  // names missing is still drawn as "waiting", and lists the two.
  const names = missing.join(nameSeparator());
  return (
    <button type="button" className={styles.project} aria-current={isChosen} onClick={onClick}>
      <b>{projectName || custName}</b>
      <span className={styles.line}>
        <StateMark kind={kind}>
          {names ? trStr(`缺${names}意见`, `Missing: ${names}`) : trStr(chinese, english)}
        </StateMark>
        <span>{amount === undefined ? '' : numFormat(amount, 2)}</span>
      </span>
    </button>
  );
}

/** The projects move on by the tasks that are done here, and while somebody works elsewhere. */
function useNews(body: RefObject<HTMLElement | null>, renew: () => void): void {
  const own = useLocation().pathname;
  const latest = useRef(renew);
  // Renewed at each render, so that the listeners below call the current function without being
  // registered again.
  latest.current = renew;
  useEffect(() => {
    // Only a return counts: going from here to another path sets it, and coming back reads once. A
    // change of the query alone keeps the pathname and reads nothing.
    let isAway = false;
    const stopListening = onNavigation(({ pathname }) => {
      if (isAway && pathname === own) latest.current();
      isAway = pathname !== own;
    });
    // Takes the reply of a finished task only if it carries data and the task is visible here; it
    // then shows the outcome as a notice, reads the meeting anew and answers true. Otherwise it
    // answers false and does nothing.
    const stopHosting = hostTasks((reply) => {
      // The tab may be behind another one, where the task was done: hidden tabs keep their place in the layout.
      if (!reply.data || !body.current?.checkVisibility({ visibilityProperty: true })) return false;
      const { title, lines } = outcomeOf({ ...reply, data: { ...reply.data } });
      message.success([title, ...lines].join(nameSeparator()));
      latest.current();
      return true;
    });
    return () => {
      stopListening();
      stopHosting();
    };
  }, [own, body]);
}
