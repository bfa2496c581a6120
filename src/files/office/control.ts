/**
 * The office-document control opens, fills and saves documents in windows of its own, which leave the page usable. It is
 * a program of the user's machine; where it isn't installed, a window of the browser shows the server's page instead.
 */
import { isPhone } from '@/core/device';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';

/** What the control puts on the page when it is installed. */
interface OfficeControl {
  openWindowModeless(address: string, features: string, argument?: string): void;
}

declare global {
  interface Window {
    officeControl?: OfficeControl;
  }
}

export const DOCUMENT_WINDOW = 'width=1200px; height=800px;';
export const SMALL_WINDOW = 'width=600px; height=400px;';
/** For runs on the server that show nothing. */
export const UNSEEN = 'width=1px;height=1px;frame=no;';

/** Call it at the press of the button itself: browsers block a window that comes later. */
export function openWindowModeless(address: string, features: string, argument?: string): void {
  if (window.officeControl) window.officeControl.openWindowModeless(address, features, argument);
  else if (features === UNSEEN) runUnseen(address);
  else if (!window.open(address, '_blank', forBrowser(features))) tellBlocked();
}

interface WaitingWindow {
  show(address: string): void;
  close(): void;
}

/** A window whose address is known only after an answer of the server. It opens at once and says that it waits. */
export function openWaitingWindow(features: string): WaitingWindow {
  const { officeControl } = window;
  if (officeControl) {
    return { show: (address) => officeControl.openWindowModeless(address, features), close: () => undefined };
  }
  const opened = window.open('', '_blank', forBrowser(features));
  if (opened) {
    opened.document.title = trStr('正在打开文档', 'Opening the document');
    opened.document.body.textContent = trStr('正在打开文档…', 'Opening the document…');
  }
  return {
    show: (address) => (opened ? opened.location.replace(address) : tellBlocked()),
    close: () => opened?.close(),
  };
}

/** On a phone a window fills the screen. */
const forBrowser = (features: string) =>
  isPhone() ? '' : `popup,${features.replaceAll(/px|\s/g, '').replaceAll(';', ',')}`;

const tellBlocked = () =>
  message.warning(
    trStr(
      '浏览器拦截了文档窗口，请允许本站弹出窗口后重试',
      'The browser blocked the window: please allow it and try again',
    ),
  );

const LONGEST_RUN = 5 * 60_000;

/** The server's page does its work in a frame, and calls the functions of this page when the documents are ready. */
function runUnseen(address: string): void {
  const frame = document.createElement('iframe');
  frame.hidden = true;
  frame.src = address;
  frame.addEventListener('load', () => {
    const page = frame.contentDocument;
    // In place of its page the server gives the reason.
    if (page?.contentType === 'application/json') tellRefusal(page.body.textContent);
  });
  document.body.append(frame);
  setTimeout(() => frame.remove(), LONGEST_RUN);
}

function tellRefusal(answer: string | null): void {
  const { message: reason } = JSON.parse(answer || '{}') as { message?: string };
  message.error(reason ?? trStr('操作失败', 'The operation failed'));
}
