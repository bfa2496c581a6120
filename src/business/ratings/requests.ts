/** What the account manager and the analyst have written of a customer when they asked for its limit. */
import { paramUtil } from '@/admin/params';
import type { CustomerId } from '@/business/customers';
import { type BusinessDocument, type FormValues, strict, whereForm } from '@/core/documents';

interface Asked {
  custId: CustomerId;
  /** The newest of any application without it. */
  applyId?: string;
}

/** Either is written about a limit of the customer. */
async function newest(collectionName: string, { custId, applyId }: Asked): Promise<FormValues> {
  const condition = { custId, ...(applyId && { applyId }) };
  const limits = await strict.getDocuments({ ...PLACE, collectionName: 'limit_credit_info', condition });
  if (!limits.length) return {};
  const [found] = await strict.getDocumentsByCondition<BusinessDocument>({
    payLoad: {
      ...PLACE,
      collectionName,
      searchFactors: whereForm({ limitId: limits.map(({ uniqueId }) => uniqueId) }, 'in'),
      sortFactors: [{ field: ['createdTime'], direction: 'descend' }],
    },
  });
  return found?.content.formData ?? {};
}

const PLACE = { serviceName: 'credit' };

/** The fields of the request that tell of owners and business, by its form. */
const TEXTS: Readonly<Record<string, (request: FormValues) => { owners?: unknown; business?: unknown }>> = {
  CreditRequestHC: ({ shareholderRecord }) => ({ owners: shareholderRecord }),
  CreditRequestIND: ({ actualController, refBusinessUnit, HCBusinessModel, businessModel }) => ({
    owners: actualController,
    business: refBusinessUnit === '1' ? HCBusinessModel : businessModel,
  }),
};

export async function toldByRequest(asked: Asked) {
  const request = await newest('limit_credit_request', asked);
  const form = String(request.schemaCode ?? '').replace(/_?Copy/, '');
  const { owners, business } = TEXTS[form]?.(request) ?? {};
  const trade = form === 'CreditRequestTransaction' && request.mainBusinessType;
  return {
    shareholderStructure: String(owners ?? ''),
    shortDescriptionOfMainBusiness: trade ? await businessNamed(trade) : String(business ?? ''),
    DXYear: request.quorlenAuthorizationSince ?? null,
  };
}

async function businessNamed(code: unknown): Promise<string> {
  const kinds = await paramUtil.get('creditMainBusiness');
  return kinds.find(({ name }) => name === code)?.shortName ?? '';
}

/** The customer's industry, as the newest report has it. */
export const industryInReport = async (custId: CustomerId): Promise<string | undefined> =>
  (await newest('limit_credit_report', { custId })).srCode as string | undefined;
