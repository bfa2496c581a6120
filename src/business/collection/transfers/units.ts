import { drawnThenShown, type UnitPage } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    /**
     * The customers of a transfer, joined by commas: each with its id, the days and the amount that are late, and the day of its
     * last payment, joined by "-". Days have none in them: "20270102".
     */
    custEntity?: string;
    /** The documents of a transfer. */
    caseTransferId?: readonly string[];
  }
}

export const units: UnitPage[] = [drawnThenShown('collection/CaseTransfer', () => import('./pages/CaseTransferPage'))];
