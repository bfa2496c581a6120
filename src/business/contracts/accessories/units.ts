import { drawnThenShown, type UnitPage } from '@/workflow/unitPage';
import { asksForSealedCopies, asksForTexts } from './checks';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The limit that is secured. */
    creditUniqueId?: string;
    contractListUniqueId?: string;
    /** Under which the contracts stand: the code of the agreement, or of the lease. */
    contractCode?: string;
    /** "true" once the list of a renewal was saved. */
    isSave?: string;
    /** What the server sees: whether there are contracts that both sides seal. */
    isToBeSealed?: boolean;
  }
}

const list = () => import('./pages/AccessoryListPage');
const decisions = () => import('./pages/GuaranteeDecisionPage');
const files = () => import('./pages/LimitContractFilesPage');
const sealing = () => import('./pages/SealingPage');

export const units: UnitPage[] = [
  { key: 'contracts/AccessoryList', page: list, checks: asksForTexts },
  { key: 'contracts/AccessoryListShown', page: list },
  drawnThenShown('contracts/GuaranteeDecision', decisions),
  drawnThenShown('contracts/AccessoryFiles', files),
  { key: 'contracts/Sealing', page: sealing, checks: asksForSealedCopies('submitQS') },
  { key: 'contracts/SealingShown', page: sealing },
];
