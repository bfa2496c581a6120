import { Collapse } from 'antd';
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
}

interface Props {
  kinds: readonly DocumentKind[];
  isReadonly: boolean;
  /** Told whenever the files of a kind were read. */
  onChange?: () => void;
}

/** Kinds of documents below each other, each with its files. */
export const DocumentKinds = ({ kinds, isReadonly, onChange }: Props) => (
  <Collapse
    ghost
    items={kinds.map(({ key, name, isRequired, condition }) => ({
      key,
      label: name,
      extra: isRequired && <span className={styles.needed}>{trStr('必填', 'Required')}</span>,
      children: <AttachmentList condition={condition} isReadonly={isReadonly} onChange={onChange} />,
    }))}
  />
);
