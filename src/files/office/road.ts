/**
 * The one road to every office document that the server makes from a template: contracts, reports, notices, receipts.
 * A screen says which template and for what; it ends with the file, the opened document or a clear sentence.
 *
 *   await downloadDocument({ templateSign: 'pricingProposal', uniqueId: quotation.uniqueId, isPDF: true });
 *   await openDocument({ templateSign, uniqueId }, { service: 'contract', onSaved: reload });
 */
import { message } from '@/core/notices';
import { phoneBridge } from '@/core/phoneBridge';
import { navigate } from '@/core/routing/navigation';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { pageDownload } from '../service';
import { addressOf } from './addresses';
import { DOCUMENT_WINDOW, openWaitingWindow } from './control';
import { refreshAfterSaving } from './refresh';
import { requestMap, type TemplateRequest } from './request';
import type { MadeDocument } from './types';

interface Road {
  /** Which service makes the document. */
  service?: 'archive' | 'contract';
  /** Called when the document was changed and saved in its window. */
  onSaved?: () => void;
}

interface DownloadRoad extends Road {
  /** Without it, the document's own name; the extension is added where it is missing. */
  fileName?: string | ((made: MadeDocument) => string | undefined);
  tableName?: 'webfs_file' | 'pageoffice_file';
}

/** Makes the document, or finds the one that was made before, and downloads it; false when there is none. */
export async function downloadDocument(
  request: TemplateRequest,
  { service = 'archive', fileName, tableName, onSaved }: DownloadRoad = {},
): Promise<boolean> {
  refreshAfterSaving(onSaved);
  const first = await makeDocument(request, service);
  if (!first) return false;
  const { name, typeName } = first.content.formData;
  const chosen = typeof fileName === 'function' ? fileName(first) : fileName;
  await pageDownload({ id: first.id, filename: chosen || name, typeName, tableName });
  return true;
}

/** Makes the document, or finds it, for whoever needs its file later. Without one the user knows why. */
export async function makeDocument(
  request: TemplateRequest,
  service: Road['service'] = 'archive',
): Promise<MadeDocument | undefined> {
  const key = await keyFor(request, service);
  if (!key) return undefined;
  const documents = await dispatch({
    type: service === 'contract' ? 'loan/apiPreviewContract' : 'loan/apiPreview',
    key,
  });
  if (documents && !documents.length) {
    message.warning(trStr('请先在PC端维护保存.', 'Please maintain and save it on the PC first'));
  }
  return documents?.[0];
}

/**
 * Opens the document in a window of its own. Call it at the press of the button itself. The phone's app has one window,
 * so the page for documents takes its place there.
 */
export async function openDocument(
  request: TemplateRequest,
  { service = 'archive', onSaved }: Road = {},
): Promise<boolean> {
  refreshAfterSaving(onSaved);
  const opened = phoneBridge() ? undefined : openWaitingWindow(DOCUMENT_WINDOW);
  const key = await keyFor(request, service);
  if (!opened) {
    if (key) navigate(`/OfficeDocument?redisKey=${encodeURIComponent(key)}`);
    return Boolean(key);
  }
  if (key) opened.show(addressOf(`/api/${service}/word`, { redisKey: key, service }));
  else opened.close();
  return Boolean(key);
}

const keyFor = (request: TemplateRequest, service: 'archive' | 'contract') =>
  dispatch({ type: service === 'contract' ? 'loan/apiPathContract' : 'loan/apiPath', docPath: requestMap(request) });
