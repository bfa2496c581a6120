import { drawnThenShown, filledThenShown, type ProcessRecord, type UnitPage } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    specialPriceApplyId?: string;
    /** "0": the head of division decides alone. */
    toCEO?: '0' | '1';
    /** The analyst of the limit, who hears of its price. */
    CAId?: string;
    /** The price that a customer is to get in place of its label, and that label. */
    assignmentId?: string;
    labelId?: string;
    /** The repayment structure that a single debtor is to get. */
    schemaApplyId?: string;
  }
}

const specialPrice = () => import('./pages/SpecialPriceApplyPage');

export const units: UnitPage[] = [
  drawnThenShown('pricing/SpecialPrice', specialPrice),
  ...filledThenShown('pricing/AssignLabels', {
    form: 'assignLabelsTabulate',
    service: 'rent',
    document: 'assignmentId',
    // Who assigns a label takes its rates; here they are what is decided on.
    refData: async ({ context }) => ({
      isOwnPrice: true,
      ...(await (await import('./assignments')).handedFor(context.custId)),
    }),
  }),
  ...filledThenShown('pricing/SpecialSchema', {
    form: 'specialSchemaApply',
    service: 'rent',
    document: 'schemaApplyId',
    tells: { custName: 'debtorName', custId: 'debtorId' },
  }),
];

export const records: ProcessRecord[] = [
  { keys: ['labelId'], title: ['标准定价标签', 'Standard label'], form: 'priceLabelDetails', service: 'customer' },
];
