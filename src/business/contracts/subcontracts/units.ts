import { type Amount, compareAmounts } from '@/core/money';
import { type FormUnit, filledThenShown, type UnitPage } from '@/workflow/unitPage';

const beyondLimit: FormUnit['guard'] = ({ principal, balance }) =>
  compareAmounts(principal as Amount, balance as Amount) > 0
    ? ['合同金额不可大于项目可用额度！', 'The contract comes to more than what is left of the limit!']
    : undefined;

const contract = { service: 'contract', document: 'contractUniqueId' } as const;
const below = () => import('./pages/SubContractUnits');

export const units: UnitPage[] = [
  ...filledThenShown('contracts/LeaseContract', { ...contract, form: 'DirectContract', guard: beyondLimit }),
  ...filledThenShown('contracts/FactoringContract', { ...contract, form: 'factoringContract', guard: beyondLimit }),
  { key: 'contracts/SubContracts', page: async () => ({ default: (await below()).SubContractListPage }) },
  { key: 'contracts/SubContractsShown', page: async () => ({ default: (await below()).SubContractViewPage }) },
  {
    key: ['contracts/FactoringSubContracts', 'contracts/FactoringSubContractsShown'],
    page: async () => ({ default: (await below()).FactoringSubContractListPage }),
  },
];
