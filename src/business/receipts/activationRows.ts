/** Payments under factoring contracts as one list shows them, whatever kind of contract they belong to. */
import { pick } from 'lodash-es';
import { readAmount } from '@/core/money';
import { isEmptyValue } from '@/core/values';
import type { ListRow } from '@/lists/contract';

const COPIED = [
  ...['id', 'uniqueNo', 'debtorCode', 'debtorName', 'debtorId', 'contractUniqueId', 'singleFactorProtocolCode'],
  ...['activationNO', 'projectCategoryId', 'businessAreas', 'primaryMG', 'contractStatus', 'activationDate'],
  ...['accountsReceivableTransfer', 'activationUniqueId', 'uniqueId', 'custEnName', 'calculationBasis'],
  ...['salesDiscount', 'contrStartDate', 'ifICCParticipant'],
];

const NONE = '--';

function rate(value: unknown): string {
  const read = isEmptyValue(value) ? Number.NaN : readAmount(value);
  return Number.isFinite(read) ? read.toFixed(4) : NONE;
}

/** Without recourse the rate of the third party counts. */
const WITHOUT_RECOURSE = '2';

export const displayedActivation = (row: ListRow): ListRow => ({
  ...pick(row, COPIED),
  annualInterestRate: rate(row.annualInterestRate),
  annualInterestRate1: rate(
    String(row.businessType) === WITHOUT_RECOURSE ? row.annualInterestRateThr : row.annualInterestRate1,
  ),
  debtorEnName: row.custEnName,
  factorType: row.factorType ?? '',
  Division: row.Division ?? '0',
});
