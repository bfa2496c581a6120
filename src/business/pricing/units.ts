import { filledThenShown } from '@/workflow/unitPage';

export const units = filledThenShown('pricing/SpecialPrice', {
  form: 'specialPriceApply',
  service: 'credit',
  document: 'specialPriceApplyId',
  from: { custId: 'custId', limitId: 'limitId' },
});
