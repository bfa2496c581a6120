/*
 * Gives the example cases their lawyers' fees, each tied to its case and to the engagement it
 * arises from. The amounts repeat those of the engagements.
 */
import { day, written } from '@backend/story/records';

const firm = '衡准律师事务所';
/**
 * Here `taxBank` holds the name of the account and `taxBankName` the bank, as the fee form labels
 * them.
 */
const fee = {
  ...{ payeeID: 'V000731', payeeName: firm, lawFirmName: firm, isRemove: '0', isLowAdvance: '0', payContent: '01' },
  ...{ taxBank: firm, taxBankName: '澄江商业银行南京分行', taxBankAcc: '6200000010050003' },
};
/**
 * Adds the case, the engagement and the debtor, which have to agree with the records of case5.
 */
const ofCase5 = {
  ...fee,
  ...{ litigationUniqueId: 'case5', AgencyIUniqueId: 'agency5', debtorUniqueId: 'cust1005' },
  singleFactorProtocolCode: 'F00080005,F00080015',
};

/**
 * An unpaid fee has `unCollectAmount` equal to `feeMoney` and no `collectDate`; the paid one of
 * case0 has 0 left and a day of payment.
 */
export const examples = [
  // Its payment waits for the posting.
  written(
    'agency5fee04',
    {
      ...ofCase5,
      feeType: '04',
      feeMoney: 30_000,
      unCollectAmount: 30_000,
      isLawFeeFlow: '1',
      planCollectDate: day(3),
    },
    { by: 'zhaolei', on: -28 },
  ),
  written(
    'agency5fee02',
    { ...ofCase5, feeType: '02', feeMoney: 8000, unCollectAmount: 8000 },
    { by: 'zhaolei', on: -28 },
  ),
  written(
    'agency0fee04',
    {
      ...fee,
      ...{ litigationUniqueId: 'case0', AgencyIUniqueId: 'agency0', debtorUniqueId: 'cust1011', feeType: '04' },
      ...{
        feeMoney: 18_000,
        unCollectAmount: 0,
        isLawFeeFlow: '1',
        planCollectDate: day(-740),
        collectDate: day(-740),
      },
    },
    { by: 'zhaolei', on: -755 },
  ),
];
