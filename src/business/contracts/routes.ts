/*
 * Lists the addresses of the contract pages with their titles in Chinese and English and with who
 * may open them. Each page is a separate import, made when its `component` is called.
 */
import type { RouteRecord } from '@/core/routing/routes';

/** Who draws up contracts. */
const authority = ['OP', 'OPTL', 'Legal'];

/**
 * `satisfies` checks each entry against `RouteRecord` but keeps the narrower type of what is
 * written here.
 */
export default [
  {
    path: '/Contract/records',
    title: ['合同文本', 'Drawn-up contracts'],
    component: () => import('./pages/ContractRecordsPage'),
    authority,
  },
  {
    path: '/Contract/record',
    title: ['合同文本', 'Drawn-up contract'],
    component: () => import('./pages/ContractRecordPage'),
    authority,
  },
  {
    path: '/Contract/packages',
    title: ['合同包', 'Contract packages'],
    component: () => import('./pages/ContractPackagesPage'),
    authority,
  },
  {
    path: '/Contract/templatePackages',
    title: ['合同模板包', 'Template packages'],
    component: () => import('./pages/TemplatePackagesPage'),
    authority,
  },
  {
    path: '/Contract/types',
    title: ['合同类型', 'Contract types'],
    component: () => import('./pages/ContractTypesPage'),
    authority,
  },
  {
    path: '/Contract/label',
    title: ['打印二维码', 'Print the label'],
    // Labels go by `'staff'` and not by the roles that the other pages share.
    component: () => import('./pages/LabelPage'),
    authority: 'staff',
  },
] satisfies RouteRecord[];
