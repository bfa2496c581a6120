/*
 * Gives its caller a function that opens a file and a dialog element. The caller has to render
 * that element, or files meant for the dialog would never appear.
 */
import { type ReactNode, useState } from 'react';
import { Dialog } from '@/components/Dialog';
import { isPhone } from '@/core/device';
import { dispatch } from '@/core/store';
import type { FileRecord } from '../types';
import { FileViewer } from '../viewer/FileViewer';

/** Opens files: office documents in a window of their own, where there are such windows, the others in a dialog. */
export function useFilePreview(): [open: (file: FileRecord) => void, dialog: ReactNode] {
  // Both the file and the open state of the dialog: undefined means closed.
  const [shown, show] = useState<FileRecord>();
  const open = (file: FileRecord) => {
    // The pattern covers the whole type in either case: "XLSX" matches, "pptx" doesn't and goes to
    // the dialog.
    const isOffice = /^(xlsx?|docx?|pdf)$/i.test(file.content.formData.typeName ?? '');
    if (isOffice && !isPhone()) void dispatch({ type: 'loan/apiOpenFile', id: file.id });
    else show(file);
  };
  const dialog = (
    <Dialog
      size="full"
      open={Boolean(shown)}
      title={shown?.content.formData.name}
      footer={null}
      destroyOnHidden
      onCancel={() => show(undefined)}
    >
      {shown && <FileViewer fileId={shown.id} fileType={shown.content.formData.typeName ?? ''} />}
    </Dialog>
  );
  return [open, dialog];
}
