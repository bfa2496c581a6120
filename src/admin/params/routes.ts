/*
 * Lists the screens under `/param`: for each its path, its Chinese and English title, the right
 * that opens it and a function that loads its page. The imports on top are of types alone, so this
 * list pulls in no page's code; a page is imported when its `component` is called. `rates` and
 * `mapping` build the routes of pages that differ only in one argument, and the rest are written
 * out.
 */
import type { RouteRecord } from '@/core/routing/routes';
import type { kinds } from './pages/rates/kinds';
import type { settingsDocument } from './pages/SettingsDocument';

/**
 * `kind` must be a key of `kinds`, so a misspelt one fails the type check and not the opened
 * screen.
 */
const rates = (path: string, title: RouteRecord['title'], kind: keyof typeof kinds): RouteRecord => ({
  path,
  title,
  // `ratePage(kind)` builds the component after the import, and the result is wrapped as `default`
  // to look like a module with a default export.
  component: async () => ({ default: (await import('./pages/rates/RatePage')).ratePage(kind) }),
  authority: 'param:query',
});

/**
 * `code` takes its type from the first parameter of `settingsDocument`, so the two can't drift
 * apart.
 */
const mapping = (
  path: string,
  title: RouteRecord['title'],
  code: Parameters<typeof settingsDocument>[0],
): RouteRecord => ({
  path,
  title,
  component: async () => ({ default: (await import('./pages/SettingsDocument')).settingsDocument(code) }),
  authority: 'param:query',
});

export default [
  {
    path: '/param/ParameterList',
    title: ['通用参数', 'Code tables'],
    component: () => import('./pages/ParamTypesPage'),
    authority: 'param:query',
  },
  rates('/param/liborRate', ['Libor利率管理', 'LIBOR rates'], 'liborRate'),
  rates('/param/lprRate', ['LPR利率管理', 'LPR quotes'], 'lprRate'),
  rates('/param/lendingRate', ['贷款利率管理', 'Lending rates'], 'lendingRate'),
  rates('/param/exchangeRate', ['汇率管理', 'Exchange rates'], 'exchangeRate'),
  {
    path: '/param/bank',
    title: ['银行管理', 'Banks'],
    component: () => import('./pages/BankPage'),
    authority: 'param:query',
  },
  {
    path: '/param/institution',
    title: ['机构账户', 'Institutions'],
    component: () => import('./pages/InstitutionPage'),
    authority: 'param:query',
  },
  {
    path: '/param/calendar',
    title: ['营业日历', 'Calendar'],
    component: () => import('./pages/CalendarPage'),
    authority: 'param:query',
  },
  {
    path: '/param/productPlan',
    title: ['产品方案', 'Product plans'],
    component: () => import('./pages/ProductPlanPage'),
    authority: 'param:query',
  },
  {
    path: '/param/job',
    title: ['批处理作业', 'Batch jobs'],
    component: () => import('./pages/JobPage'),
    authority: 'job:query',
  },
  {
    path: '/param/shiborRate',
    title: ['SHIBOR利率录入', 'SHIBOR rate'],
    // `ShiborRatePage` is a named export, so it has to be put under `default` by hand.
    component: async () => ({ default: (await import('./pages/SettingsDocument')).ShiborRatePage }),
    authority: 'param:edit',
  },
  mapping('/param/eptAp1Mapping', ['凭证指令映射', 'Posting rules'], 'EptAp1Mapping'),
  mapping('/param/prAppMapping', ['付款申请映射', 'Payment rules'], 'PrAppMapping'),
] satisfies RouteRecord[];
