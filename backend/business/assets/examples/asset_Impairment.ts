/*
 * Gives every paid-out loan an impairment record for the last month that is over, dated with that
 * month's final day. A late loan is set down in class 3 at 2 percent, the others in class 1 at 1
 * percent.
 */
import { userId, written } from '@backend/story/records';
import dayjs from 'dayjs';
import { percentOf, roundTo } from '@/core/money';
import { loans } from './parts/loans';

const reportingdate = dayjs().startOf('month').subtract(1, 'day').format('YYYY-MM-DD');

/**
 * The rate is a percentage of what is left now: loan 5 is late, so 1,670,200 at 2 makes 33,404,
 * while loan 2 gets 60,000 on 6,000,000 at 1.
 */
export const examples = loans.map(({ ending, now, isLate, about }) => {
  const impairmentRate = isLate ? 2 : 1;
  return written(
    `impairment${ending}`,
    {
      ...{ ...about, reportingdate, remainingPrincipal: now, riskResult: isLate ? '3' : '1' },
      ...{ impairmentRate, impairmentAmount: roundTo(percentOf(now, impairmentRate)) },
      ...{ createdTime: reportingdate, createdUserId: userId('wangqiang') },
    },
    { by: 'wangqiang' },
  );
});
