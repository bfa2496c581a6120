/** What other areas do with contracts. */
import { later } from '@/components/later';

/** What seals a contract, in the row of a list. */
export const SigningActions = later(() =>
  import('./signing/SigningActions').then((file) => ({ default: file.SigningActions })),
);

export { planOf } from './drawdowns/changedPlanFile';
