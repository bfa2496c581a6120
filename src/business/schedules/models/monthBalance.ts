/** What all loans stand at when a month ends, kept as it was then, and the documents that are made of it. */
import { strictRequest, tellFailure } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { addressOf } from '@/files/office/addresses';
import { openWindowModeless } from '@/files/office/control';
import { documentEffects } from '@/files/office/documentEffects';

export interface MonthBalance {
  loanId: string;
  balanceDate: string;
  remainingPrincipal: number;
  accruedInterest: number;
  overdueAmount: number;
}

interface State {
  taskList: readonly MonthBalance[];
  loanList?: unknown;
  flag: boolean | null;
}

const state: State = { taskList: [], flag: null };

const monthBalance = serviceModel('monthBalance', state, ({ put }) => ({
  /** Keeps the balances of a month's end. Calls back with nothing after a failure that the user was told of. */
  async accrualManage({
    balanceDate,
    callback,
  }: {
    balanceDate: string;
    callback?: (taskList?: readonly MonthBalance[]) => void;
  }): Promise<readonly MonthBalance[] | undefined> {
    const path = `/api/contract/monthBalance/balanceManage/${encodeURIComponent(balanceDate)}`;
    const taskList = await strictRequest<MonthBalance[]>(path, { method: 'POST' }).catch(
      (failure) => void tellFailure(failure),
    );
    if (taskList) put({ taskList });
    callback?.(taskList ?? undefined);
    return taskList ?? undefined;
  },
  apiPath: documentEffects(() => undefined).apiPath,
  async apiPreview({ key }: { key: string }): Promise<void> {
    openWindowModeless(addressOf('/api/archive/word', { redisKey: key }), 'width=1200px; height=800px;');
  },
}));

declare module '@/core/store' {
  interface Models {
    monthBalance: ShapeOf<typeof monthBalance>;
  }
}
export default monthBalance;
