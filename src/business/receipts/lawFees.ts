/** How legal fees are entered in the books: in two parts, with their total below. */
import type { FormValues } from '@/core/documents/types';
import { addAmounts, sameAmount } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import type { Refusal } from '@/workflow/unitPage';

interface PostingRow extends FormValues {
  feeUniqueId?: string;
  /** "1" and "2" are the parts, the total has none. */
  number?: string;
  rmbValue?: number | string;
}

/** Lines of a fee. */
const LINES = 3;

export function postingFault({ postInstructionList }: FormValues): Refusal {
  const rows = listIn<PostingRow>(postInstructionList);
  for (let at = 0; at < rows.length; at += LINES) {
    const [first, second, total] = rows.slice(at, at + LINES);
    const place = at + 1;
    if (isEmptyValue(first?.rmbValue)) {
      return [`第${place}条RMB value为空，请重新维护之后再保存！`, `Line ${place} has no RMB value: please fill it in`];
    }
    if (total && !sameAmount(addAmounts(first?.rmbValue, second?.rmbValue), total.rmbValue)) {
      return [
        `第${place}、${place + 1}条之和不等于费用金额！`,
        `Lines ${place} and ${place + 1} don’t add up to the fee!`,
      ];
    }
  }
  return undefined;
}
