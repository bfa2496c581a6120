import { drawnThenShown, type UnitPage } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** A day of the quarter for which assets are classified; from the start on its first one. */
    recognitionDate?: string;
  }
}

export const units: UnitPage[] = [
  drawnThenShown('assets/RiskClassification', () => import('./pages/RiskClassificationScreen')),
  { key: 'assets/RecognitionSummary', page: () => import('./pages/RecognitionSummaryPage') },
  { key: 'assets/RecognitionChanges', page: () => import('./pages/RecognitionChangesPage') },
];
