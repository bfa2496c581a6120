/*
 * Lists the files of one project from two collections in a single table. The look-up is keyed by
 * the project's id, and its result feeds the table, whose rows open the preview dialog or start a
 * download.
 */
import { useLookUp } from '@/components/lookUp';
import { Page } from '@/components/Page';
import { type SearchFactor, strict, whereForm } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { useFilePreview } from '../attachments/preview';
import { FileTable } from '../catalogue/FileTable';
import { bringFile } from '../documentManagement';
import styles from '../files.module.css';
import type { FileRecord } from '../types';

interface Props {
  projectUniqueId: string;
  projectName: string;
  onBack: () => void;
}

/** What was uploaded for a project, and what was made for it from templates. */
export function ProjectFileList({ projectUniqueId, projectName, onBack }: Props) {
  const [open, dialog] = useFilePreview();
  // The list is empty during reading and after a failure, so `hasFailed` has to reach the table as
  // a retry to tell a failure from a project without files.
  const { value = [], isLoading, hasFailed, retry } = useLookUp(projectUniqueId, () => filesOf(projectUniqueId));
  return (
    <Page name={projectName} actions={[{ text: trStr('返回', 'Back'), onClick: onBack }]}>
      <div className={styles.sheet}>
        <FileTable
          files={value}
          loading={isLoading}
          retry={hasFailed ? retry : undefined}
          onPreview={open}
          onDownload={bringFile}
        />
      </div>
      {dialog}
    </Page>
  );
}

/** Uploads are linked by the project's id, alone or followed by "-" and the kind of document. */
async function filesOf(projectUniqueId: string): Promise<FileRecord[]> {
  const read = (collectionName: string, searchFactors: SearchFactor[]) =>
    strict.getDocumentsByCondition<FileRecord>({
      payLoad: { serviceName: 'webfs', collectionName, searchFactors },
    });
  // For the id "p1" the pattern finds "p1" and "p1-lease" but not "p12". Made documents hold the
  // project's id in a field of their own. If either read fails, both results are dropped, so a
  // partial list is never shown as complete.
  const [uploaded, made] = await Promise.all([
    read('webfs_file', whereForm({ flowID: `^${projectUniqueId}(-|$)` }, 'regex')),
    read('pageoffice_file', whereForm({ projectUniqueId })),
  ]);
  return [...uploaded, ...made];
}
