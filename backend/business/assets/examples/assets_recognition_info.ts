import { released } from '@backend/story/records';
import dayjs from 'dayjs';
import { quarterOf } from '@/business/assets/quarter';

const quarter = quarterOf(dayjs().subtract(3, 'month').format('YYYY-MM-DD'));

const LOANS = [
  ['1', '江宁安和医院有限公司', 'F0001', 'FK0001', 5_200_000, 0, '1'],
  ['2', '广州云岭公共交通有限公司', 'S0002', 'FK0002', 5_600_000, 0, '1'],
  ['5', '南京远途冷链物流有限公司', 'F00080005', 'FK0006', 1_560_000, 32, '2'],
] as const;

export const examples = LOANS.map(
  ([at, custName, contractCode, loanNum, remainingPrincipal, overdueDays, riskResult]) =>
    released(
      `recognition${at}`,
      {
        ...{ quarter, flowId: 'recognitionlast', loanId: `loan${at}`, loanNum, custId: `cust100${at}`, custName },
        ...{ contractCode, remainingPrincipal, overdueDays, riskResult },
        reason: riskResult === '1' ? '按期还款' : '租金逾期，经营现金流紧张',
      },
      { by: 'lina', on: -80, schemaUniqueCode: 'assetsRecognition' },
    ),
);
