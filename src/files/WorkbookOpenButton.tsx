/*
 * Renders an upload button for a single .xlsx workbook. Once the upload reports success, the
 * browser's own copy of the file is read and turned into sheets, and the parent gets them through
 * onChange with the file's name and size. A file that can't be read ends in a notice, and a failed
 * upload is told separately.
 */
import { KindUpload } from '@/components/KindUpload';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { tellFailedUpload } from './FileUpload';
import { type GridSheet, workbookToGridModel } from './gridModel';
import { uploadProps } from './service';
import { readWorkbook } from './workbook';

interface Props {
  onChange: (opened: { fileInfo: { fileName: string; fileSize: number }; model: GridSheet[] }) => void;
}

/** Uploads a workbook and opens it in a sheet editor. Stands in a dark tool bar. */
export function WorkbookOpenButton({ onChange }: Props) {
  const open = async (file: File) => {
    try {
      const model = workbookToGridModel(await readWorkbook(file));
      onChange({ fileInfo: { fileName: file.name, fileSize: file.size }, model });
    } catch (error) {
      console.error(error);
      message.error(trStr('文件不是有效的xlsx工作簿', 'The file is no xlsx workbook'));
    }
  };
  return (
    <KindUpload
      {...uploadProps()}
      accept=".xlsx"
      showUploadList={false}
      onChange={({ file }) => {
        // Called on each status change, so progress events match neither branch and do nothing.
        if (file.status === 'done' && file.originFileObj) void open(file.originFileObj);
        else if (file.status === 'error') tellFailedUpload(file);
      }}
    >
      <button type="button" style={{ border: 0, background: 'none', color: '#fff', cursor: 'pointer' }}>
        {trStr('打开', 'Open')}
      </button>
    </KindUpload>
  );
}
