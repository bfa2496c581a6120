/**
 * Office documents that the server makes from templates: effects of the model `loan`. Screens call `downloadDocument` and
 * `openDocument` (road.ts), which run these steps in their order.
 */
import dayjs from 'dayjs';
import { SLOW, sessionValue, strictRequest, tellFailure } from '@/core/request';
import { bringMade } from '../service';
import { addressOf } from './addresses';
import { DOCUMENT_WINDOW, openWindowModeless, SMALL_WINDOW, UNSEEN } from './control';
import { pdfPreviewOnlyInMacos, type RequestMap } from './request';
import type { MadeDocument } from './types';

interface Keyed {
  /** The server's key of a request. */
  key: string;
}

/**
 * `callback` gets the same value that the effect's promise resolves with, so a screen can use
 * either.
 */
interface Called<T> {
  /** Also called after a failure, with nothing: callers wait for it. */
  callback?: (result: T | undefined) => void;
}

export interface OfficeState {
  /** What the last preview found. */
  pageOfficeData?: MadeDocument[];
}

/**
 * The helpers below each build one kind of effect from an address or a service. A key from `keyBy`
 * is what the previews, windows and most downloads start from, so it has to be fetched first.
 */
export function documentEffects(put: (change: OfficeState) => void) {
  // Trades a map of requests for the server's key. `prepare` may change that map in place, so it
  // has to run before the map is sent; `apiPathDirect` passes a function that does nothing, which
  // leaves `isPDF` as the screen set it, on a Mac too.
  const keyBy =
    (service: string, prepare: (requests: RequestMap) => void = pdfPreviewOnlyInMacos) =>
    async ({ docPath, callback }: { docPath: RequestMap } & Called<string>): Promise<string | undefined> => {
      prepare(docPath);
      const path = `/api/${service}/path/key`;
      // A failure is told to the user and leaves `key` undefined instead of rejecting, so callers
      // have to check for a missing key.
      const key = await strictRequest<string>(path, { ...SLOW, method: 'POST', body: docPath }).catch(tellFailure);
      callback?.(key);
      return key;
    };

  // Both services are asked through the same archive address; only the `service` parameter tells
  // them apart.
  const previewBy =
    (service: string) =>
    async ({ key, callback }: Keyed & Called<MadeDocument[]>): Promise<MadeDocument[] | undefined> => {
      const query = new URLSearchParams({ token: sessionValue('currentToken'), redisKey: key, service });
      const found = await strictRequest<MadeDocument[]>(`/api/archive/app?${query}`, SLOW).catch(tellFailure);
      // Also runs after a failure, with undefined in place of a result, and before the callback.
      put({ pageOfficeData: found });
      callback?.(found);
      return found;
    };

  // With the key `k1` and a `count` of 2, `apiPaymentAdvice` asks for
  // `redisKey=k1&count=2&service=contract` after the token. `service` is spread last, so nothing
  // in `more` can replace it. The promise settles once the window is asked for, not when the
  // server has finished its work.
  const windowOn =
    (path: string, service: string, features: string) =>
    async ({ key, ...more }: Keyed & { count?: number }): Promise<void> =>
      openWindowModeless(addressOf(path, { redisKey: key, ...more, service }), features);

  /** Lets the server make the documents of a key; false when it could not. */
  const render =
    (path: string) =>
    ({ key }: Keyed): Promise<boolean> =>
      strictRequest(path, { ...SLOW, method: 'POST', body: JSON.stringify(key) }).then(
        () => true,
        (failure) => Boolean(tellFailure(failure)),
      );

  // `name` is a function because the effects are built once but used later: a dated name has to be
  // worked out at the download.
  const bringAs =
    (path: string, name: () => string) =>
    ({ key }: Keyed) =>
      bringMade(path, { redisKey: key }, name());
  const dated = (name: string) => () => `${dayjs().format('YYYY-MM-DD')}${name}`;

  // These names are called from elsewhere as text: road.ts dispatches `loan/apiPath`,
  // `loan/apiPathContract`, `loan/apiPreview` and `loan/apiPreviewContract`, so renaming one of
  // them means changing it there as well.
  return {
    apiPath: keyBy('archive'),
    apiPathDirect: keyBy('archive', () => undefined),
    apiPathContract: keyBy('contract'),
    apiPreview: previewBy('archive'),
    apiPreviewContract: previewBy('contract'),

    /** Opens a stored office or PDF file. */
    apiOpenFile: async ({ id }: { id: string }): Promise<void> =>
      openWindowModeless(addressOf('/api/archive/openFile', { id }), DOCUMENT_WINDOW),
    apiArchiveExcel: windowOn('/api/archive/excel', 'archive', DOCUMENT_WINDOW),
    apiFileMaker: windowOn('/api/contract/defaultFileMaker', 'contract', SMALL_WINDOW),
    apiPaymentAdvice: windowOn('/api/contract/paymentAdviceDownload', 'contract', UNSEEN),
    poBackToSaveOne: windowOn('/api/contract/poBackToSaveOne/createDocument', 'contract', UNSEEN),
    poBackToSaveOneSendMail: windowOn('/api/contract/poBackToSaveOne/createDocumentSendMail', 'contract', UNSEEN),
    poBackToSaveBatch: windowOn('/api/contract/poBackToSaveBatch/createDocument', 'contract', UNSEEN),

    poiHandelWordReceipt: render('/api/contract/poiHandelWordReceipt'),
    poiHandelWordReceiptSingle: render('/api/contract/poiHandelWordReceiptSingle'),
    apiPoiHandleWord: render('/api/contract/poiHandleWord'),

    apiFileDownload: bringAs('/api/contract/download', dated('付款通知书.zip')),
    apiFileDownloadOne: bringAs('/api/contract/downloadOne', () => '付款通知书.pdf'),
    apiFileDownloadReceipt: bringAs('/api/contract/downloadReceipt', dated('收据.zip')),
    // Takes its name from the caller with each call, which `bringAs` can't do, as its name
    // function gets no arguments.
    downloadReceiptSingle: ({ key, fileName }: Keyed & { fileName: string }) =>
      bringMade('/api/contract/downloadReceiptSingle', { redisKey: key }, fileName),
    /** Here `key` holds the chosen invoices themselves. */
    apiFileDownloadBill: ({ key }: { key: unknown }) =>
      bringMade('/api/contract/downloadBill', {}, dated('发票.zip')(), { key }),
  };
}
