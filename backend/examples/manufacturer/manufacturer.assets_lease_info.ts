/*
 * Turns each leased item into a released record of one device, priced at the lessee's amount and
 * tied to the lessee by id.
 */
import { leasedBy } from '../../story/manufacturer';
import { released } from '../../story/records';

export const examples = leasedBy.map(({ id, lessee }) =>
  released(
    id,
    {
      projectQuotationUniqueId: lessee.id,
      leasesName: '便携式彩色超声诊断仪',
      modelLeaseItem: 'TY-U60',
      unitPrice: lessee.amount,
      count0: 1,
    },
    { by: 'huangbo', on: -35 },
  ),
);
