/*
 * Keeps the product plans that were last read or searched for as productList. Adding a plan only
 * reports success and leaves the list alone, so the plan shows up with the next read.
 */
import { strictData } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

export interface ProductPlan {
  id: string;
  planCode: string;
  planName: string;
  /** A code of the parameter type "productList". */
  product: string;
  /** In months. */
  maxTerm?: number;
  maxAmount?: number;
  /** In percent a year. */
  rate?: number;
  description?: string;
}

/**
 * Read without a body this gives the plans for apiAll, while apiQuery posts its conditions to the
 * same path. Adding uses a path of its own, in the singular.
 */
const PLANS = '/api/param/productplans';

const productManagement = serviceModel('productManagement', { productList: [] as ProductPlan[] }, ({ strict }) => ({
  apiAll: strict(() => strictData<ProductPlan[]>(PLANS), { keep: 'productList' }),
  apiAdd: strict(
    ({ newProductPlan }: { newProductPlan: Omit<ProductPlan, 'id'> }) =>
      strictData<ProductPlan>('/api/param/productplan', { method: 'POST', body: newProductPlan }),
    { say: ['保存成功!', 'Saved'] },
  ),
  apiQuery: strict(
    ({ productPlan }: { productPlan: Partial<ProductPlan> }) =>
      strictData<ProductPlan[]>(PLANS, { method: 'POST', body: productPlan }),
    { keep: 'productList' },
  ),
}));

declare module '@/core/store' {
  interface Models {
    productManagement: ShapeOf<typeof productManagement>;
  }
}

export default productManagement;
