/** The dictionaries: short lists of codes and labels that the screens of access control choose from. */
import { paths } from '@/core/paths';
import { result, value } from '../calls';
import { type Call, ok, type Routes } from '../contract';

export const callers = { others: 'staff' };

export const routes: Routes = {
  [`GET ${paths.dictionary}`]: (call: Call) => dictionary(call, value(call, 'code')),
  // The ranges that a role's data can have belong to the types of groups.
  [`GET ${paths.roleScopes}`]: (call: Call) => dictionary(call, 'role_scope'),
};

function dictionary({ store }: Call, code: string) {
  const found = store.all('sys_dict').find(({ content }) => content.formData.code === code);
  return found ? ok({ ...found.content.formData, id: found.id }) : result('FAILURE');
}
