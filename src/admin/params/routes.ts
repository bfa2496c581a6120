import type { RouteRecord } from '@/core/routing/routes';
import type { kinds } from './pages/rates/kinds';

const rates = (path: string, title: RouteRecord['title'], kind: keyof typeof kinds): RouteRecord => ({
  path,
  title,
  component: async () => ({ default: (await import('./pages/rates/RatePage')).ratePage(kind) }),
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
    title: ['机构账户', 'Accounts at institutions'],
    component: () => import('./pages/InstitutionPage'),
    authority: 'param:query',
  },
  {
    path: '/param/calendar',
    title: ['营业日历', 'Business calendar'],
    component: () => import('./pages/CalendarPage'),
    authority: 'param:query',
  },
  {
    path: '/param/productPlan',
    title: ['产品方案', 'Product plans'],
    component: () => import('./pages/ProductPlanPage'),
    authority: 'param:query',
  },
] satisfies RouteRecord[];
