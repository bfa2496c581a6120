/*
 * Shows collateral across projects, where entries can be opened but not added or removed. The
 * dialog's code is imported when a row is first opened.
 */
import type { ListHandle, ListRoute, ListRow } from '@/lists/contract';

/**
 * No project is passed, so the dialog takes projectUniqueId from the row's own data.
 */
const open = async ({ id, content }: ListRow, list: ListHandle) =>
  (await import('./CollateralDialog')).openCollateral({
    id,
    collateral: content?.formData,
    onSaved: () => void list.onQuery({ pageFlag: true }),
  });

export const lists: ListRoute[] = [
  {
    path: '/Lease/CollateralList',
    title: ['担保品', 'Collateral'],
    list: 'collateralQuery',
    service: 'assets',
    link: { column: 'commodityNum', opens: open },
    handlers: { onClickTableItem: (list, row) => open(row as ListRow, list) },
    // Each belongs to a project, where it is added and removed.
    hide: ['add', 'remove', 'selection', 'operations'],
  },
];
