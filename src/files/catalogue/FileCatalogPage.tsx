import { Page } from '@/components/Page';
import { useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import styles from '../files.module.css';
import { CatalogDetailTabs } from './CatalogDetailTabs';
import { CatalogTree } from './CatalogTree';
import '../models/uploadfiles';

/** Where the file catalogues are looked after: the tree, and beside it the chosen catalogue. */
export default function FileCatalogPage() {
  const showId = useStore(({ uploadfiles }) => uploadfiles.showId);
  return (
    <Page name={trStr('文件目录', 'File catalogues')}>
      <div className={styles.split}>
        <CatalogTree />
        <CatalogDetailTabs key={showId.join()} showId={showId} />
      </div>
    </Page>
  );
}
