/*
 * Describes product plans to RegisterPage, which draws the list, the search and the dialog for a
 * new plan from the fields. Neither change, remove nor operations is passed, so plans can be added
 * here but not altered.
 */
import { useEffect } from 'react';
import { dispatch, useStore } from '@/core/store';
import { inPages } from '@/lists/rows/useRows';
import type { ProductPlan } from '../models/productManagement';
import { RegisterPage } from './RegisterPage';
import '../models/params';

/**
 * Also serves the test for a taken planCode, which passes { planCode: value } and so goes to
 * apiQuery; with no conditions apiAll runs.
 */
const read = inPages<ProductPlan>((productPlan) =>
  Object.keys(productPlan).length
    ? dispatch({ type: 'productManagement/apiQuery', productPlan })
    : dispatch({ type: 'productManagement/apiAll' }),
);

/** What the firm offers, with the terms that a deal can have. */
export default function ProductPlanPage() {
  // Can be undefined until the items are loaded; until then the select has no options and the
  // column shows the stored value.
  const products = useStore(({ params }) => params.productList);
  useEffect(() => void dispatch({ type: 'params/getParamItems', paramCode: 'productList' }), []);
  return (
    <RegisterPage<ProductPlan>
      title={['产品方案', 'Product plans']}
      fields={[
        { name: 'planName', title: ['方案名称', 'Plan'], must: true, isSearched: true },
        { name: 'planCode', title: ['方案编号', 'Plan no.'], width: 112, must: true, isKey: true, isSearched: true },
        {
          name: 'product',
          title: ['产品单元', 'Product'],
          width: 136,
          must: true,
          isSearched: true,
          options: (products ?? []).map(({ name, title }) => ({ value: name, label: title })),
        },
        { name: 'maxTerm', title: ['最长期限（月）', 'Longest term (months)'], width: 152, decimals: 0 },
        { name: 'maxAmount', title: ['最高金额', 'Highest amount'], width: 144, decimals: 2 },
        { name: 'rate', title: ['年利率（%）', 'Rate (%)'], width: 112, decimals: 2 },
        { name: 'description', title: ['说明', 'Remark'], width: 240 },
      ]}
      read={read}
      add={(newProductPlan) => dispatch({ type: 'productManagement/apiAdd', newProductPlan })}
    />
  );
}
