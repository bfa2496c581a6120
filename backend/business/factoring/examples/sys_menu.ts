/*
 * Puts the entry for suppliers and customers, with its path, under the menu 'menu-customers'.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-customers', [
  ['menu-suppliers', ['供应商与客户', 'Suppliers and customers'], '', '/Customer/suppliers', ['Sales']],
]);
