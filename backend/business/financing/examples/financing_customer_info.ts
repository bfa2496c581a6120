/*
 * Releases one record per lender. The number follows the place in the list, so lender1 gets RZ0001
 * and lender2 RZ0002; reordering the list renumbers them.
 */
import { released, userId } from '@backend/story/records';
import { lenders } from './parts/borrowing';

export const examples = lenders.map(({ id, name, english, kind, creditCode, credit }, at) => {
  const formData = {
    custCode: `RZ${String(at + 1).padStart(4, '0')}`,
    custName: name,
    custEnName: english,
    custBusiType: kind,
    creditCode,
    creditAmount: credit,
    primaryMG: userId('wangqiang'),
  };
  return released(id, formData, { by: 'wangqiang', on: -420, schemaUniqueCode: 'financingCustomer' });
});
