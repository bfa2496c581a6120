/** Entries are sent into a batch, a file is made of that, and people take the file to the finance system. */
import { demandItems } from '@/admin/params';
import { withWaiting } from '@/components/waiting';
import { now } from '@/core/clock';
import { strict } from '@/core/documents';
import { ask, message } from '@/core/notices';
import { fetchFile, saveAs, tellFailure } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { dispatch } from '@/core/store';
import { ownWords, trStr } from '@/core/utilsI18n';
import type { ListRow } from '@/lists/contract';
import { type HandoverReply, handoverPath } from './models/adaptFilePreview';
import { ENTRIES } from './records';

/** Whether an independent service works on vouchers. */
export async function isIndependent(): Promise<boolean> {
  // The first item alone decides, and only by the text "true"; an empty list means no.
  const [first] = await demandItems('isIndepenfentService');
  return first?.shortName === 'true';
}

/**
 * A function, so that the language is chosen when the message is shown and not when the module
 * loads.
 */
const AT_WORK = () => `${trStr('数据生成中，请不要重复点击生成', 'The data are being made: please press only once')}!`;

/** Says why nothing was done. */
function refused({ code, message: said }: HandoverReply): boolean {
  // Codes are compared as numbers, so "5001" and 5001 count alike. Codes other than these two
  // aren't refusals here, and the caller goes on to look at the message.
  if (Number(code) === 5001) message.error(AT_WORK());
  else if (Number(code) === 400) message.error(ownWords(said) || trStr('操作失败', 'This was refused'));
  else return false;
  return true;
}

/**
 * A failure is told here and turned into undefined, so a caller that gets no reply just stops and
 * needn't say anything more.
 */
const during = (
  words: readonly [string, string],
  begin: () => Promise<HandoverReply>,
): Promise<HandoverReply | undefined> =>
  withWaiting(words, begin).catch((failure: unknown) => void tellFailure(failure));

const SENDING = ['文件发送中，请稍后。。。', 'The entries are being sent, please wait…'] as const;
const RENEWING = ['文件重新生成中，请稍后。。。', 'The batch is being made anew, please wait…'] as const;
const UPLOADING = ['上传文档中，请稍后。。。', 'The file is being made, please wait…'] as const;

/** Puts all that isn't sent into a batch. False when nothing came of it. */
async function sendEntries(bigquery: boolean): Promise<boolean> {
  const reply = await during(SENDING, () =>
    dispatch({ type: 'adaptFilePreview/findVoucherInfos', transArray: '', bigquery }),
  );
  if (!reply || refused(reply)) return false;
  // The reply is known by its exact words. That there was nothing new to send is no failure, so
  // the answer is still true.
  if (reply.message === '凭证数据均已发送') {
    message.info(
      trStr('凭证表中数据均已发送，暂未找到未发送状态的数据!', 'All entries have been sent: there is nothing new!'),
    );
  }
  return true;
}

/** What was sent and has no file yet. */
const isWaiting = async (): Promise<boolean> => {
  // One row on one page is enough to learn whether there are any.
  const first = { ...ENTRIES, configCode: 'voucherPreview', pagination: { current: 1, pageSize: 1 } };
  return (await strict.getDocumentsBySqlCode(first)).content.length > 0;
};

/** A batch without a file can be made anew before more is sent. Answers whether there is something to look at. */
export async function handOver(bigquery: boolean): Promise<boolean> {
  try {
    // Awaited before it is returned, so that a rejection is still caught below.
    if (!(await isWaiting())) return await sendEntries(bigquery);
  } catch (failure) {
    tellFailure(failure);
    return false;
  }
  const title = `${trStr(
    '存在已经发送但是尚未生成上传文档的数据，您是否需要重新生成',
    'Some entries were sent and are in no file yet. Make the batch anew',
  )}？`;
  // Who declines gets true: nothing is sent or made anew, but the earlier batch is still there to
  // look at.
  if (!(await ask({ title, okText: trStr('确定', 'OK'), okButtonProps: { danger: true } }))) return true;
  const reply = await during(RENEWING, () => dispatch({ type: 'adaptFilePreview/removeUndoInfos', obj: '', bigquery }));
  // No reply means that the failure was told already, so only the code 5001 needs a message.
  if (!reply || Number(reply.code) === 5001) {
    if (reply) message.error(AT_WORK());
    return false;
  }
  // Stricter than refused(): whatever isn't 200 counts as a failure here.
  if (Number(reply.code) !== 200) {
    message.error(`${trStr('重新生成失败', 'The batch could not be made anew')}！`);
    return false;
  }
  message.success(`${trStr('重新生成成功', 'The batch was made anew')}!`);
  return true;
}

/**
 * The first row speaks for the whole list, so the rows must belong to one batch. An empty list
 * gives undefined, which the callers take as nothing to do.
 */
const versionIn = ([first]: readonly ListRow[]): string | undefined => first?.versionId as string | undefined;

/** The file of the batch on show. Answers whether there is a new one. */
export async function makeUploadFile(rows: readonly ListRow[], bigquery: boolean): Promise<boolean> {
  const versionId = versionIn(rows);
  if (!versionId) {
    message.info(
      trStr(
        '您已经生成了上传文档, 当前没有需要生成上传文档的未发送数据',
        'The file has been made already: nothing waits for one',
      ),
    );
    return false;
  }
  const reply = await during(UPLOADING, () =>
    dispatch({ type: 'adaptFilePreview/uploadTxtFiles', versionId, bigquery }),
  );
  if (!reply || refused(reply)) return false;
  // A failure can also come as words under a code that refused() lets pass, so the message is
  // checked before success is told.
  if (reply.message === '生成失败') {
    message.error(`${trStr('生成上传文档失败', 'The file could not be made')}！`);
    return false;
  }
  message.success(
    `${trStr('生成上传文档成功', 'The file was made')}！${trStr('点击上传文档下载页签即可查看', 'It is on the tab of the files')}`,
  );
  return true;
}

/**
 * Unlike makeUploadFile, this doesn't catch a rejected dispatch: it reaches the caller, and no
 * file is fetched.
 */
export async function exportSheet(rows: readonly ListRow[], bigquery: boolean): Promise<void> {
  const versionId = versionIn(rows);
  if (!versionId) {
    message.info(trStr('当前4411上传文件所需科目无对应的数据可导出', 'There are no entries for the 4411 file'));
    return;
  }
  await dispatch({ type: 'adaptFilePreview/createExcelSheet2', versionId, bigquery });
  // Fetched after the dispatch has ended. The version is encoded, as it is a part of the path and
  // a slash in it would split that.
  const content = await fetchFile(handoverPath(bigquery, `createExcelSheet2/${encodeURIComponent(versionId)}`));
  // Without content nothing is saved. The name carries the time to the minute, such as
  // 4411上传文档_202703051430.xlsx.
  if (content) saveAs(content, `4411上传文档_${now().format('YYYYMMDDHHmm')}.xlsx`);
}

/**
 * The name serves twice: it tells the service which file is wanted, and the download is saved
 * under it.
 */
export async function fetchUploadFile(name: string, bigquery: boolean): Promise<void> {
  await dispatch({ type: 'adaptFilePreview/downLoadTxtFile', name, bigquery });
  const content = await fetchFile(withQuery(handoverPath(bigquery, 'downLoadTxtFile'), { name }));
  if (content) saveAs(content, name);
}
