import { trStr } from '@/core/utilsI18n';
import styles from '../files.module.css';

/** Stands in the place of files while there is nothing that they could belong to. */
export const NeedsOwner = () => (
  <span className={styles.note}>
    {trStr('请先暂存单据，再上传附件', 'Save the document for later first, then upload its files')}
  </span>
);
