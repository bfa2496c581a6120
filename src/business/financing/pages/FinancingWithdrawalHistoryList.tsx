import { Nothing } from '@/components/Nothing';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { WithdrawalHistory } from '../view/WithdrawalHistory';

/** What was drawn under the contract that the address names. */
export default function FinancingWithdrawalHistoryList({ location: { query } }: ScreenProps) {
  const { contractId } = query;
  // Without a contract the list would show the withdrawals of all.
  if (!contractId) return <Nothing>{trStr('请从融资合同中打开', 'Please open it from its contract')}</Nothing>;
  return <WithdrawalHistory key={contractId} contractId={contractId} />;
}
