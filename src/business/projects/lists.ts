/*
 * Declares three list pages as data: a path, a title, the list to show, and hooks that fill in or
 * act on its rows. The projects link to their information page, the adjustment list hands the
 * user's selection to startAdjustment, and the risk conditions open their proof.
 */
import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/Project/ProjectQuery',
    title: ['项目信息', 'Projects'],
    list: 'projectQuery',
    service: 'contract',
    // Projects begin with their process.
    hide: ['add', 'remove', 'selection', 'operations'],
    link: { column: 'projectName', opens: '/Project/ProjectInformation?projectUniqueId={uniqueId}' },
    props: {
      // Imported when the hook runs, so these routes can be declared without loading the code
      // behind them. The other hooks here do the same.
      afterQuery: async (rows) => (await import('./rows')).withStanding(rows),
      sortFactors: [{ field: ['createdTime'], direction: 'descend' }],
    },
  },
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
