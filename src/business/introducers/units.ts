import type { UnitPage } from '@/workflow/unitPage';
import { assessmentChecks } from './stamps';

declare module '@/workflow/context' {
  interface ProcessContext {
    accessUniqueId?: string;
    /** The kind of the introducers, the form by which they are assessed, and each one's state before, joined by commas. */
    introducerCategory?: string;
    IATemplate?: string;
    IntroducerStates?: string;
  }
}

export const units: UnitPage[] = [
  { key: 'introducers/Assessment', page: () => import('./pages/AssessmentPage'), checks: assessmentChecks },
  {
    key: 'introducers/AssessmentShown',
    page: () => import('./pages/AssessmentPage'),
  },
  { key: 'introducers/Checklist', page: () => import('./pages/ChecklistPage') },
];
