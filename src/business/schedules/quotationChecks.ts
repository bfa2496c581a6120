/** What pricing screens ask before they go on. These checks tell the user what is wrong. */
import type { FormValues } from '@/core/documents';
import { addAmounts, sumOf } from '@/core/money';
import { message } from '@/core/notices';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { FormPageHandle } from '@/engine/contract';
import { isMultipleOf } from '@/forms/plugins/dates';

/** Whether a special schema may go to its approval. A field that was emptied counts as filled in. */
export function specialSchemaApproveStartValidate({ state }: Pick<FormPageHandle, 'state'>): boolean {
  const { currentFormData } = state;
  if ('validity' in currentFormData || 'expirydate' in currentFormData) return true;
  message.warning(trStr('请输入有效期（月）或失效日期!', 'Please enter the validity in months, or the expiry date!'));
  return false;
}

interface Segments {
  dataSource: readonly FormValues[];
  quotation: FormValues;
}

/**
 * Whether something is wrong with the segments of a repayment algorithm: they are neither saved nor computed then. One notice
 * tells all of it.
 */
export function algorithmSegmentValidate({ dataSource, quotation }: Segments): boolean {
  const isEmpty = ({ leasePeriod }: FormValues) => !Number(leasePeriod);
  const isUneven = (one: FormValues) => !isEmpty(one) && !isMultipleOf(one.leasePeriod, one.rentalFrequency);
  const problems: string[] = [];
  const placesOf = (isWrong: (one: FormValues) => boolean) =>
    dataSource.flatMap((one, at) => (isWrong(one) ? [at + 1] : [])).join(nameSeparator());
  const [empty, uneven] = [placesOf(isEmpty), placesOf(isUneven)];
  if (empty)
    problems.push(trStr(`租期应该大于0（第[${empty}]段）`, `The term must be greater than 0 (segment [${empty}])`));
  if (uneven) {
    const isMultiple = 'The term of each segment must be a whole multiple of its rent frequency';
    problems.push(trStr(`每段租期应是租金收取频次的整倍数（第[${uneven}]段）`, `${isMultiple} (segment [${uneven}])`));
  }
  const [sum, total] = [sumOf(dataSource, ({ leasePeriod }) => leasePeriod), addAmounts(quotation.leasePeriod)];
  if (dataSource.length && sum !== total) {
    const differs = `The terms of the segments [${sum}] don't add up to the whole term [${total}]`;
    problems.push(trStr(`各段租期之和[${sum}]不等于总期限[${total}]`, differs));
  } else if (quotation.algTemplate === '8' || quotation.rateSubsection === '1') {
    const missing = placesOf((segment) => !hasRateLevel(segment));
    const isMissing = `Please choose the rate level of segment [${missing}] first!`;
    if (missing) problems.push(trStr(`请先维护第[${missing}]段的利率档次!`, isMissing));
  }
  if (problems.length) message.warning(problems.join(trStr('；', '; ')));
  return problems.length > 0;
}

function hasRateLevel({ rateType, referenceRate, rateLevel, lprrateLevel }: FormValues): boolean {
  if (referenceRate === '1') return !isEmptyValue(lprrateLevel);
  return rateType === '0' || !isEmptyValue(rateLevel);
}
