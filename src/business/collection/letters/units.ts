import { drawnThenShown, type UnitPage } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The ids of the customers whom a process is about, joined by commas. */
    custIdList?: string;
  }
}

export const units: UnitPage[] = [
  drawnThenShown('collection/Letters', () => import('./pages/LettersPage')),
  drawnThenShown('collection/LetterFiles', () => import('./pages/LetterFilesPage')),
];
