/** The document-management system keeps sealed documents. What it holds is marked in the file's record, and fetched from it. */
import { message } from '@/core/notices';
import { fetchFile, saveAs, strictRequest } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { download, pageDownload } from './service';
import type { FileRecord } from './types';

interface RegisteredDocument {
  /** The customer's number: the third to the eighth character of its id. */
  BPNo: string;
  contractNo: string;
  noteName: string;
  processNo: string;
  /** The record that the document belongs to, in both. */
  fileId: string;
  flowID: string;
  /** The kind of document, such as "SealContract". */
  mark: string;
  fileName: string;
  isDMS: '1';
  /** The text of the label on the paper. */
  qrcode: string;
}

interface Answer {
  code?: number | string;
  message?: string;
}

/** Registers a document. The work of the callers goes on in any case, so a failure is only told. */
export async function cmsCreate(document: RegisteredDocument): Promise<true> {
  const reply = await strictRequest<Answer>('/api/cms/create', { method: 'POST', body: document }).catch(
    (error: Error): Answer => ({ message: error.message }),
  );
  if (Number(reply?.code) !== 200) {
    const reason = reply?.message ? `: ${reply.message}` : '';
    message.error(
      `${document.fileName} ${trStr('未能登记到文档管理系统', 'was not registered with the document management')}${reason}`,
    );
  }
  return true;
}

/** Saves a file, wherever it is held. */
export async function bringFile({ id, content }: FileRecord): Promise<void> {
  const { name, typeName, isDMS, templateSign } = content.formData;
  // A document that was made from a template.
  if (templateSign) return pageDownload({ id, filename: name, typeName });
  if (isDMS !== '1') return download({ id, filename: name });
  const tell = () =>
    message.error(`${trStr('DMS文件下载错误', 'The document management did not hand over the file')}!`);
  const file = await fetchFile(`/api/cms/upload?${new URLSearchParams({ fileId: id })}`, { ownOrigin: true, tell });
  if (file) saveAs(file, name);
}
