/*
 * Ties the addresses of the account pages to their titles and to the code that draws them, which
 * is loaded only when a `component` is called. The four settings share one loader, the two notices
 * one module.
 */
import type { RouteRecord } from '@/core/routing/routes';

const component = () => import('./AccountPage');

/** All of them are one page, which begins with the view that the address names. */
export default [
  { path: '/App/auth/account/settings/base', title: ['个人信息', 'My account'], component },
  { path: '/App/auth/Account/settings/security', title: ['修改密码', 'Change password'], component },
  { path: '/App/auth/account/settings/binding', title: ['账号绑定', 'Bindings'], component },
  { path: '/App/auth/account/settings/notification', title: ['消息通知', 'Notifications'], component },
  {
    path: '/App/auth/Account/settings/clientTermsOfUse',
    title: ['使用条款', 'Terms of use'],
    // The notices are named exports, so this hands one on as `default`, the shape that the other
    // loader yields.
    component: () => import('./NoticePage').then(({ TermsPage }) => ({ default: TermsPage })),
  },
  {
    path: '/App/auth/account/settings/clientPrivacyNotice',
    title: ['隐私声明', 'Privacy statement'],
    component: () => import('./NoticePage').then(({ PrivacyPage }) => ({ default: PrivacyPage })),
  },
] satisfies RouteRecord[];
