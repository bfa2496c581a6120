import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import './models/monthBalance';

/** Keeps what all loans stood at when a month ended. False after a failure that the user was told of. */
export async function keepMonth(balanceDate: string): Promise<boolean> {
  const balances = await dispatch({ type: 'monthBalance/accrualManage', balanceDate });
  if (!balances) return false;
  message.success(trStr(`${balanceDate} 的余额已结转`, `The balances of ${balanceDate} are kept`));
  return true;
}
