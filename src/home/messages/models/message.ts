/** Message administration. Every effect resolves with the service's reply, or with nothing after a failure. */
import { getState } from '@/core/store';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import * as service from '../service';
import type { MessageChoice } from '../types';

const state = {
  /** The lists of choices by their code, such as "message.messagestate". */
  paramMessage: {} as Record<string, MessageChoice[]>,
};

const message = serviceModel('message', state, ({ ask }) => ({
  getTreeRoot: ask(service.getTreeRoot),
  getChildrens: ask(service.getChildrens),
  getInfoList: ask(service.getInfoList),
  queryMessageId: ask(() => service.queryMessageId()),
  getParamByType: ask(service.getParamByType, {
    keep: ({ data }, { paramType }): Partial<typeof state> => ({
      paramMessage: { ...getState().message.paramMessage, [paramType]: data ?? [] },
    }),
    adds: true,
  }),
  saveContent: ask(service.saveContent),
  setMessState: ask(service.setMessState),
  deleteMessInfo: ask(service.deleteMessInfo),
  toTransfer: ask(service.toTransfer),
}));

declare module '@/core/store' {
  interface Models {
    message: ShapeOf<typeof message>;
  }
}
export default message;
