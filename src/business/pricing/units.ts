import { filledThenShown, type UnitPage } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The loan whose rent starts, and the application for that with its version. */
    loanUniqueId?: string;
    rentId?: string;
    lendCommitId?: string;
    /** The repayment structure that is being approved. */
    priceSchemaId?: string;
  }
}

const start = () => import('./pages/StartingRentPage');

export const units: UnitPage[] = [
  ...filledThenShown('pricing/PriceSchema', { form: 'priceSchema', service: 'rent', document: 'priceSchemaId' }),
  { key: 'pricing/StartingRent', page: start },
  { key: 'pricing/StartingRentShown', page: async () => ({ default: (await start()).StartingRentShown }) },
];
