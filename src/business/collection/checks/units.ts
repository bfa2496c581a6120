import { drawnThenShown, type UnitPage } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    checkYear?: string;
    checkQuarter?: string;
    /** "lease" or "factoring". */
    checkKind?: string;
    /** The check of a leasing customer that was saved last. */
    rentCheckUniqueId?: string;
  }
}

export const units: UnitPage[] = [
  drawnThenShown('collection/LeasingChecks', async () => ({
    default: (await import('./pages/ChecksPage')).LeasingChecks,
  })),
  drawnThenShown('collection/FactoringChecks', async () => ({
    default: (await import('./pages/ChecksPage')).FactoringChecks,
  })),
];
