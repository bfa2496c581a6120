/** What collectors have worked out for a customer. */
import { asset } from '@backend/business/customers/examples/parts/belongings';
import { type FieldRow, form, list, template, wide } from '@backend/exampleData/templates';

/**
 * The two names at the top are shown only. Situation and plan are what a collector writes, and
 * neither may be left empty.
 */
const WORKBENCH: FieldRow[] = [
  ['CollectorId', '催收员', 'Collector', 'RbacUserSelectWidget', { disabled: true }],
  ['lastModifiedBy', '最近维护人', 'Last changed by', 'InputWidget', { disabled: true }],
  ['situation', '经营和偿债情况', 'Situation', 'TextAreaWidget', { ...wide, must: true }],
  ['plan', '催收方案', 'Plan', 'TextAreaWidget', { ...wide, must: true }],
];

/**
 * The assets come from the customers' collection by a `$match` on the id of the customer whose
 * page is open. The list offers no search, as it already concerns a single customer. The name
 * `AssetsDatailed` is a key, so its spelling has to stay the same wherever it is used.
 */
export const examples = [
  template(
    'collectionWorkbench',
    ['催收方案', 'Plan for a customer'],
    'collection_workbench',
    form(WORKBENCH),
    'payment',
  ),
  template(
    'AssetsDatailed',
    ['资产明细', 'Assets in detail'],
    'customer_assets_info',
    list(asset, {
      search: [],
      searchButtons: [],
      command: JSON.stringify([{ $match: { 'content.formData.customerId': '$$:props.refData.id' } }]),
    }),
    { serviceName: 'customer', category: 'payment' },
  ),
];
