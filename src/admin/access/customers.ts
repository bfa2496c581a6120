import { formFields, type Manner, strict, whereForm } from '@/core/documents';

/** Files all customers of a manager under the department that the manager has moved to. */
export const disposeCustomer = (of: { userId: string; newPrimaryOrgId: string }, how?: Manner): Promise<unknown> =>
  strict.updateFields(
    {
      serviceName: 'customer',
      collectionName: 'customer_basic_info',
      searchFactors: whereForm({ primaryMG: of.userId }),
      fieldFactors: formFields({ ChiefDept: of.newPrimaryOrgId }),
    },
    how,
  );
