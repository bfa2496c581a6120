import type { UnitPage } from '@/workflow/unitPage';
import { asksForTexts } from '../accessories/checks';
import { asksForSignedCopies } from './checks';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The agreement that a drawdown draws up, while none is in force. */
    masterContractId?: string;
  }
}

const agreements = () => import('./pages/AgreementPage');
const rows = () => import('./pages/DrawdownRowsPage');

const shownToo = (key: string, page: () => Promise<UnitPageOf>, checks?: UnitPage['checks']): UnitPage[] => [
  { key: [key, `${key}Shown`], page, checks },
];
type UnitPageOf = Awaited<ReturnType<Extract<UnitPage, { page: unknown }>['page']>>;

export const units: UnitPage[] = [
  ...shownToo('contracts/MasterAgreement', async () => ({ default: (await agreements()).MasterAgreement })),
  ...shownToo('contracts/SingleAgreement', async () => ({ default: (await agreements()).SingleAgreement })),
  ...shownToo('contracts/DrawdownList', async () => ({ default: (await rows()).DrawdownContracts }), asksForTexts),
  ...shownToo(
    'contracts/DrawdownSigning',
    async () => ({ default: (await rows()).DrawdownSigning }),
    asksForSignedCopies,
  ),
];
