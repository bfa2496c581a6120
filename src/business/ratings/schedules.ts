/** What a customer told in the schedule of its papers. */
import type { CustomerId } from '@/business/customers';
import { type BusinessDocument, strict, whereForm } from '@/core/documents';
import { isEmptyValue } from '@/core/values';

export interface HospitalYear {
  figureYear?: string;
  openBeds?: number;
  outpatients?: number;
  inpatients?: number;
  medicalIncome?: number;
}

export interface Schedule {
  /** "1": the list of buyers applies. */
  showCustomer?: string;
  customer_list?: readonly { customer_revenueShare?: number | string }[];
  showBasicHospitalFigures?: string;
  BasicHospitalFigures_list?: readonly HospitalYear[];
}

/** The newest one, of any application unless one is named; empty when there is none. */
export async function getCustAttached({
  custId,
  applyId,
}: {
  custId: CustomerId;
  applyId?: string;
}): Promise<Schedule> {
  const found = await strict.getDocumentsByCondition<BusinessDocument<Schedule>>({
    payLoad: {
      collectionName: 'document_attached',
      serviceName: 'credit',
      searchFactors: whereForm({ custId, ...(!isEmptyValue(applyId) && { applyId }) }),
      sortFactors: [{ field: ['alteredTime'], direction: 'descend' }],
    },
  });
  return found[0]?.content.formData ?? {};
}
