import type { ComponentType } from 'react';
import type { ListPart, ListRoute, QueryListProps } from './contract';
import { QueryList } from './QueryList';

const HIDES: Record<ListPart, Partial<QueryListProps>> = {
  add: { noAddButton: true },
  remove: { noRemoveButton: true },
  selection: { hideSelection: true },
  index: { hideIndexColumn: true },
  operations: { hideOperationColumn: true },
  info: { hideTableAlert: true },
};

/** The screen of a list that is only settings. */
export function listScreenOf(row: ListRoute): ComponentType {
  const settings: QueryListProps = {
    queryCode: row.list,
    code: row.form,
    serviceName: row.service ?? 'archive',
    readonlyPage: row.readonly,
    single: row.single,
    initFormData: row.search,
    appendData: row.values,
    ...Object.assign({}, ...(row.hide ?? []).map((part) => HIDES[part])),
    ...row.props,
  };
  return () => <QueryList {...settings} />;
}
