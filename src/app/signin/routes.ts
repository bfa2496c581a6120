import type { RouteRecord } from '@/core/routing/routes';

const LoginPage = () => import('./LoginPage');
// Whoever has no session comes to this page next, so it loads while the rest starts.
if (globalThis.sessionStorage?.getItem('currentToken') === null) void LoginPage();

export default [
  { path: '/user/login', component: LoginPage, alone: true },
  { path: '/user/simpleLogin', component: () => import('./SimpleLoginForm'), alone: true },
  // Single sign-on comes back here with its ticket.
  { path: '/user/marbex', component: LoginPage, alone: true },
  { path: '/user/sso', component: () => import('./SsoLanding'), alone: true },
  { path: '/user/forceChangePassword', component: () => import('./ForceChangePassword'), alone: true },
  { path: '/app/accountRegistration', component: () => import('./RegistrationPage'), alone: true },
  { path: '/selectCurrentOrganization', component: () => import('./OrganizationChooser'), alone: true },
] satisfies RouteRecord[];
