/** What an application to waive or write off comes to, for the activations that are chosen in it. */
import type { FormValues, strict } from '@/core/documents';
import { roundTo } from '@/core/money';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { type Activation, APPLY_TYPE } from './records';

/**
 * Spread into the answers below so that both amounts are present: whichever one a type doesn't set
 * is 0.
 */
const NOTHING = { actualWriteOffAmt: 0, actualWaiveAmt: 0 };
type Amounts = typeof NOTHING;

interface Question {
  custId: string;
  type: string;
  chosen: readonly Activation[];
}

/** Nothing where no receivable is found for what is chosen. */
export async function actualAmounts(
  { custId, type, chosen }: Question,
  ask: typeof strict,
): Promise<Amounts | undefined> {
  // Choosing nothing comes to zero and needs no request. That differs from undefined, which says
  // that no receivable was found.
  if (!chosen.length) return NOTHING;
  const activationIds = chosen.map(({ activationUniqueId }) => activationUniqueId);
  const sumIn = <R>(collectionName: string, code: string) =>
    ask.getDocumentsBySqlCodeAndNotPage<R & FormValues>(
      storedQuery({ serviceName: 'archive', collectionName }, code, { custId, activationIds }),
    );
  // Both queries run at once and the first row of each is taken; writtenOff counts only for a
  // waiver after a write-off.
  const [[owed], [writtenOff]] = await Promise.all([
    sumIn<{ totalAmt?: number }>('account_receivable', 'WaiveAndWriteOffGetActualAmt'),
    sumIn<{ waiveAmt?: number }>('waive_write_off_info', 'writeOffAmount-query'),
  ]);
  if (!owed) return undefined;
  if (type === APPLY_TYPE.writeOff) return { ...NOTHING, actualWriteOffAmt: roundTo(owed.totalAmt) };
  if (type === APPLY_TYPE.waiver || type === APPLY_TYPE.settlement) {
    return { ...NOTHING, actualWaiveAmt: roundTo(owed.totalAmt) };
  }
  // With 500 owed and a waiveAmt of 120, a waiver after a write-off comes to 120, not 500. Without
  // a written-off row, or for an unknown type, both amounts are 0.
  const isAfter = type === APPLY_TYPE.afterWriteOff && writtenOff;
  return isAfter ? { ...NOTHING, actualWaiveAmt: roundTo(writtenOff.waiveAmt) } : NOTHING;
}
