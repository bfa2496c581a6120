import { mayChangeCustomer } from '../rules/customers';
import type { ProcessStart } from './definition';
import { EngineFailure } from './failure';

/** Nobody begins a process on a customer of others. The client knows this sentence, to say it in English. */
export function demandOwnCustomer(
  { store, user }: Pick<ProcessStart, 'store' | 'user'>,
  { custId, custName }: Record<string, unknown>,
): void {
  if (!mayChangeCustomer(String(custId), user, store)) throw new EngineFailure(`${custName}由其他同事负责`);
}
