/*
 * Offers two lists from which the adjustment of a contract begins, one of contracts and one of
 * projects. Each lets a single row be chosen and passes the list handle to its own function in
 * `starting`, which is imported only once a selection is finished.
 */
import type { ListRoute } from '@/lists/contract';

/** The process begins on one of the rows. */
const start = { service: 'contract', single: true, hide: ['add', 'remove', 'operations'] } satisfies Partial<ListRoute>;

/**
 * `start` is spread first, so an entry could override any of its shared settings.
 */
export const lists: ListRoute[] = [
  {
    ...start,
    path: '/Contract/adjust',
    title: ['合同调整', 'Adjust a contract'],
    list: 'contractAdjustStart',
    props: { hideIndexColumn: true },
    handlers: { onSelectFinish: async (list) => (await import('./starting')).adjustContract(list) },
  },
  {
    ...start,
    path: '/Project/adjustContract',
    title: ['项目合同调整', "Adjust a project's contract"],
    list: 'projectAdjustProcessZQCZStart',
    form: 'LeasingProjectBasic',
    props: { hideIndexColumn: true },
    handlers: { onSelectFinish: async (list) => (await import('./starting')).adjustFromProject(list) },
  },
];
