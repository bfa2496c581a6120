import { opinionChecks } from './opinion/opinions';
import type { UnitPage } from './unitPage';

export const units: UnitPage[] = [
  { key: 'taskguide/Opinion', page: () => import('./opinion/OpinionUnit'), checks: opinionChecks },
];
