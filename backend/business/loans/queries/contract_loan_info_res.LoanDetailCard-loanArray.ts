import type { StoredQuery } from '@backend/server/contract';
import { listIn } from '@/core/values';

/** The loans of a main contract, a row for each payee. */
export const query: StoredQuery = ({ mainContractUniqueId }, { store }) =>
  store
    .all('contract_loan_info_res')
    .filter(({ content }) => mainContractUniqueId && content.formData.contractId === mainContractUniqueId)
    .flatMap((loan) =>
      listIn(loan.content.formData.payeeInfo).map((payeeInfo, at) => ({
        ...loan,
        id: `${loan.id} ${at + 1}`,
        content: { formData: { ...loan.content.formData, payeeInfo } },
      })),
    );
