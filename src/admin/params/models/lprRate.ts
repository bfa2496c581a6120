/*
 * Takes the lprRate store model from interestRateModel and declares its shape in Models.
 */
import type { ShapeOf } from '@/core/store/serviceModel';
import { interestRateModel } from '../rateModel';

const lprRate = interestRateModel('lprRate');

declare module '@/core/store' {
  interface Models {
    lprRate: ShapeOf<typeof lprRate>;
  }
}

export default lprRate;
