/**
 * What the phone's native runtime offers to the page. It stands in the page global `phoneBridge`, which is there from
 * the start or by the time of the document's event `phoneBridgeReady`; a desktop browser has none.
 */
export interface PhoneBridge {
  /** "Android" or "iOS". */
  readonly osName: string;
  /** The id under which this phone gets its push messages. */
  pushClientId(): string;
  /** Calls back with the place of the pressed button, or with -1 when the dialog went away without one. */
  confirm(text: string, title: string, buttons: readonly string[], answered: (button: number) => void): void;
  toast(text: string): void;
  /** There is one waiting indicator; showing it again changes its title. */
  showWaiting(title: string): { setTitle(title: string): void };
  closeWaiting(): void;
  createDownload(
    url: string,
    options: { method: 'GET' | 'POST'; filename?: string },
    /** Without a reply the status is 0. */
    completed: (file: string, status: number) => void,
  ): BridgeDownload;
  /** Opens a file with the system's handler for its kind. */
  openFile(path: string): void;
  /** Opens an address in the system's browser. */
  openUrl(url: string): void;
  onBackKey(pressed: () => void): void;
  quit(): void;
  /** Older runtimes have none. */
  readonly credentials?: CredentialStore;
}

/** The system's protected store for secrets, which neither the page's storage nor a backup of the phone holds. */
interface CredentialStore {
  read(name: string): Promise<string | undefined>;
  write(name: string, secret: string): Promise<void>;
  remove(name: string): Promise<void>;
}

export type DownloadState = 'started' | 'connected' | 'receiving' | 'finished';

export interface BridgeDownload {
  setRequestHeader(name: string, value: string): void;
  onStateChange(changed: (state: DownloadState, size: number, totalSize: number) => void): void;
  start(): void;
}

declare global {
  interface Window {
    phoneBridge?: PhoneBridge;
  }
}

export const phoneBridge = (): PhoneBridge | undefined => window.phoneBridge;

/** Calls back at once, or when the bridge has come. */
export function whenBridgeIsReady(ready: (bridge: PhoneBridge) => void): void {
  const bridge = phoneBridge();
  if (bridge) ready(bridge);
  else document.addEventListener('phoneBridgeReady', () => whenBridgeIsReady(ready), { once: true });
}
