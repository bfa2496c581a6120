/*
 * Creates the liborRate store model through interestRateModel and adds its shape to Models.
 */
import type { ShapeOf } from '@/core/store/serviceModel';
import { interestRateModel } from '../rateModel';

const liborRate = interestRateModel('liborRate');

declare module '@/core/store' {
  interface Models {
    liborRate: ShapeOf<typeof liborRate>;
  }
}

export default liborRate;
