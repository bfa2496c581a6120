/*
 * Builds the lendingRate store model with the shared interestRateModel and registers its type.
 */
import type { ShapeOf } from '@/core/store/serviceModel';
import { interestRateModel } from '../rateModel';

const lendingRate = interestRateModel('lendingRate');

declare module '@/core/store' {
  interface Models {
    lendingRate: ShapeOf<typeof lendingRate>;
  }
}

export default lendingRate;
