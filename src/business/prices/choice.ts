/** What a drawdown can be priced by, besides the quotations of its limit. */
import type { CustomerId } from '@/business/customers';
import { type BusinessDocument, released, strict, whereForm } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { ListRow } from '@/lists/contract';
import { ASSIGNMENT, IN_FORCE, SPECIAL_PRICE } from './records';

/** What is drawn on. */
export interface DrawdownPriced {
  custId?: CustomerId;
  limitId?: string;
  businessType?: string;
}

const LIMIT = { collectionName: 'limit_credit_info', serviceName: 'credit' } as const;

/** The number of the quotation with which a limit was approved. */
export async function quotationOfLimit(limitId: string): Promise<string | undefined> {
  const limit = await strict.getReleasedDocumentById<BusinessDocument<{ pricingCode?: string }>>({
    ...LIMIT,
    id: limitId,
  });
  return limit?.content.formData.pricingCode;
}

/** As quotations are listed. */
const asQuotation = (
  { uniqueId }: BusinessDocument<object>,
  kind: readonly [chinese: string, english: string],
  formData: Readonly<Record<string, unknown>>,
): ListRow => ({ id: uniqueId, uniqueId, content: { formData: { quotationCode: trStr(...kind), ...formData } } });

/** The customer's label in force, and the special prices of the limit that were approved. */
export async function otherPrices({ custId, limitId, businessType = '' }: DrawdownPriced): Promise<ListRow[]> {
  const [assigned, special] = await Promise.all([
    custId
      ? strict.getDocumentsByCondition({
          payLoad: { ...ASSIGNMENT, searchFactors: whereForm({ custId, state: IN_FORCE }) },
        })
      : [],
    limitId
      ? strict.getDocumentsByCondition({
          payLoad: { ...released(SPECIAL_PRICE), searchFactors: whereForm({ limitId }) },
        })
      : [],
  ]);
  return [
    ...assigned
      .filter(({ content }) => content.formData.businessType?.includes(businessType))
      .map((one) => {
        const { labelName, annualinterestrate } = one.content.formData;
        const formData = { quotationName: labelName, annualInterestRate: annualinterestrate };
        return asQuotation(one, ['定价标签', 'Pricing label'], formData);
      }),
    ...special.map((one) => {
      const { pricingCode, annualInterestRate, selledReceivables, startDate } = one.content.formData;
      const formData = { quotationName: pricingCode, annualInterestRate, selledReceivables, startDate };
      return asQuotation(one, ['特殊价格', 'Special price'], formData);
    }),
  ];
}
