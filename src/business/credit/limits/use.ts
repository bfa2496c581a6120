import { addAmounts, compareAmounts, numFormat } from '@/core/money';
import { ask, message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { Amendment, Limit } from '../records';
import { limitsInForce } from './limits';

/** A limit may be cut below what is used of it, but not by mistake. */
export async function mayFallBelowUse({ limitCreditUniqueId, ...after }: Amendment): Promise<boolean> {
  const [limit] = await limitsInForce(limitCreditUniqueId ? [limitCreditUniqueId] : []);
  const { usedAmount, forfaitingUsedAmount } = limit?.content.formData ?? {};
  const cut = [
    [after.totalLimitAmountAfter, usedAmount],
    [after.forfaitingAmountAfter, forfaitingUsedAmount],
  ].find(([left, used]) => compareAmounts(left, used) < 0);
  if (!cut) return true;
  const [amount, taken] = cut.map((one) => numFormat(one, 2));
  return ask({
    title: trStr('修正后额度低于已用额', 'Less than what is used'),
    content: trStr(
      `已用 ${taken}，修正后只有 ${amount}，不能再用款。`,
      `${taken} are used, but only ${amount} would be granted: nothing more can be drawn.`,
    ),
    okText: trStr('仍然保存', 'Save it all the same'),
    cancelText: trStr('返回', 'Back'),
  });
}

/** The server takes no limit that is less than its parts, but says so only when the application is sent on. */
export function coversItsParts({ totalLimitAmount, forfaitingAmount, leasingAmount }: Limit): boolean {
  const isCovered = compareAmounts(addAmounts(forfaitingAmount, leasingAmount), totalLimitAmount) <= 0;
  if (!isCovered) message.warning(trStr('分项额度之和超过额度总额', 'The parts of the limit exceed its total'));
  return isCovered;
}
