import { cellsInForce } from '@backend/business/schedules/storedSchedules';
import type { StoredQuery } from '@backend/server/contract';
import { pick } from 'lodash-es';
import { isRent, RENT_TYPE } from '@/business/schedules/records';
import { loansToStart } from '../rentStarts';

const SHOWN = ['custName', 'loanNum', 'contractCode', 'loanAmount', 'actualLoanDate'];

/** The paid-out loans whose rent the user can let start, with the day on which that was to be. */
export const query: StoredQuery = (_, { user, now, internals: { store } }) =>
  loansToStart({ store, user, now: now() }).map(({ id, content: { formData } }) => {
    const rents = cellsInForce(store, id).filter(isRent);
    const plannedStart = rents.findLast(({ rentType }) => rentType === RENT_TYPE.preRent)?.payDate;
    return { id, loanUniqueId: id, ...pick(formData, SHOWN), plannedStart };
  });
