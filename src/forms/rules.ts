/** The business rules that hand-written screens call themselves, beside those that schemas name. They tell the user. */
import { type DocumentContent, type FormValues, strictInPlace as strict, whereForm } from '@/core/documents';
import { addAmounts, sumOf } from '@/core/money';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { FormPageHandle } from '@/engine/contract';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { GeneratorCall } from '@/engine/rules/pluginContract';
import { services } from '@/engine/rules/plugins';
import { isMultipleOf } from './plugins/dates';
import { beforeCreate } from './plugins/numbers';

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

/** Whether something is wrong with the segments of a repayment algorithm: they are neither saved nor computed then. */
export function algorithmSegmentValidate({ dataSource, quotation }: Segments): boolean {
  const isEmpty = ({ leasePeriod }: FormValues) => !Number(leasePeriod);
  const isUneven = (one: FormValues) => !isEmpty(one) && !isMultipleOf(one.leasePeriod, one.rentalFrequency);
  const problems = dataSource.filter(isEmpty).map(() => trStr('租期应该大于0', 'The term must be greater than 0'));
  if (dataSource.some(isUneven)) {
    const isMultiple = 'The term of each segment must be a whole multiple of its rent frequency!';
    problems.push(trStr('每段租期应是租金收取频次的整倍数!', isMultiple));
  }
  const [sum, total] = [sumOf(dataSource, ({ leasePeriod }) => leasePeriod), addAmounts(quotation.leasePeriod)];
  if (dataSource.length && sum !== total) {
    const differs = `The terms of the segments [${sum}] don't add up to the whole term [${total}]`;
    problems.push(trStr(`各段租期之和[${sum}]不等于总期限[${total}]`, differs));
  } else if (quotation.algTemplate === '8' || quotation.rateSubsection === '1') {
    for (const [at, segment] of dataSource.entries()) {
      if (hasRateLevel(segment)) continue;
      const isMissing = `Please choose the rate level of segment [${at + 1}] first!`;
      problems.push(trStr(`请先维护第[${at + 1}]段的利率档次!`, isMissing));
    }
  }
  for (const problem of problems) message.warning(problem);
  return problems.length > 0;
}

function hasRateLevel({ rateType, referenceRate, rateLevel, lprrateLevel }: FormValues): boolean {
  if (referenceRate === '1') return !isEmptyValue(lprrateLevel);
  return rateType === '0' || !isEmptyValue(rateLevel);
}

/** Numbers a record that a screen makes itself, as forms do it by a rule of the same name. */
export async function generateWithTemplate(
  call: Pick<GeneratorCall, 'data' | 'params'> & { state: { currentFormData: FormValues } },
): Promise<DocumentContent> {
  const generate = beforeCreate.generateWithTemplate as (typeof beforeCreate)[string];
  return generate({ context: {}, ...call } as GeneratorCall, services);
}

type Known =
  { type: 'BP'; result: FormValues } | { type: 'Opportunity'; result: FormValues; opportunityId: string } | false;

/** Finds whom a name stands for: a customer, an opportunity, or nobody yet. */
export async function getCustomerInfo(custName: string): Promise<Known> {
  const released = { serviceName: 'customer', collectionName: 'customer_basic_info_res' };
  const [customer] = await strict.getDocumentsBySqlCodeAndNotPage<FormValues>(
    storedQuery(released, 'market_sync_visit', { custName }),
  );
  if (customer) return { result: customer, type: 'BP' };
  const searchFactors = whereForm({ BPName: custName });
  const place = { serviceName: 'customer', collectionName: 'Opportunity_Info' };
  const [opportunity] = await strict.getDocumentsByCondition({ payLoad: { ...place, searchFactors } });
  if (!opportunity) return false;
  return { result: opportunity.content.formData, type: 'Opportunity', opportunityId: opportunity.uniqueId };
}

/** Files a planned visit among the visits that took place. */
export async function syncToVisit({ formData }: { id?: string; formData: FormValues }): Promise<void> {
  const schema = { uniqueCode: 'marketPlan', content: { collectionName: 'site_visits_record' } };
  await strict.createDocument({ schema, serviceName: 'archive', content: { formData } });
}
