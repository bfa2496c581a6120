// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { BridgeDownload, DownloadState, PhoneBridge } from '@/core/phoneBridge';

/** A phone that writes down what it is asked for. */
class Phone implements PhoneBridge {
  /**
   * Calls are kept in the order in which they came, so the expectations below check the order as
   * well as the texts.
   */
  log: string[] = [];
  /**
   * The callbacks do nothing until the tested code hands over its own. A later dialog or download
   * replaces them, so press, receive and complete reach the latest one.
   */
  #answer: (button: number) => void = () => undefined;
  #complete: (file: string, status: number) => void = () => undefined;
  #change: (state: DownloadState, size: number, total: number) => void = () => undefined;

  constructor(readonly osName: string) {}

  pushClientId = () => 'push-1';
  /**
   * Only remembers who wants the answer; nothing is chosen until a test calls press. The title is
   * left out of the log.
   */
  confirm: PhoneBridge['confirm'] = (text, _title, buttons, answered) => {
    this.log.push(`${text} ${buttons.join('/')}`);
    this.#answer = answered;
  };
  toast = (text: string) => void this.log.push(`toast ${text}`);
  showWaiting = (title: string) => {
    this.log.push(`waiting ${title}`);
    // A changed title is logged just like a newly shown indicator, so the log does not tell the
    // two apart.
    return { setTitle: (next: string) => void this.log.push(`waiting ${next}`) };
  };
  closeWaiting = () => void this.log.push('waiting closed');
  /**
   * A download without a filename is logged without a trailing blank. It never proceeds by itself:
   * tests drive it through receive and complete.
   */
  createDownload: PhoneBridge['createDownload'] = (url, { method, filename }, completed): BridgeDownload => {
    this.log.push([method, url, filename].filter(Boolean).join(' '));
    this.#complete = completed;
    return {
      setRequestHeader: (name, value) => void this.log.push(`${name} ${value}`),
      onStateChange: (changed) => {
        this.#change = changed;
      },
      start: () => undefined,
    };
  };
  openFile = (path: string) => void this.log.push(`open ${path}`);
  openUrl = (url: string) => void this.log.push(`open ${url}`);
  onBackKey = () => undefined;
  quit = () => void this.log.push('quit');

  press = (button: number) => this.#answer(button);
  /**
   * A total of 0 stands for an unknown size, for which no percentage can be worked out.
   */
  receive = (state: DownloadState, size = 0, total = 0) => this.#change(state, size, total);
  /**
   * After a success the indicator closes 1000 ms later, so the clock is moved on and the closing
   * is in the log when this returns.
   */
  complete = (status: number) => {
    this.#complete('/saved', status);
    vi.advanceTimersByTime(1000);
  };
  /** What happened since the last look. */
  look = () => this.log.splice(0);
}

type PageFunctions = Record<'createDownloadTask', (url: string, name: string, method?: string) => void>;
const page = globalThis as unknown as PageFunctions;

/** Loads the main page on a phone while the service knows these versions. */
async function launch(osName: string, answers: Record<string, unknown>): Promise<Phone> {
  const phone = new Phone(osName);
  // The phone has to be in place before the import, because the module starts as soon as it is
  // loaded.
  Object.assign(window, { phoneBridge: phone });
  vi.stubGlobal('fetch', async (url: string) => {
    // The first key contained in the address supplies the answer; an address that matches none
    // gets a 404.
    const answer = Object.entries(answers).find(([part]) => url.includes(part));
    return new Response(JSON.stringify(answer?.[1]), { status: answer ? 200 : 404 });
  });
  await import('./appUpdate');
  // Moving the clock by 0 ms lets the awaited requests finish, so an offer is already in the log
  // when the phone is returned.
  await vi.advanceTimersByTimeAsync(0);
  return phone;
}

beforeEach(() => {
  // Modules are forgotten so that the next import runs the start again. The emptied storage brings
  // the language back to zh-CN.
  vi.resetModules();
  vi.useFakeTimers();
  localStorage.clear();
  Object.assign(globalThis, {
    update_url: 'https://updates.example/version?pro=quorlen',
    android_url: 'https://updates.example/link?pro=quorlen',
    show_url: 'https://updates.example/index.html',
    packageHosts: ['packages.example'],
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

// Parts are compared as numbers: for 1.9 against 1.10 the first difference is 10 - 9 = 1, so the
// installed one is newer. When the shared parts are equal the count decides, as with 1.0.1 against
// 1.0. The x becomes NaN, which is never >= 0.
test.each([
  ['1.0', '1.0', true],
  ['1.0.1', '1.0', false],
  ['1.0.0', '1.0', false],
  ['1.0', '1.0.0', true],
  ['1.9', '1.10', true],
  ['2.0', '1.10', false],
  ['', '1.0', false],
  ['x', '1.0', false],
])('server %s, installed %s: up to date is %s', async (server, installed, isCurrent) => {
  const { versionCompare } = await import('./appUpdate');
  expect(versionCompare(server, installed)).toBe(isCurrent);
});

test('an update is offered and installed in the way of the system', async () => {
  // The flag '1' forces the update: there is one button, and as the last one it accepts.
  const apple = await launch('iOS', { 'clientType=1&version=0': { data: { version: '1.1', forceDownload: '1' } } });
  expect(apple.look()).toEqual(['您有新的版本，请升级后再使用！ 升级']);
  apple.press(0);
  expect(apple.look()).toEqual(['open https://updates.example/index.html', 'quit']);

  // Otherwise the import would return the module already loaded, and no second check would run.
  vi.resetModules();
  const versions = { 'clientType=0': { data: { version: '1.1' } } };
  const android = await launch('Android', {
    ...versions,
    link: { data: { proApp: { appLink: 'https://packages.example/app.apk' } } },
  });
  expect(android.look()).toEqual(['又出新版本啦，快点更新吧！ 下次再说/现在升级']);
  // With two buttons, index 0 puts the update off and leaves no trace; only the last index starts
  // it.
  android.press(0);
  expect(android.look()).toEqual([]);
  android.press(1);
  android.receive('started');
  // 427 of 1000 is 42.7 percent, which is rounded down to 42.
  android.receive('receiving', 427, 1000);
  android.receive('finished', 1000, 1000);
  android.complete(200);
  expect(android.look()).toEqual([
    'GET https://packages.example/app.apk',
    'waiting 开始下载...',
    'waiting 正在更新42%',
    'toast 下载完成了，正在打开',
    'open /saved',
    'waiting 下载完成,正在打开',
    'waiting closed',
  ]);
});

test.each(['http://packages.example/app.apk', 'https://elsewhere.example/app.apk', 'app.apk'])(
  'no package is installed from %s',
  async (appLink) => {
    const phone = await launch('Android', {
      'clientType=0': { data: { version: '1.1' } },
      link: { data: { proApp: { appLink } } },
    });
    // Takes the offer out of the log, so that what remains comes from the button alone.
    phone.look();
    phone.press(1);
    expect(phone.look()).toEqual(['toast 下载失败']);
  },
);

test('a download ends with one text and without a waiting indicator', async () => {
  const phone = await launch('Android', {});
  phone.look();
  // Only what follows the last slash is kept, so the file lands in _downloads as a.pdf.
  page.createDownloadTask('/file?token=t', '../../合同/a.pdf');
  phone.receive('started');
  phone.receive('receiving');
  // The repeated state brings the same title, which is not shown twice.
  phone.receive('receiving');
  phone.receive('finished');
  phone.complete(200);
  expect(phone.look()).toEqual([
    'GET /file?token=t _downloads/a.pdf',
    'lang zh-CN',
    'waiting 开始下载',
    'waiting 正在下载...',
    'open /saved',
    'toast 下载完成,正在打开',
    'waiting closed',
  ]);

  // The language is read at each download, so it changes without loading the module again.
  localStorage.setItem('language', 'en-US');
  page.createDownloadTask('/file', 'b.pdf', 'POST');
  phone.receive('started');
  phone.receive('finished');
  phone.complete(404);
  expect(phone.look()).toEqual([
    'POST /file _downloads/b.pdf',
    'lang en-US',
    'waiting start downloading',
    'toast download failed',
    'waiting closed',
  ]);
});

test('Enter ends the input in one line, stays a new line in several and takes over a typed date', async () => {
  await launch('Android', {});
  document.body.innerHTML = '<input><textarea></textarea><div class="ant-picker"><input></div>';
  const stays = [...document.querySelectorAll<HTMLElement>('input, textarea')].map((field) => {
    field.focus();
    // The listener sits on the document, so the event has to bubble up to it.
    field.dispatchEvent(new KeyboardEvent('keypress', { key: 'Enter', bubbles: true }));
    return document.activeElement === field;
  });
  // Only the plain input loses the focus; the text area is no input element, and the last field
  // lies inside a date picker.
  expect(stays).toEqual([false, true, true]);
});
