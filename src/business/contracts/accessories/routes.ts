import { startPage } from '@/workflow/start/startPage';

export default [
  startPage('contractAccessoryProcess', ['担保合同签订', 'Signing of guarantees']),
  startPage('GuaranteeContractRenewal', ['担保合同续签', 'Renewal of guarantees']),
];
