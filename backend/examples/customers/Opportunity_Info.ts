/** What may become a deal. */
import { companyOf } from '../../story/customers';
import { userId, written } from '../../story/records';

/**
 * The same prospect as in the site visits.
 */
const { id, name, number } = companyOf('cust1010');

/**
 * Dated 75 days back, the day of the first visit in site_visits_record.ts.
 */
export const examples = [
  written(
    'opportunity1010',
    { BPName: name, BPCode: number, custId: id, isBP: '0', primaryMG: userId('wutong') },
    { by: 'wutong', on: -75 },
  ),
];
