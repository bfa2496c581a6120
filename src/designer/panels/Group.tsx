import { RightOutlined } from '@ant-design/icons';
import { get, isEmpty } from 'lodash-es';
import { type ReactNode, useState } from 'react';
import { Fields } from '@/components/Fields';
import { Section } from '@/components/Section';
import type { Words } from '@/engine/settings';
import type { SettingsOf } from './controls/contract';
import styles from './panels.module.css';
import { SettingFields } from './SettingFields';
import { said } from './said';

interface Props {
  title: Words;
  /** Begins with its heading only. */
  isFolded?: boolean;
  /** Says beside a closed heading how many settings are made. */
  made?: number;
  children: ReactNode;
}

/** Settings under a heading that opens and closes them. */
export function Group({ title, isFolded = false, made, children }: Props): ReactNode {
  const [isOpen, open] = useState(!isFolded);
  return (
    <Section
      title={
        <button type="button" className={styles.fold} aria-expanded={isOpen} onClick={() => open(!isOpen)}>
          <RightOutlined rotate={isOpen ? 90 : 0} />
          {said(title)}
          {!isOpen && made ? <small>{made}</small> : null}
        </button>
      }
    >
      {isOpen && <Fields>{children}</Fields>}
    </Section>
  );
}

/** The settings of a table under a heading; nothing where there are none. */
export const SettingGroup = ({
  title,
  isFolded,
  ...table
}: Pick<Props, 'title' | 'isFolded'> & SettingsOf): ReactNode =>
  isEmpty(table.settings) ? null : (
    <Group
      title={title}
      isFolded={isFolded}
      made={Object.keys(table.settings).filter((key) => get(table.record, key) !== undefined).length}
    >
      <SettingFields {...table} />
    </Group>
  );
