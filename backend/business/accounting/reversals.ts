/** Entries are taken back together with what they stand for, or not at all. */
import { reverse, reverseUnclaimed } from '@backend/business/receipts/flows';
import { unprocessable } from '@backend/server/calls';
import type { Store } from '@backend/server/contract';
import { settingOf } from '@backend/store/paramTable';
import { need } from '@backend/store/versions';
import { BOOKED } from '@/business/accounting/records';
import { type At, demandOpen, ENTRIES, takeBack } from './entries';

/** The types of vouchers that nobody reverses. */
const EXCLUDED = 'reverseType';

/**
 * Applies to entries of the kind `BOOKED.relieved`, whatever their type or date.
 */
const RELIEVED =
  '减免或核销已生效，其凭证不能反冲 / What was waived or written off stays so: its entry can’t be reversed';

/**
 * The setting is a list with commas: 'SA,AB' gives two types. Without it the list is empty,
 * because `filter(Boolean)` drops the '' that splitting an empty text leaves.
 */
const excludedTypes = (store: Store): readonly string[] =>
  (settingOf(store, EXCLUDED) ?? '').split(',').filter(Boolean);

/**
 * Each entry is checked right before it is taken back, so a refusal at the third one comes when
 * two are done already. That is why the whole loop runs in `store.together`.
 */
export function reverseEntries(store: Store, ids: readonly string[], date: string, at: At): void {
  demandOpen(store, date, at.now);
  const excluded = excludedTypes(store);
  store.together(() => {
    for (const id of ids) {
      const entry = need(store.find(ENTRIES, id));
      const { documentType, functionName, bookedFor = '', postingDate, documentNo } = entry.content.formData;
      if (excluded.includes(documentType)) {
        throw unprocessable(
          `${documentType}类型的凭证不能被反冲，请联系管理员申请权限 / Vouchers of the type ${documentType} can’t be reversed`,
        );
      }
      if (functionName === BOOKED.relieved) throw unprocessable(RELIEVED);
      // Days are compared as text, which works because YYYY-MM-DD sorts like the calendar. The
      // posting date itself is allowed.
      if (date < postingDate) {
        throw unprocessable(
          `凭证${documentNo}于${postingDate}入账，反冲日期不能早于该日 / Entry ${documentNo} was booked on ${postingDate}: it can’t be reversed before that`,
        );
      }
      takeBack(store, entry, date, at);
      // The money is again where it came from: with its receipt, or its deposit.
      if (functionName === BOOKED.collected || functionName === BOOKED.balance) reverse(store, bookedFor, date, at);
      // This kind has its own way back, which takes no date. For kinds named in neither condition,
      // the entry alone is taken back.
      if (functionName === BOOKED.unclaimed) reverseUnclaimed(store, bookedFor, at);
    }
  });
}
