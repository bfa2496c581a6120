/*
 * Gives each lessee's device as a released lease, the former programme's dated far earlier than
 * the current one's.
 */
import { deviceOf, lent, lessees } from '@backend/story/manufacturer';
import { released } from '@backend/story/records';

export const examples = [
  ...lessees.map((lessee) => released(lessee.lease, deviceOf(lessee), { by: 'huangbo', on: -35 })),
  ...lent.map((lessee) => released(lessee.lease, deviceOf(lessee), { by: 'sunli', on: -450 })),
];
