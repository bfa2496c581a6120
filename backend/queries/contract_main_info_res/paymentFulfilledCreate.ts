import { pick } from 'lodash-es';
import { listIn } from '@/core/values';
import type { StoredQuery } from '../../contract';
import { approvedConditions } from '../../workflow/riskConditions';

/** The payments of the contracts in force that have conditions to meet. */
export const query: StoredQuery = (_, { store }) =>
  store.all('contract_main_info_res').flatMap(({ id, content: { formData } }) =>
    listIn<{ id: string; payDate: string; payAmount: number }>(formData.grantPlan).flatMap((grant, at) =>
      approvedConditions(store, id, at + 1).length
        ? {
            // Several rows belong to one contract, and each is chosen by itself.
            id: `${id} ${at + 1}`,
            uniqueId: `${id} ${at + 1}`,
            factorUniqueId: id,
            planPaymentDate: grant.payDate,
            planPaymentAmount: grant.payAmount,
            grantCount: at + 1,
            grantId: grant.id,
            ...pick(formData, ['custName', 'custCode', 'custEnName', 'ContractCode']),
          }
        : [],
    ),
  );
