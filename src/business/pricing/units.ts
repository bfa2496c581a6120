import { filledThenShown } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    specialPriceApplyId?: string;
  }
}

export const units = filledThenShown('pricing/SpecialPrice', {
  form: 'specialPriceApply',
  service: 'credit',
  document: 'specialPriceApplyId',
  from: { custId: 'custId', limitId: 'limitId' },
});
