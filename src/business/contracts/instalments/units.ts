/*
 * Registers the instalment pages as workflow units and records who handled the first two steps.
 * The note is written to the process context through the checks of the first unit, under a key
 * that depends on the step.
 */
import { signedInUser } from '@/core/user';
import type { UnitChecks } from '@/workflow/checks';
import type { ContextKey } from '@/workflow/context';
import { taskGuide } from '@/workflow/guide';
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

/**
 * Steps that aren't listed here leave the context untouched.
 */
const HANDLERS: Readonly<Record<string, ContextKey>> = {
  gradationDeliverApprovall_Act1: 'OPId',
  gradationDeliverApprovall_Act2: 'OPTLId',
};

const notesHandler: UnitChecks = {
  beforeOperation({ work }) {
    const key = HANDLERS[work.actDefId];
    if (!key) return undefined;
    const told = { [key]: signedInUser().currentUser?.id };
    // The write is returned, not carried out here, so the caller decides when it runs. The user's
    // id is taken beforehand, when the operation is pressed.
    return { write: () => taskGuide.setProcInstContext({ props: { taskGuideData: work } }, told) };
  },
};

/**
 * Shared by two units: the page tells sealing from preparing by the step, and the sealing unit
 * adds the check for sealed copies.
 */
const seals = () => import('./pages/InstalmentScheduleSignPage');

export const units: UnitPage[] = [
  drawnThenShown('contracts/Instalments', () => import('./pages/GradationDeliveryApprovalPanel'), notesHandler),
  drawnThenShown('contracts/InstalmentSeals', seals),
  {
    key: 'contracts/InstalmentSealing',
    page: seals,
    checks: asksForSealedCopies('submit'),
  },
];
