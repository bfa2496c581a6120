import type { ReactNode } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { trStr } from '@/core/utilsI18n';
import styles from '../files.module.css';
import type { TemplateRequest } from './request';
import { downloadDocument, openDocument } from './road';

interface Props {
  request: TemplateRequest;
  /** When it was written last, or that it isn't there yet. */
  note: ReactNode;
  onSaved?: () => void;
}

/** An office document in a page: how it stands, and the ways to it. */
export const DocumentBar = ({ request, note, onSaved }: Props) => (
  <>
    <p className={styles.note}>{note}</p>
    <div className={styles.bar}>
      <BusyButton onClick={() => openDocument(request, { onSaved })}>
        {trStr('打开文档', 'Open the document')}
      </BusyButton>
      <BusyButton onClick={() => downloadDocument(request)}>{trStr('下载', 'Download')}</BusyButton>
    </div>
  </>
);
