/*
 * Gives each of the two example cases its engagement of the same law firm. The terms come from
 * `firm`, while the resulting fees are written out: case5 has the firm's 30,000 and 8,000, case0
 * has 18,000 and nothing for preservation.
 */
import { written } from '@backend/story/records';

const firm = {
  agency: '衡准律师事务所',
  vendorID: 'V000731',
  litigiousStage: '1',
  eachCost: 30_000,
  preserveCost: 8000,
  secondCost: 24_000,
  restartTheCost: 10_000,
  secondCostRatio: 12_000,
  taxBank: '澄江商业银行南京分行',
  taxBankAcc: '6200000010050003',
};

export const examples = [
  written(
    'agency5',
    {
      ...firm,
      litigationUniqueId: 'case5',
      debtorUniqueId: 'cust1005',
      lawsuitAgencyFee: 30_000,
      securityAgencyFee: 8000,
      fileUploadId: 'AG90005',
    },
    { by: 'zhaolei', on: -28 },
  ),
  written(
    'agency0',
    {
      ...firm,
      litigationUniqueId: 'case0',
      debtorUniqueId: 'cust1011',
      lawsuitAgencyFee: 18_000,
      securityAgencyFee: 0,
      fileUploadId: 'AG90000',
    },
    { by: 'zhaolei', on: -755 },
  ),
];
