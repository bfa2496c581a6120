/**
 * What screens do with a receipt. Each effect calls its `callback` once, after a good answer and before it ends; without one
 * it rejects, for the screen to tell.
 */
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import type { Flow } from '../records';
import { type DisposalInfo, flowService, getManualSure, getSuerMatch, removeFlow } from '../verificationService';
import type { DetailRow } from '../verifying';

/**
 * The callback may return a promise, which `told` waits for.
 */
type Told<T> = { callback?: (result: T) => unknown };

interface OfFlow {
  flowid: string;
}

type Condition = Record<string, unknown>;

/**
 * Wraps a service call as an effect. It takes the callback out of the payload, makes the call,
 * awaits the callback with the result and then returns that result. A rejected call skips the
 * callback and reaches the caller.
 */
const told =
  <P, T>(call: (payload: P) => Promise<T>) =>
  async (given?: P & Told<T>): Promise<T> => {
    // The service gets the payload without the callback, since a function can't be sent as data.
    // An effect called with nothing works with an empty payload.
    const { callback, ...payload } = given ?? ({} as P & Told<T>);
    const result = await call(payload as P);
    // As it is awaited, an error in the callback rejects the effect too, although the service call
    // has already succeeded by then.
    await callback?.(result);
    return result;
  };

/**
 * Holds no state of its own: the starting state is empty, and results reach the screens through
 * the callback or the returned promise.
 */
const verificationManage = serviceModel('verificationManage', {}, () => ({
  queryRoleType: told((_: object) => flowService.roleType()),
  queryVerification: told(({ condition }: { condition: Condition }) => flowService.flows(condition)),
  deleteVerification: told(async ({ flowid, condition }: OfFlow & { condition: Condition }): Promise<Flow[]> => {
    // Must end before the flows are read, or the answer could still hold the deleted receipt. If
    // it fails, nothing is read.
    await removeFlow(flowid);
    return flowService.flows(condition);
  }),
  queryVerificationAmountConfirm: told(({ flowid, condition }: OfFlow & { condition: Condition }) =>
    flowService.terms(flowid, condition),
  ),
  /** Hears of the reason when these terms can't be verified now. */
  checkRentPayStatus: told(({ confirmList }: { confirmList: readonly DetailRow[] }) =>
    flowService.checkRentPayStatus(confirmList),
  ),
  manualVerification: told(({ confirmList, flowid }: OfFlow & { confirmList: readonly DetailRow[] }) =>
    getManualSure(flowid, '', confirmList),
  ),
  financeVerification: told(({ confirmList, flowid }: OfFlow & { confirmList: readonly DetailRow[] }) =>
    getSuerMatch('', flowid, confirmList),
  ),
  saveBalanceDisposalInfo: told(
    ({ condition, flowid }: OfFlow & { condition: object }): Promise<DisposalInfo> =>
      flowService.dispose(flowid, condition),
  ),
}));

declare module '@/core/store' {
  interface Models {
    verificationManage: ShapeOf<typeof verificationManage>;
  }
}
export default verificationManage;
