import { CheckOutlined, LockOutlined, RightOutlined } from '@ant-design/icons';
import type { ReactNode } from 'react';
import styles from './steps.module.css';

export interface Step {
  key: string;
  name: string;
  /** Done: a tick; to do: its number; locked: can't be opened yet. */
  state: 'done' | 'todo' | 'locked';
  /** How it stands, in a word. */
  remark?: ReactNode;
}

interface Props {
  steps: readonly Step[];
  /** The one that is shown. */
  open?: string;
  onOpen: (key: string) => void;
}

/** The steps of a task: side by side in the head of its page, on a phone below each other, each a line to press. */
export const Steps = ({ steps, open, onOpen }: Props) => (
  <ol className={styles.steps}>
    {steps.map(({ key, name, state, remark }, at) => (
      <li key={key}>
        <button
          type="button"
          className={styles[state]}
          aria-current={key === open ? 'step' : undefined}
          disabled={state === 'locked'}
          onClick={() => onOpen(key)}
        >
          <i>{state === 'done' ? <CheckOutlined /> : state === 'locked' ? <LockOutlined /> : at + 1}</i>
          <span>{name}</span>
          <small>{remark}</small>
          <RightOutlined className={styles.arrow} />
        </button>
      </li>
    ))}
  </ol>
);
