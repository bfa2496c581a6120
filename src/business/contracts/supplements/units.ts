/*
 * Registers the supplementary agreement's form for filling in and for showing.
 */
import { filledThenShown, type UnitPage } from '@/workflow/unitPage';

export const units: UnitPage[] = filledThenShown('contracts/Supplement', {
  form: 'factorSupplement',
  service: 'contract',
  document: 'factorUniqueId',
});
