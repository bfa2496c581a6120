/**
 * Runs beside the application at every load of the main page: offers newer versions of the installed app, saves and
 * opens downloads on the phone, and lets Enter close the phone's keyboard. All it shows is native.
 */

import { closeUppermost } from '@/core/overlays';
import { type PhoneBridge, phoneBridge, whenBridgeIsReady } from '@/core/phoneBridge';
import { settings } from '@/core/settings';

let clientId = '';

export function start(): void {
  document.addEventListener('keypress', ({ key }) => {
    const { activeElement } = document;
    if (key === 'Enter' && activeElement instanceof HTMLInputElement && !takesEnter(activeElement)) {
      activeElement.blur();
    }
  });
  whenBridgeIsReady((bridge) => {
    bridge.onBackKey(() => void (closeUppermost() || window.history.back()));
    setTimeout(() => {
      clientId = bridge.pushClientId();
    }, 1000);
    void appUpdate();
  });
}

/** Where options are picked one after the other, or a typed date is taken over, Enter belongs to the field. */
const takesEnter = (input: HTMLInputElement) =>
  input.getAttribute('role') === 'combobox' || Boolean(input.closest('.ant-picker'));

const getClientId = (): string => clientId;
const getClientType = (): string | undefined => {
  const types: Record<string, string> = { Android: '01', iOS: '02' };
  return types[phoneBridge()?.osName ?? ''];
};

/** Asks once whether there is a newer version, and offers it. */
async function appUpdate(): Promise<void> {
  const isApple = phoneBridge()?.osName === 'iOS';
  const newest = await ask(`${settings.update_url}&clientType=${isApple ? 1 : 0}&version=0`);
  if (!newest) return;
  const version = textAt(newest, 'version');
  const flag = textAt(newest, 'forceDownload');
  if (versionCompare(version, isApple ? settings.version_ios : settings.version_android)) return;
  if (isApple) {
    showUpdate(settings.show_url, flag);
    return;
  }
  const app = (await ask(settings.android_url))?.proApp;
  if (isRecord(app)) showUpdate_android(textAt(app, 'appLink'), flag);
}

type Data = Record<string, unknown>;
const isRecord = (value: unknown): value is Data => typeof value === 'object' && value !== null;
const textAt = (data: Data, name: string): string => (data[name] === undefined ? '' : String(data[name]));

/** The data of the version service's answer; nothing when it has none, and the app goes on. */
async function ask(url: string): Promise<Data | undefined> {
  let text: string;
  try {
    const response = await fetch(url);
    if (!response.ok) throw new Error(`status ${response.status}`);
    text = await response.text();
  } catch (error) {
    console.error(`error：${JSON.stringify({ url, reason: String(error) })}`);
    return undefined;
  }
  try {
    const { data } = JSON.parse(text) as { data?: unknown };
    return isRecord(data) ? data : undefined;
  } catch {
    return undefined;
  }
}

/** Whether the installed version is the server's or a newer one. */
export function versionCompare(versionCode: string, version_local: string): boolean {
  if (!versionCode || !version_local) {
    console.warn('版本号不能为空');
    return false;
  }
  const [server, local] = [versionCode.split('.'), version_local.split('.')];
  const differences = local
    .slice(0, server.length)
    .map((part, at) => Number.parseInt(part, 10) - Number.parseInt(server[at] as string, 10));
  const first = differences.find((difference) => difference !== 0);
  return (first ?? local.length - server.length) >= 0;
}

const offerUpdate = (flag: string, update: (bridge: PhoneBridge) => void): void => {
  const bridge = phoneBridge();
  const isForced = flag === '1';
  const buttons = isForced ? ['升级'] : ['下次再说', '现在升级'];
  const text = isForced ? '您有新的版本，请升级后再使用！' : '又出新版本啦，快点更新吧！';
  bridge?.confirm(text, '升级提示', buttons, (button) => {
    if (button === buttons.length - 1) update(bridge);
  });
};

function showUpdate(url: string, flag: string): void {
  offerUpdate(flag, (bridge) => {
    bridge.openUrl(url);
    bridge.quit();
  });
}

function showUpdate_android(url: string, flag: string): void {
  offerUpdate(flag, () => createDownloadAndroidAPK(url));
}

function createDownloadAndroidAPK(url: string): void {
  const bridge = phoneBridge();
  if (!bridge) return;
  if (!isTrusted(url)) {
    console.error('the package lies on no host from which this app may be installed', url);
    bridge.toast('下载失败');
    return;
  }
  const waiting = new Waiting(bridge);
  const task = bridge.createDownload(url, { method: 'GET' }, (file, status) => {
    const isDone = status === 200;
    bridge.toast(isDone ? '下载完成了，正在打开' : '下载失败');
    if (isDone) bridge.openFile(file);
    if (isDone) waiting.show('下载完成,正在打开');
    waiting.end(isDone ? 1000 : 0);
  });
  task.onStateChange((state, size, total) => {
    if (state === 'receiving') waiting.show(total ? `正在更新${Math.floor((size / total) * 100)}%` : '正在更新');
    else if (state !== 'finished') waiting.show('开始下载...');
  });
  task.start();
}

/** A package replaces the app itself, so it comes encrypted and from the update server or a host of the settings. */
function isTrusted(link: string): boolean {
  const own = new URL(settings.android_url, window.location.href).hostname;
  try {
    const { protocol, hostname } = new URL(link);
    return protocol === 'https:' && [own, ...settings.packageHosts].includes(hostname);
  } catch {
    return false;
  }
}

/** Saves a file into the app's download folder and opens it; without a phone there is nothing to do. */
function createDownloadTask(url: string, file_name: string, meth?: unknown): void {
  const bridge = phoneBridge();
  if (!bridge) return;
  const lang = localStorage.getItem('language') || 'zh-CN';
  const text = (chinese: string, english: string) => (lang === 'zh-CN' ? chinese : english);
  // The name comes from documents and must not lead out of the folder.
  const filename = `_downloads/${file_name.split(/[/\\]/).at(-1)}`;

  const waiting = new Waiting(bridge);
  const task = bridge.createDownload(url, { method: meth ? 'POST' : 'GET', filename }, (file, status) => {
    if (status !== 200) {
      bridge.toast(text('下载失败', 'download failed'));
      waiting.end(0);
      return;
    }
    bridge.openFile(file);
    waiting.end(1000, () => bridge.toast(text('下载完成,正在打开', 'download completed,opening')));
  });
  task.setRequestHeader('lang', lang);
  task.onStateChange((state) => {
    if (state === 'started') waiting.show(text('开始下载', 'start downloading'));
    if (state === 'receiving') waiting.show(text('正在下载...', 'downloading'));
  });
  task.start();
}

/** One download's hold on the waiting indicator, which all of them share: the last one to end closes it. */
class Waiting {
  static #holders = new Set<Waiting>();
  #handle: ReturnType<PhoneBridge['showWaiting']> | undefined;
  #title = '';
  #isOver = false;

  constructor(private readonly bridge: PhoneBridge) {}

  show(title: string): void {
    if (this.#isOver || title === this.#title) return;
    this.#title = title;
    Waiting.#holders.add(this);
    if (this.#handle) this.#handle.setTitle(title);
    else this.#handle = this.bridge.showWaiting(title);
  }

  end(delay: number, ended?: () => void): void {
    this.#isOver = true;
    setTimeout(() => {
      ended?.();
      Waiting.#holders.delete(this);
      if (!Waiting.#holders.size) this.bridge.closeWaiting();
    }, delay);
  }
}

/** The file service and pages outside the application call these by name. */
Object.assign(globalThis, {
  createDownloadTask,
  getClientId,
  getClientType,
  appUpdate,
  versionCompare,
  showUpdate,
  showUpdate_android,
  createDownloadAndroidAPK,
});

if (globalThis.document) start();
