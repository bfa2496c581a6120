/** What tests of adjustments begin with. */
import { findUser, signedIn } from '../access';
import type { Stored } from '../contract';
import type { TestBackend } from '../testing';
import { start } from '../workflow/engine';
import { ADJUSTMENTS } from './adjusting';

/** The adjustment of a loan, which 张伟 is filling in. */
export function adjustmentOf({ store }: TestBackend, formData: { loanId: string; adjDate: string }): string {
  const zhangwei = findUser(store, 'zhangwei');
  if (!zhangwei) throw new Error('zhangwei has left');
  const acting = { store, user: signedIn(store, zhangwei, ''), now: new Date() };
  start(acting, 'contractAdjustProcessZQCZ', { contractUniqueId: 'contract1' });
  const { id } = store.all(ADJUSTMENTS).at(-1) as Stored;
  return store.put(ADJUSTMENTS, { id, content: { formData } }).id;
}
