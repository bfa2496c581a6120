/** What pages outside the application, such as those of the office-document control, call by name on the main page. */
import { downloadFrom, sessionValue } from '@/core/request';

/** The server takes the session token from the address, since the browser opens it by itself. */
function openDownload(path: string, redisKey: string, fileName?: string): void {
  const query = new URLSearchParams({ token: sessionValue('currentToken'), redisKey, service: 'contract' });
  downloadFrom(`${window.location.origin}/api/contract/${path}?${query}`, fileName);
}

const pageDownload = (fileName: string, redisKey: string): void =>
  openDownload('poBackToSaveOne/download', redisKey, fileName);

declare global {
  interface Window {
    /** The task workspace, while it is open. */
    workspace?: { handleWorkSpace?: unknown };
  }
}

Object.assign(window, {
  /** Refreshes the task workspace. */
  handePageOffice(): void {
    const { workspace } = window;
    if (typeof workspace?.handleWorkSpace === 'function') workspace.handleWorkSpace();
  },
  /** The payment notices, as one archive. */
  download: (redisKey: string) => openDownload('download', redisKey),
  /** The receipts of a batch application. */
  downloadBatch: (redisKey: string) => openDownload('poBackToSaveBatch/download', redisKey),
  /** One receipt. */
  download1: pageDownload,
  pageDownload,
});
