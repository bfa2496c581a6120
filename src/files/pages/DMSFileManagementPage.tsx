/*
 * Runs a file search and lays the rows it finds out in a read-only form below. The search form
 * reports its changes, from which the chosen kind of business is kept; when an answer arrives,
 * that kind decides which list of the form receives the rows.
 */
import { useRef, useState } from 'react';
import type { FormValues } from '@/core/documents';
import { useHandedPage } from '@/engine/handed';
import { SysDocument } from '@/forms/SysDocument';
import type { ListRow, PageRecord } from '@/lists/contract';
import { FileQueryList } from './FileQueryList';

const QUERY = { configCode: 'DMSFileManagement', serviceName: 'archive', collectionName: 'webfs_file' };

/** The form's lists, by the kind of business that files are searched for. */
const LISTS: Readonly<Record<string, string>> = {
  0: 'introducerDataList',
  1: 'creditDataList',
  2: 'factoringAgreementList',
  3: 'contractFileList',
  4: 'collectionFileList',
  5: 'legalCollFileList',
};

interface Found {
  /** Each answer begins the form anew. */
  key: number;
  fileType: string;
  files: FormValues;
}

/** Finds files of one of six kinds of business; a form below holds those that were found. */
export default function DMSFileManagementPage() {
  // A ref is enough, since the kind is read only when an answer arrives and its change alone needs
  // no new rendering.
  const fileType = useRef('');
  const [found, show] = useState<Found>();
  const page = useHandedPage({ fileType: found?.fileType });
  const keep = (rows: ListRow[], page?: PageRecord) => {
    // Rows fetched for an export come through here too and must not replace the files on show.
    if (page?.isExport) return undefined;
    const list = LISTS[fileType.current];
    // The form fields are spread last, so an `id` or `createdTime` among them wins over the
    // record's own.
    const files = rows.map(({ id, createdTime, content }) => ({ id, createdTime, ...content?.formData }));
    // Kind "2" with three rows gives `{ factoringAgreementList: [three files] }`. An unlisted kind
    // or an answer without rows takes the form away.
    show(list && files.length ? { key: Date.now(), fileType: fileType.current, files: { [list]: files } } : undefined);
    return undefined;
  };
  return (
    <>
      <FileQueryList
        queryCode="DMSFileManagement"
        serviceName="archive"
        getDocumentsBySqlCodeParamObject={() => QUERY}
        onQueryFormChange={(before, changed) => {
          fileType.current = String({ ...before, ...changed }.fileType ?? '');
        }}
        afterQuery={keep}
      />
      {found && (
        <SysDocument
          key={found.key}
          code="DMSFileManagementList"
          serviceName="archive"
          initFormData={found.files}
          refData={{ fileType: found.fileType, _page: page }}
          readonlyPage
          hideButtons
        />
      )}
    </>
  );
}
