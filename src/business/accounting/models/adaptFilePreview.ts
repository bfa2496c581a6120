/**
 * How entries get to the finance system. Each effect calls its `callback` once with the reply, before it ends; a failure of the
 * connection rejects, for the screen to tell. `bigquery` asks the independent service.
 */
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

export interface HandoverReply {
  /** "200" done, "400" refused, "5001" somebody is at it already. */
  code?: string | number;
  message?: string;
}

interface Asked {
  bigquery?: boolean;
  callback?: (reply: HandoverReply) => unknown;
}

export const handoverPath = (bigquery: boolean | undefined, call: string): string =>
  `/api/${bigquery ? 'bigquery/' : ''}contract/AdaptFilePreview/${call}`;

/** `body` is what the service gets of the action. */
const asked =
  <P extends object>(call: string, body: (action: P) => object) =>
  async ({ bigquery, callback, ...action }: P & Asked): Promise<HandoverReply> => {
    const path = handoverPath(bigquery, call);
    const reply =
      (await strictRequest<HandoverReply>(path, { method: 'POST', body: body(action as unknown as P) })) ?? {};
    await callback?.(reply);
    return reply;
  };

/** Files are made when they are fetched. */
const prepared = async ({ callback }: Asked & { versionId?: string; name?: string }): Promise<void> => {
  await callback?.({});
};

const adaptFilePreview = serviceModel('adaptFilePreview', {}, () => ({
  findVoucherInfos: asked('findVoucherInfos', ({ transArray = '' }: { transArray?: string }) => ({ transArray })),
  removeUndoInfos: asked('removeUndoInfos', ({ obj = '' }: { obj?: string }) => ({ obj })),
  uploadTxtFiles: asked('uploadTxtFiles', ({ versionId }: { versionId: string }) => ({ versionId })),
  createExcelSheet2: prepared,
  downLoadTxtFile: prepared,
}));

declare module '@/core/store' {
  interface Models {
    adaptFilePreview: ShapeOf<typeof adaptFilePreview>;
  }
}

export default adaptFilePreview;
