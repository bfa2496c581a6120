import { type Manner, strict } from '@/core/documents';

/** Files all customers of a manager under the department that the manager has moved to. */
export const disposeCustomer = (of: { userId: string; newPrimaryOrgId: string }, how?: Manner): Promise<unknown> =>
  strict.updateFields(
    {
      serviceName: 'customer',
      collectionName: 'customer_basic_info',
      searchFactors: [{ conditionKey: 'content.formData.primaryMG', conditionValue: of.userId, operation: 'is' }],
      fieldFactors: [{ fieldName: 'content.formData.ChiefDept', fieldValue: of.newPrimaryOrgId }],
    },
    how,
  );
