/** The import of the bank's statements, and documents about receipts. */
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { addressOf } from '@/files/office/addresses';
import { openWindowModeless } from '@/files/office/control';
import { documentEffects } from '@/files/office/documentEffects';
import type { Answer } from '../verificationService';

interface State {
  /** What the last import answered. */
  taskList: unknown;
  flag: unknown;
  /**
   * Missing until `getLend` has run, unlike the two fields above, which have a starting value.
   */
  loanList?: readonly unknown[];
}

const verification = serviceModel(
  'verification',
  { taskList: [], flag: null } as State,
  ({ put }) => ({
    /** Hands over the whole answer: some codes mean more than yes or no. Rejects when there is none. */
    async importTransFlow({
      transArray,
      callback,
    }: {
      transArray: readonly object[];
      /**
       * Gets the same answer that the effect returns, for callers that don't wait for the promise.
       */
      callback?: (reply: Answer) => void;
    }): Promise<Answer> {
      const path = '/api/rent/verificationManage/importTransFlowqvbRunnable';
      const reply = await strictRequest<Answer>(path, { method: 'POST', body: transArray });
      // The answer is put before the callback is called and before the effect ends. When the
      // request rejects, neither happens and `taskList` keeps what it had.
      put({ taskList: reply });
      callback?.(reply);
      // `importFlows` reads the code and the message from this to tell a refusal from a warning.
      return reply;
    },
    apiPath: documentEffects(() => undefined).apiPath,
    async apiPreview({ key }: { key: string }): Promise<void> {
      // The document is opened by its key in a window of its own, and the effect doesn't wait for
      // it to load.
      openWindowModeless(addressOf('/api/archive/word', { redisKey: key }), 'width=1200px; height=800px;');
    },
  }),
  {
    // Takes over `taskList` only; anything else in the payload is dropped.
    setAll: (state: State, { taskList }: Pick<State, 'taskList'>): State => ({ ...state, taskList }),
    // The payload says `lendList`, but the state keeps it as `loanList`.
    getLend: (state: State, { lendList }: { lendList: readonly unknown[] }): State => ({
      ...state,
      loanList: lendList,
    }),
    // Here too the names differ: `rentFlag` is kept as `flag`.
    getFlag: (state: State, { rentFlag }: { rentFlag: unknown }): State => ({ ...state, flag: rentFlag }),
  },
);

declare module '@/core/store' {
  interface Models {
    verification: ShapeOf<typeof verification>;
  }
}
export default verification;
