/*
 * Makes the `customer-schema` model with `schemaTypes` and declares its shape in the store's
 * `Models`.
 */
import type { ShapeOf } from '@/core/store/serviceModel';
import { schemaTypes } from '../schemaModels';

const schemas = schemaTypes('customer-schema');

declare module '@/core/store' {
  interface Models {
    'customer-schema': ShapeOf<typeof schemas>;
  }
}
export default schemas;
