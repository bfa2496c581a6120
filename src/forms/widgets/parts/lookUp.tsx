/** Questions to the server that a control or a text is drawn from. */
import { Button } from 'antd';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { trStr } from '@/core/utilsI18n';

export interface LookUp<T> {
  value: T | undefined;
  isLoading: boolean;
  hasFailed: boolean;
  retry: () => void;
}

interface Answer<T> {
  question: string;
  value?: T;
  hasFailed: boolean;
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
      (error) => {
        console.error(error);
        take({ hasFailed: true });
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
    retry: () => setTries((before) => before + 1),
  };
}

/** Says beside a field that its look-up failed, and offers to try again. */
export function LookUpFailure({ hasFailed, retry }: Pick<LookUp<unknown>, 'hasFailed' | 'retry'>): ReactNode {
  if (!hasFailed) return null;
  return (
    <span className="form-look-up-failure" role="alert">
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

/** A text that has to be asked for; nothing until it is there. */
export function LookedUpText({ of, ask }: LookedUpTextProps): ReactNode {
  const { value, ...lookUp } = useLookUp(of, ask);
  return lookUp.hasFailed ? <LookUpFailure {...lookUp} /> : value;
}

/**
 * The members of a widget whose value stands for a text that has to be asked for. `known` answers when the text is at
 * hand already, so that a table of such values needs no look-ups.
 */
export function readsAs<T, P extends object>(
  textOf: (value: T, props: P) => Promise<string>,
  known: (value: T, props: P) => string | undefined = () => undefined,
) {
  return {
    plainText: async (value: T | undefined, props: P): Promise<string> =>
      isNothing(value) ? '' : (known(value, props) ?? (await textOf(value, props))),
    asText: (value: T | undefined, props: P): ReactNode =>
      isNothing(value)
        ? ''
        : (known(value, props) ?? <LookedUpText of={JSON.stringify(value)} ask={() => textOf(value, props)} />),
  };
}

const isNothing = (value: unknown): value is undefined =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && !value.length);
