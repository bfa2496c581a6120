/*
 * Registers the four pages of a drawdown as workflow units. The contract list and the signing
 * carry checks that run on the unit's operations; the two agreements carry none here.
 */
import { drawnThenShown, type UnitPage } from '@/workflow/unitPage';
import { asksForTexts } from '../accessories/checks';
import { asksForSignedCopies } from './checks';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The agreement that a drawdown draws up, while none is in force. */
    masterContractId?: string;
  }
}

/**
 * Two units share each import, so a page module loads when one of its units is first opened.
 */
const agreements = () => import('./pages/AgreementPage');
const rows = () => import('./pages/DrawdownRowsPage');

export const units: UnitPage[] = [
  drawnThenShown('contracts/MasterAgreement', async () => ({ default: (await agreements()).MasterAgreement })),
  drawnThenShown('contracts/SingleAgreement', async () => ({ default: (await agreements()).SingleAgreement })),
  drawnThenShown('contracts/DrawdownList', async () => ({ default: (await rows()).DrawdownContracts }), asksForTexts),
  drawnThenShown(
    'contracts/DrawdownSigning',
    async () => ({ default: (await rows()).DrawdownSigning }),
    asksForSignedCopies,
  ),
];
