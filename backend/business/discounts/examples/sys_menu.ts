/*
 * Adds two discount pages to the leases menu: the labels for KEEPERS, their use for staff.
 */
import { menu } from '@backend/exampleData/menus';

const KEEPERS = ['BD', 'BDHead'];

export const examples = menu('menu-leases', [
  ['menu-discounts', ['折扣标签', 'Discount labels'], '', '/quotationManage/discountLabels', KEEPERS],
  ['menu-discount-use', ['折扣标签使用情况', 'Discounts in use'], '', '/quotationManage/discountLabelUse', ['staff']],
]);
