import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/Project/adjust',
    title: ['项目调整', 'Adjust a project'],
    list: 'projectAdjustStart',
    service: 'contract',
    single: true,
    hide: ['add', 'remove', 'operations'],
    handlers: { onSelectFinish: async (list) => (await import('./starting')).startAdjustment(list) },
  },
  {
    path: '/RiskManagement',
    title: ['风控条件管理', 'Risk conditions'],
    list: 'riskConditionQuery',
    service: 'contract',
    hide: ['add', 'remove', 'selection', 'operations'],
    link: { column: 'condition', opens: async (row) => (await import('./riskProofs')).showProof(row) },
    props: { afterQuery: async (rows) => (await import('./riskProofs')).withProof(rows) },
  },
];
