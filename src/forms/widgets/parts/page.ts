import type { ListHandle } from '@/lists/contract';
import type { FieldProps } from './settings';

/** The page that holds the form, if it gave itself to its fields. */
export const pageOf = ({ refData }: FieldProps) => refData._page as Record<string, unknown> | undefined;

/** Such a page finds a field's list under the name of the field. */
export function registerList(props: FieldProps, list: ListHandle | null): void {
  const page = pageOf(props);
  if (page && list) page[props.label] = list;
}
