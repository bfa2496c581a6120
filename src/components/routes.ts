import type { RouteRecord } from '@/core/routing/routes';

/** The parts that screens are built from, to look at while developing. */
const parts: RouteRecord = {
  path: '/components',
  component: () => import('./harness/PartsPage'),
  title: ['组件', 'Components'],
};

export default import.meta.env.DEV ? [parts] : [];
