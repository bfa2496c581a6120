/*
 * Registers the pages for guarantee decisions and contract files, each in a version for work and
 * one for showing, and adds the ids they need to the process context's type.
 */
import type { UnitPage } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The limit that is secured. */
    creditUniqueId?: string;
    /**
     * Shared by the contracts of one limit; the contract list is filtered by it.
     */
    contractListUniqueId?: string;
  }
}

/**
 * Each module serves both versions: its default export for work, a named one for showing.
 */
const decisions = () => import('./pages/GuaranteeDecisionPage');
const files = () => import('./pages/LimitContractFilesPage');

export const units: UnitPage[] = [
  { key: 'credit/GuaranteeDecision', page: decisions },
  { key: 'credit/GuaranteeDecisionShown', page: async () => ({ default: (await decisions()).GuaranteeDecisionShown }) },
  { key: 'credit/ContractFiles', page: files },
  { key: 'credit/ContractFilesShown', page: async () => ({ default: (await files()).LimitContractFilesShown }) },
];
