/*
 * Draws the steps of a process as a timeline, each with an icon, a list of labelled facts and,
 * unless it is running, a button that opens it in the workspace. The icon goes by the state name
 * as the engine sends it; the text beside it comes from `stateText`, which tells a veto apart from
 * other endings.
 */
import {
  BellOutlined,
  CheckCircleOutlined,
  ClockCircleOutlined,
  CloseCircleOutlined,
  PauseCircleOutlined,
} from '@ant-design/icons';
import { Button, Timeline } from 'antd';
import dayjs from 'dayjs';
import type { ReactNode } from 'react';
import { usePhone } from '@/core/device';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import type { ProcessStep } from '../calls';
import { durationText } from './duration';
import styles from './processSteps.module.css';

interface Props {
  steps: readonly ProcessStep[];
  /** Tells the workspace from which list it was opened. */
  history: string;
}

/** How far a process has come: who had it, for how long, and who has it now. */
export const ProcessSteps = ({ steps, history }: Props) => (
  <Timeline
    className={styles.steps}
    items={steps.map((step) => ({
      key: step.contextId,
      icon: iconOf(step.parameters.stateName),
      content: <Step step={step} history={history} />,
    }))}
  />
);

function Step({ step, history }: { step: ProcessStep; history: string }) {
  const isPhone = usePhone();
  const { contextId, createTimeStr, endTime, masterUserNames, name, parameters, state } = step;
  // Read anew at each render. It stands in for the end of a step that has none, both as "Current
  // time" and in the duration; `durationText` reads dates with slashes as well as with hyphens.
  const now = dayjs().format('YYYY/MM/DD HH:mm:ss');
  const masters = masterUserNames ? ` (${trStr('被代理人', 'for')}：${masterUserNames})` : '';
  // The labels are also the React keys of the lines below, so no two of them may be the same in
  // either language.
  const lines: [label: string, value: ReactNode][] = [
    [trStr('岗位名称', 'Job Title'), <b key="name">{trStr(name)}</b>],
    [trStr('岗位状态', 'Job status'), stateText(step)],
    [trStr('经办人', 'Agent'), parameters.participantName + masters],
    [trStr('创建时间', 'Creation time'), createTimeStr],
    endTime ? [trStr('完成时间', 'Completion Time'), endTime] : [trStr('当前时间', 'Current time'), now],
    [trStr('处理用时', 'Processing time'), durationText(createTimeStr, endTime || now)],
  ];
  const open = () => {
    const path = isPhone ? '/App/embeddedWorkSpace/workspace' : '/taskguide/embeddedWorkSpace/workspace';
    // The flag "query" opens the step to be looked at, not worked on; the path alone differs
    // between phone and desk.
    navigate(path, { taskGuideContextId: contextId, flag: 'query', history });
  };
  return (
    <>
      <dl className={styles.lines}>
        {lines.map(([label, value]) => (
          <div key={label}>
            <dt>{label}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
      {/* Whatever isn't finished belongs to those who work on it. */}
      {!state.includes('running') && (
        <Button type="link" className={styles.look} onClick={open}>
          {trStr('查看', 'View')}
        </Button>
      )}
    </>
  );
}

/**
 * The whole name has to match, not a part of it. That is why the combined "任务被退回;已完成" has an entry
 * of its own beside "已完成".
 */
const ICONS: [names: string[], icon: ReactNode][] = [
  [['已完成', '已批准', '任务被退回;已完成'], <CheckCircleOutlined key="done" className={styles.done} />],
  [['未接收'], <ClockCircleOutlined key="waiting" className={styles.over} />],
  [['处理中'], <PauseCircleOutlined key="running" className={styles.running} />],
  [['任务已退回'], <BellOutlined key="returned" className={styles.returned} />],
  [['已终止'], <CloseCircleOutlined key="ended" className={styles.over} />],
];

/**
 * A state name that no entry lists gets the cross in the style `refused`, so a new state of the
 * engine has to be entered above to look different.
 */
const iconOf = (stateName: string): ReactNode =>
  ICONS.find(([names]) => names.includes(stateName))?.[1] ?? <CloseCircleOutlined className={styles.refused} />;

/** A veto ends a process as well; the process keeps the name of the operation that did it. */
export function stateText({ parameters: { stateName }, processInstanceEntity }: ProcessStep): string {
  // An attribute is a text or absent: "true" gives the general wording for a veto, another text is
  // itself put in the brackets.
  const veto = processInstanceEntity.attributes.isTerminateFJ;
  // In "已终止" the word stands at position 1, so the veto counts. A name without it (-1) or
  // beginning with it (0) is just translated, and so is any name where the attribute is absent.
  if (stateName.indexOf('终止') <= 0 || !veto) return trStr(stateName);
  return veto === 'true'
    ? trStr('已完成(否决)', 'Completed(Rejected)')
    : `${trStr('已完成', 'Completed')}(${trStr(veto)})`;
}
