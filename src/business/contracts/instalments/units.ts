import { drawnThenShown, type UnitPage } from '@/workflow/unitPage';
import { asksForSealedCopies } from '../accessories/checks';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The instalment schedule of a factoring contract. */
    invoiceUniqueId?: string;
    /** Who has drawn it up, and who has checked it. */
    OPId?: string;
    OPTLId?: string;
  }
}

const seals = () => import('./pages/InstalmentScheduleSignPage');

export const units: UnitPage[] = [
  drawnThenShown('contracts/Instalments', () => import('./pages/GradationDeliveryApprovalPanel')),
  drawnThenShown('contracts/InstalmentSeals', seals),
  {
    key: 'contracts/InstalmentSealing',
    page: seals,
    checks: asksForSealedCopies('submit'),
  },
];
