import { pick } from 'lodash-es';
import { isRent, RENT_TYPE } from '@/business/pricing/schedules';
import type { StoredQuery } from '../../contract';
import { scheduleDocumentOf } from '../../rents/documents';
import { loansToStart } from '../../rents/starting';

const SHOWN = ['custName', 'loanNum', 'contractCode', 'loanAmount', 'actualLoanDate'];

/** The paid-out loans whose rent the user can let start, with the day on which that was to be. */
export const query: StoredQuery = (_, { user, internals: { store } }) =>
  loansToStart({ store, user }).map(({ id, content: { formData } }) => {
    const rents = scheduleDocumentOf(store, id)?.content.rentSchedule.rentCells.filter(isRent) ?? [];
    const plannedStart = rents.findLast(({ rentType }) => rentType === RENT_TYPE.preRent)?.payDate;
    return { id, loanUniqueId: id, ...pick(formData, SHOWN), plannedStart };
  });
