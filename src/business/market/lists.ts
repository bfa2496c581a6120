/*
 * Declares the list of opportunities. The link and the click on a row both hand the row's
 * `uniqueId` to the sales log page, which looks the opportunity up by exactly that.
 */
import { isPhone } from '@/core/device';
import { navigate } from '@/core/routing/navigation';
import type { ListRoute } from '@/lists/contract';

const INFORMATION = '/Opportunity/information';

export const lists: ListRoute[] = [
  {
    path: '/Opportunity/Thrademark',
    title: ['商机管理', 'Opportunities'],
    list: 'OpportunityThrademark',
    form: 'Opportunityinformation',
    hide: ['remove', 'operations'],
    link: { column: 'BPName', opens: `${INFORMATION}?id={uniqueId}` },
    handlers: { onClickTableItem: (_, row) => navigate(INFORMATION, { id: (row as { uniqueId: string }).uniqueId }) },
    isScreenOnPhone: true,
    // They are entered at a desk.
    props: () => ({ noAddButton: isPhone() }),
  },
];
