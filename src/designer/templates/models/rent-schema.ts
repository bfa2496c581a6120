/*
 * Builds the shared model over archive schemas under the name 'rent-schema' and makes its shape
 * known to the store's types.
 */
import type { ShapeOf } from '@/core/store/serviceModel';
import { schemaTypes } from '../schemaModels';

const schemas = schemaTypes('rent-schema');

declare module '@/core/store' {
  interface Models {
    'rent-schema': ShapeOf<typeof schemas>;
  }
}
export default schemas;
