/*
 * Makes the page for voiding contracts reachable; the two `ContractCancel` rights also decide its
 * row actions.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/Contract/cancelling',
    title: ['合同作废', 'Void contracts'],
    component: () => import('./pages/ContractCancelPage'),
    authority: ['OP', 'OPTL', 'ContractCancel:queryOP', 'ContractCancel:queryOPTL'],
  },
] satisfies RouteRecord[];
