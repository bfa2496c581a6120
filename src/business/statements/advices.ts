/** The files of payment advices. */
import { strictRequest } from '@/core/request';
import { dispatch } from '@/core/store';
import { signedInUser } from '@/core/user';
import { requestMap, type TemplateRequest } from '@/files/office/request';
import { downloadDocument } from '@/files/office/road';
import { paymentAdviceDownload } from '@/files/service';
import type { ListRow } from '@/lists/contract';
import { noticeDateOf } from './noticeDate';
import type { Advice } from './records';

/** Of the payments on an agreement, by their numbers. */
export interface Range {
  /**
   * Either end may be left out; requestFor then sends it as empty text.
   */
  activationNoStart?: unknown;
  activationNoEnd?: unknown;
}
/**
 * The contract's fields may be absent because requestFor has defaults for them; the other four
 * have to be there.
 */
type Named = Pick<Advice, 'rowKey' | 'custId' | 'role' | 'planCollectDate'> &
  Partial<Pick<Advice, 'contractCodeList' | 'contractState'>>;

/**
 * Puts an advice into the names of the request: rowKey becomes uniqueId, planCollectDate becomes
 * collectedDate and contractCodeList becomes contractCode. The date of the notice isn't taken from
 * the advice but worked out from the date of collection.
 */
function requestFor(advice: Named, { activationNoStart, activationNoEnd }: Range = {}) {
  const { rowKey, role, planCollectDate, custId, contractCodeList = [], contractState = '' } = advice;
  return {
    ...{ flowId: 'flowId', taskGuideContextId: 'taskGuideContextId', workItemId: signedInUser().currentUser?.id },
    ...{ right: true, complete: 'true', isHistoryFlow: false, emptyTemplate: 'true', isPDF: true },
    ...{ uniqueId: rowKey, role, custId, contractState, contractCode: contractCodeList },
    ...{ collectedDate: planCollectDate, noticeDate: noticeDateOf(planCollectDate) },
    activationNoStart: activationNoStart ?? '',
    activationNoEnd: activationNoEnd ?? '',
  };
}

/**
 * Asks for one advice under the singular template sign, whereas the downloads below go through
 * made, which puts in the plural one.
 */
export const previewAdvice = (advice: Named, range?: Range): Promise<boolean> =>
  downloadDocument({ ...requestFor(advice, range), templateSign: 'paymentAdviceJson', autoReValue: 'true' });

/** Makes the files of some rows and answers the key by which they are fetched. */
async function made(request: Omit<TemplateRequest, 'templateSign'>): Promise<string | undefined> {
  // Two steps: the first answers a key, the second makes the files under it and isn't tried
  // without a key. The key is handed on only if both succeed; otherwise the result is undefined,
  // and callers must then fetch nothing.
  const key = await dispatch({
    type: 'loan/apiPath',
    docPath: requestMap({ ...request, templateSign: 'paymentAdviceJsons' }),
  });
  return key && (await dispatch({ type: 'loan/apiPoiHandleWord', key })) ? key : undefined;
}

export async function downloadAdvice(advice: Advice, range?: Range): Promise<void> {
  // The single uniqueId is taken out, as here the payment is named by the list with the advice in
  // it.
  const { uniqueId: _, ...request } = requestFor(advice, range);
  const redisKey = await made({ ...request, AllPaymentsInfoList: [advice] });
  if (redisKey) await paymentAdviceDownload({ redisKey, fileName: '付款通知书.pdf' });
}

/** Several come in an archive. */
export async function downloadAdvices(advices: readonly { id: string }[], range: Range = {}): Promise<void> {
  // Missing bounds become empty text, as in requestFor, which isn't used here because the advices
  // are known by their ids.
  const { activationNoStart = '', activationNoEnd = '' } = range;
  const key = await made({ activationNoStart, activationNoEnd, isPDF: true, AllPaymentsInfoList: advices });
  if (!key) return;
  // Two or more advices are fetched by one action, a single one by the other, both with the same
  // key.
  await dispatch({ type: advices.length > 1 ? 'loan/apiFileDownload' : 'loan/apiFileDownloadOne', key });
}

/** Asks for the advice of each contract in turn, and brings their files. */
export async function downloadByContract(
  rows: readonly ListRow[],
  { activationNo = {}, ...range }: Range & { activationNo?: unknown },
): Promise<void> {
  const advices: { id: string }[] = [];
  // The requests run one after another, so the advices keep the order of the rows. If one fails,
  // the loop ends and no file is made, not even for the rows before it.
  for (const { role = '', collectedDate = '', custId = '', contractId = '', contractCode = '' } of rows) {
    const body = { role, collectedDate, custId, contractId, contractCode, activationNo };
    const noticeDate = noticeDateOf(String(collectedDate));
    advices.push(
      await strictRequest<{ id: string }>('/api/contract/paymentAdviceDownload', {
        method: 'POST',
        body: { ...body, noticeDate },
      }),
    );
  }
  // Without rows there are no advices, and making files for an empty list is skipped.
  if (advices.length) await downloadAdvices(advices, range);
}
