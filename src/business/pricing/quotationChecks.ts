/** What pricing screens ask before they go on. These checks tell the user what is wrong. */
import type { FormValues } from '@/core/documents';
import { addAmounts, sumOf } from '@/core/money';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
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
  const tell = (isWrong: (one: FormValues) => boolean, chinese: string, english: string) => {
    const wrong = dataSource.flatMap((one, at) => (isWrong(one) ? [at + 1] : []));
    if (!wrong.length) return;
    const which = trStr(`第[${wrong.join('、')}]段：`, `Segment [${wrong.join(', ')}]: `);
    problems.push(which + trStr(chinese, english));
  };
  tell(isEmpty, '租期应该大于0', 'the term must be greater than 0');
  tell(isUneven, '租期应是租金收取频次的整倍数', 'the term must be a whole multiple of the rent frequency');
  const [sum, total] = [sumOf(dataSource, ({ leasePeriod }) => leasePeriod), addAmounts(quotation.leasePeriod)];
  if (dataSource.length && sum !== total) {
    const differs = `The terms of the segments [${sum}] don't add up to the whole term [${total}]`;
    problems.push(trStr(`各段租期之和[${sum}]不等于总期限[${total}]`, differs));
  } else if (quotation.algTemplate === '8' || quotation.rateSubsection === '1') {
    tell((segment) => !hasRateLevel(segment), '请先维护利率档次', 'please choose the rate level first');
  }
  if (problems.length) message.warning(problems.join(trStr('；', '; ')));
  return problems.length > 0;
}

function hasRateLevel({ rateType, referenceRate, rateLevel, lprrateLevel }: FormValues): boolean {
  if (referenceRate === '1') return !isEmptyValue(lprrateLevel);
  return rateType === '0' || !isEmptyValue(rateLevel);
}
