/** Questions to the server that a part of a screen is drawn from. */
import { Button } from 'antd';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { trStr } from '@/core/utilsI18n';
import { LoadingRows } from './LoadingRows';
import { Nothing } from './Nothing';
import { ReadFailure } from './ReadFailure';

export interface LookUp<T> {
  value: T | undefined;
  isLoading: boolean;
  hasFailed: boolean;
  /** Why there is no answer. */
  failure?: unknown;
  retry: () => void;
}

interface Answer<T> {
  question: string;
  value?: T;
  hasFailed: boolean;
  failure?: unknown;
}

/**
 * Asks when it is first drawn and whenever `key` changes; without a key there is nothing to ask. Only the answer to the
 * newest question counts, and the former answer is gone as soon as another question is asked.
 */
export function useLookUp<T>(key: string | undefined, ask: () => Promise<T>): LookUp<T> {
  const [tries, setTries] = useState(0);
  const [answer, setAnswer] = useState<Answer<T>>();
  const latestAsk = useRef(ask);
  latestAsk.current = ask;
  const question = key === undefined ? undefined : `${tries} ${key}`;

  useEffect(() => {
    if (question === undefined) return;
    let isNewest = true;
    const take = (taken: Omit<Answer<T>, 'question'>) => isNewest && setAnswer({ question, ...taken });
    latestAsk.current().then(
      (value) => take({ value, hasFailed: false }),
      (failure) => {
        console.error(failure);
        take({ hasFailed: true, failure });
      },
    );
    return () => {
      isNewest = false;
    };
  }, [question]);

  const current = answer && answer.question === question ? answer : undefined;
  return {
    value: current?.value,
    isLoading: question !== undefined && !current,
    hasFailed: current?.hasFailed ?? false,
    failure: current?.failure,
    retry: () => setTries((before) => before + 1),
  };
}

interface UnansweredProps
  extends Pick<LookUp<unknown>, 'hasFailed' | 'failure' | 'retry'>,
    Partial<Pick<LookUp<unknown>, 'isLoading'>> {
  /** How many grey bars stand there meanwhile. */
  rows?: number;
  columns?: number;
}

/** So long something else may still have to be known before it can be asked. */
const PATIENCE = 4000;

/** Stands in the place of what is drawn from an answer that isn't there: still coming, not to be had, or about nothing. */
export function Unanswered({ hasFailed, isLoading, failure, retry, rows, columns }: UnansweredProps): ReactNode {
  const isIdle = isLoading === false && !hasFailed;
  const [isVain, setVain] = useState(false);
  useEffect(() => {
    setVain(false);
    const timer = isIdle ? setTimeout(() => setVain(true), PATIENCE) : undefined;
    return () => clearTimeout(timer);
  }, [isIdle]);
  if (hasFailed) return <ReadFailure failure={failure} retry={retry} />;
  if (isVain) return <Nothing>{trStr('还没有此处所需的资料', 'What this is about isn’t there yet')}</Nothing>;
  return <LoadingRows rows={rows} columns={columns} />;
}

/** Says in one line that a look-up failed, and offers to try again; `ReadFailure` does where there is room. */
export function LookUpFailure({ hasFailed, retry }: Pick<LookUp<unknown>, 'hasFailed' | 'retry'>): ReactNode {
  if (!hasFailed) return null;
  return (
    <span style={{ color: 'var(--ant-color-error)' }} role="alert">
      {trStr('读取失败', 'Could not be read')}
      <Button type="link" size="small" onClick={retry}>
        {trStr('重试', 'Try again')}
      </Button>
    </span>
  );
}

interface LookedUpTextProps {
  /** What the text depends on. */
  of: string;
  ask: () => Promise<ReactNode>;
}

/** A text that has to be asked for. Until it is there its place isn't empty, since a dash would say that there is none. */
export function LookedUpText({ of, ask }: LookedUpTextProps): ReactNode {
  const { value, ...lookUp } = useLookUp(of, ask);
  if (lookUp.hasFailed) return <LookUpFailure {...lookUp} />;
  return lookUp.isLoading ? <i aria-hidden="true" /> : value;
}
