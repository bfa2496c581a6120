import { written } from '@backend/story/records';

/** The hospital wants to read on its invoices what the rent is for. */
export const examples = [
  written(
    'billremark1',
    {
      activationUniqueId: 'loan1',
      custId: 'cust1001',
      adjustList: [{ id: 'billremark1no1', paymentType: '01', adjustRemark: 'CT及MR设备租金' }],
    },
    { by: 'wangqiang', on: -300, schemaUniqueCode: 'billRemarkAdjustPage' },
  ),
];
