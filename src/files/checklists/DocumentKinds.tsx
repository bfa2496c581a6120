import { Collapse } from 'antd';
import { type ReactNode, useState } from 'react';
import { trStr } from '@/core/utilsI18n';
import { AttachmentList } from '../attachments/AttachmentList';
import styles from '../files.module.css';
import type { FileFields } from '../types';

export interface DocumentKind {
  key: string;
  name: string;
  isRequired: boolean;
  /** What the files of this kind hold. */
  condition: Partial<FileFields>;
  /** How many files it has, where that is known before they are shown. */
  fileCount?: number;
}

interface Props {
  kinds: readonly DocumentKind[];
  isReadonly: boolean;
  /** Told whenever the files of a kind were read. */
  onChange?: () => void;
}

/** The same under a heading. */
export const DocumentGroup = ({ title, ...kinds }: Props & { title: ReactNode }) => (
  <section>
    <h3 className={styles.category}>{title}</h3>
    <DocumentKinds {...kinds} />
  </section>
);

/** Kinds of documents below each other, each with its files. */
export function DocumentKinds({ kinds, isReadonly, onChange }: Props) {
  const [counts, setCounts] = useState<Readonly<Record<string, number>>>({});
  return (
    <Collapse
      ghost
      items={kinds.map(({ key, name, isRequired, condition, fileCount }) => ({
        key,
        label: name,
        extra: <State isRequired={isRequired} fileCount={counts[key] ?? fileCount} />,
        children: (
          <AttachmentList
            condition={condition}
            isReadonly={isReadonly}
            onChange={({ length }) => {
              setCounts((before) => ({ ...before, [key]: length }));
              onChange?.();
            }}
          />
        ),
      }))}
    />
  );
}

function State({ isRequired, fileCount }: Pick<DocumentKind, 'isRequired' | 'fileCount'>) {
  if (fileCount) return <span className={styles.needed}>{trStr(`${fileCount}个文件`, countOf(fileCount))}</span>;
  return isRequired && <span className={styles.needed}>{trStr('必填', 'Required')}</span>;
}

const countOf = (files: number) => (files === 1 ? '1 file' : `${files} files`);
