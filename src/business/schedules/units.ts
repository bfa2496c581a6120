import { drawnThenShown, filledThenShown, type UnitPage } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The loan whose rent starts, and the application for that with its version. */
    loanUniqueId?: string;
    rentId?: string;
    lendCommitId?: string;
    /** The request to end a loan early, and the term from which on it is paid. */
    term?: number | string;
    settlementId?: string;
    /** The repayment structure that is being approved. */
    priceSchemaId?: string;
  }
}

const start = () => import('./pages/StartingRentPage');

export const units: UnitPage[] = [
  ...filledThenShown('pricing/PriceSchema', { form: 'priceSchema', service: 'rent', document: 'priceSchemaId' }),
  ...filledThenShown('pricing/EarlyRepayment', {
    form: 'earlyRepayment',
    service: 'contract',
    document: 'settlementId',
    /** The interest follows from the schedule of the contract, the compensation from what is left of the loan. */
    refData: async ({ context }) => {
      const { strict } = await import('@/core/documents');
      const place = { serviceName: 'contract', collectionName: 'early_repayment_info' } as const;
      const request = await strict.getDocumentById({ ...place, id: String(context.settlementId) });
      const { contractId, restRent } = request?.content.formData ?? {};
      return { account: { contract: { uniqueId: contractId }, restRent } };
    },
  }),
  { key: 'pricing/EarlyEndRents', page: () => import('./pages/EarlyEndRentListPage') },
  drawnThenShown('pricing/StartingRent', start),
];
