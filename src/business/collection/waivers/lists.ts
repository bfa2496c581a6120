/*
 * Describes the list of waivers and write-offs. Its link and its add button both pass
 * readonlyPage=false, since the application page stays read-only on any other value; adding passes
 * no uniqueId, which opens an empty form.
 */
import { navigate } from '@/core/routing/navigation';
import type { ListRoute } from '@/lists/contract';

const APPLICATION = '/WorkOut/WaiveAndWriteOffInfo';

export const lists: ListRoute[] = [
  {
    path: '/WorkOut/WaiveAndWriteOffApply',
    title: ['减免核销申请', 'Waivers and write-offs'],
    list: 'WaiveAndWriteOffApply',
    hide: ['remove', 'selection', 'operations'],
    link: { column: 'custName', opens: `${APPLICATION}?uniqueId={id}&readonlyPage=false` },
    handlers: { addApplication: () => navigate(APPLICATION, { readonlyPage: 'false' }) },
  },
];
