import { Button } from 'antd';
import type { ReactNode } from 'react';
import { LoadingRows } from '@/components/LoadingRows';
import { LookUpFailure } from '@/components/lookUp';
import { PartBoundary } from '@/components/PartBoundary';
import { Section } from '@/components/Section';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import styles from './panels.module.css';
import { useFresh } from './useFresh';

export type Text = readonly [chinese: string, english?: string];

interface Props<T> {
  title: Text;
  /** The screen with all of it. */
  more?: string;
  ask: () => Promise<T>;
  /** Whether the answer leaves the panel without anything to show; it is a single line then. */
  isEmpty?: (value: T) => boolean;
  nothing?: Text;
  children: (value: T) => ReactNode;
}

/** A part of the home page. It asks for itself, and a failure is told in its own place. */
export function Panel<T>({
  title,
  more,
  ask,
  isEmpty,
  nothing = ['暂无数据', 'Nothing here yet'],
  children,
}: Props<T>) {
  const { value: answer, ...lookUp } = useFresh(async () => {
    const value = await ask();
    // An answer of another shape fails here, and is asked for again.
    return { value, isNothing: isEmpty?.(value) };
  });
  const name = trStr(...title);
  const line = lookUp.hasFailed ? <LookUpFailure {...lookUp} /> : answer?.isNothing ? trStr(...nothing) : undefined;
  return (
    <Section title={<InLine name={name}>{line}</InLine>} extra={more && <More path={more} of={name} />}>
      {line === undefined && (
        <PartBoundary tryAgain={lookUp.retry}>
          {answer ? <Answered value={answer.value}>{children}</Answered> : <LoadingRows rows={2} />}
        </PartBoundary>
      )}
    </Section>
  );
}

const Answered = <T,>({ value, children }: { value: T; children: (value: T) => ReactNode }) => children(value);

/** The heading of a panel, and beside it what stands in place of its rows. */
export const InLine = ({ name, children }: { name: ReactNode; children: ReactNode }) => (
  <>
    {name}
    {children !== undefined && <span className={styles.line}>{children}</span>}
  </>
);

export const More = ({ path, of }: { path: string; of: string }) => (
  <Button
    type="link"
    size="small"
    className={styles.more}
    aria-label={`${trStr('更多', 'More')}: ${of}`}
    onClick={() => navigate(path)}
  >
    {trStr('更多', 'More')}
  </Button>
);
