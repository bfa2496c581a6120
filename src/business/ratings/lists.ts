/*
 * Describes one list screen, whose link opens the template path with the row's `uniqueId` and
 * whose add handler opens the same path without an id.
 */
import { openTab } from '@/core/routing/navigation';
import type { ListRoute } from '@/lists/contract';

const TEMPLATE = '/system/RatingTemplate';

export const lists: ListRoute[] = [
  {
    path: '/system/RatingTemplates',
    title: ['评级模板', 'Rating templates'],
    list: 'ratingTemplateQuery',
    service: 'archive',
    hide: ['add', 'operations'],
    link: { column: 'ratingName', opens: `${TEMPLATE}?id={uniqueId}` },
    handlers: { onAdd: () => openTab(TEMPLATE) },
  },
];
