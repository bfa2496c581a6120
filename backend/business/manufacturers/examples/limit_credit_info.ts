/*
 * Shows the credit limit that a manufacturer's lessees draw on. The whole line is for leasing and
 * none of it for forfaiting. What is available is the line less what the lessees take up, so the
 * two add up to the line again.
 */
import { companyOf } from '@backend/story/customers';
import { lessees, programme } from '@backend/story/manufacturer';
import { day, released, userId } from '@backend/story/records';
import { sumOf } from '@/core/money';

const { name, english, manager } = companyOf(programme.manufacturer);
/**
 * Lessees without a loan count here too, whereas the payout account adds up just those that have
 * one.
 */
const usedAmount = sumOf(lessees, 'amount');

/** What the lessees of the manufacturer can be lent in all. */
export const examples = [
  released(
    programme.limit,
    {
      title: '厂商额度',
      limitCode: 'LM001',
      custId: programme.manufacturer,
      custName: name,
      custEnglishName: english,
      limitType: '1',
      limitStatus: '1',
      businessType: ['lease'],
      primaryMG: userId(manager),
      totalLimitAmount: programme.line,
      applyLimitAmount: programme.line,
      leasingAmount: programme.line,
      forfaitingAmount: 0,
      forfaitingUsedAmount: 0,
      forfaitingAvailableAmount: 0,
      usedAmount,
      availableAmount: programme.line - usedAmount,
      borrowAmount: 0,
      overdraft: 0,
      guarantees: [],
      shareCustomers: [],
      creditor: [],
      creditorDisplay: '',
      applyDate: day(-90),
      reportApproveDate: day(-50),
      limitEndDate: day(-50, '+3y'),
      _isValidate: true,
    },
    { by: manager, on: -90, schemaUniqueCode: 'limitBasicInfo' },
  ),
];
