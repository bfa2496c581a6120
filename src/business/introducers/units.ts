import type { UnitPage } from '@/workflow/unitPage';
import { assessmentChecks } from './stamps';

declare module '@/workflow/context' {
  interface ProcessContext {
    accessUniqueId?: string;
  }
}

export const units: UnitPage[] = [
  { key: 'introducers/Assessment', page: () => import('./pages/AssessmentPage'), checks: assessmentChecks },
  {
    key: 'introducers/AssessmentShown',
    page: async () => ({ default: (await import('./pages/AssessmentPage')).AssessmentShown }),
  },
  { key: 'introducers/Checklist', page: () => import('./pages/ChecklistPage') },
];
