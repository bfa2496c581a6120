/*
 * Lists the units for the relief of late charges: those that `filledThenShown` makes from one
 * description of the form, and the details, whose page is imported on demand.
 */
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { filledThenShown, type UnitPage } from '@/workflow/unitPage';

const details = () => import('./pages/WaiveDetailPage');

export const units: UnitPage[] = [
  ...filledThenShown('contracts/Relief', {
    form: 'waiveApplication',
    service: 'contract',
    document: 'waiveUniqueId',
    from: { custId: 'custId', contractId: 'contractId' },
    // The form begins with the overdue interest that the server gives for the contract in the
    // context: an answer of 120 becomes an `overdueAmount` of 120, beside the id of the running
    // process.
    begins: async ({ work, context }) => {
      const path = withQuery('/api/contract/packageOverdueInfo', { id: String(context.contractId) });
      const { overdueInterest } = await strictRequest<{ overdueInterest: number }>(path);
      return { flowId: work.processInstId, overdueAmount: overdueInterest };
    },
  }),
  { key: 'contracts/WaiveDetail', page: details },
];
