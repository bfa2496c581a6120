/*
 * Gives the loans an already released class for the quarter before the present one. These records
 * are what a new recognition is compared with, and what stops that earlier quarter from being
 * classified again.
 */
import { released } from '@backend/story/records';
import dayjs from 'dayjs';
import { quarterOf } from '@/business/assets/quarter';
import { loans } from './parts/loans';

const quarter = quarterOf(dayjs().subtract(3, 'month').format('YYYY-MM-DD'));

/**
 * A loan with nothing left before, such as 3b or 10, wasn't classified then, so its row has no
 * last class. The ids matter: the test expects recognition5 behind loan5.
 */
export const examples = loans
  .filter(({ before }) => before)
  .map(({ ending, before, isLate, about }) =>
    released(
      `recognition${ending}`,
      {
        ...{ ...about, quarter, flowId: 'recognitionlast', loanId: `loan${ending}`, remainingPrincipal: before },
        ...(isLate
          ? { overdueDays: 15, riskResult: '2', reason: '租金逾期，经营现金流紧张' }
          : { overdueDays: 0, riskResult: '1', reason: '按期还款' }),
      },
      { by: 'lina', on: -80, schemaUniqueCode: 'assetsRecognition' },
    ),
  );
