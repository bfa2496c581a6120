import { Button } from 'antd';
import type { ReactNode } from 'react';
import { LoadingRows } from '@/components/LoadingRows';
import { LookUpFailure } from '@/components/lookUp';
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
  const { value, ...lookUp } = useFresh(ask);
  const name = trStr(...title);
  const line = lookUp.hasFailed ? (
    <LookUpFailure {...lookUp} />
  ) : value !== undefined && isEmpty?.(value) ? (
    trStr(...nothing)
  ) : undefined;
  return (
    <Section title={<InLine name={name}>{line}</InLine>} extra={more && <More path={more} of={name} />}>
      {line === undefined && (value === undefined ? <LoadingRows rows={2} /> : children(value))}
    </Section>
  );
}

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
