/** The contracts that an amendment changes, as they are drawn up and as they are sealed. */
import { contractsIn } from '@backend/business/contracts/examples/accessories/parts/rows';
import { template } from '@backend/exampleData/templates';

const contract = { serviceName: 'contract', category: 'credit' };
const LIST = 'contract_accessory_list';

export const examples = [
  template(
    'postLoanContractList',
    ['变更合同清单', 'Contracts of an amendment'],
    LIST,
    {
      ...contractsIn('chosen', 'code', 'kind', 'trader', 'missing', 'amount'),
      beforeSave: [{ function: 'removeAccessoryOfDeletedRows' }],
    },
    contract,
  ),
  template(
    'WorkoutContractSigning',
    ['变更合同用印', 'Sealing of an amendment'],
    LIST,
    contractsIn('code', 'kind', 'trader', 'missing', 'day'),
    contract,
  ),
];
