import { companyOf } from '@backend/story/customers';
import { find, limits } from '@backend/story/deals';
import { written } from '@backend/story/records';

/** How the customers of the limits under review hand in their documents, with the day of the choice. */
const REVIEWED = [
  ['limit1', '0', -5],
  ['limit2', '1', -11],
] as const;

export const examples = REVIEWED.map(([limitId, provideInfoType, on]) => {
  const { apply: applyId, customer: custId } = find(limits, limitId);
  const { name: custName, english: custEnglishName } = companyOf(custId);
  const row = { custId, custName, custEnglishName, custRole: '1', annualProvideInfo: '0', provideInfoType };
  return written(
    `choice${limitId.slice('limit'.length)}`,
    { applyId, annualCustomerChooseList: [{ id: `${applyId}row0`, ...row }], _isValidate: true },
    { by: 'zhangwei', on, schemaUniqueCode: 'AnnualCreditCustomerInfo' },
  );
});
