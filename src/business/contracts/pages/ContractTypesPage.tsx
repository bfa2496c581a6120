/*
 * Sets up the register of contract types, with a name, a code and a remark for each. The shared
 * register page gets the fields and four callbacks, and those reach the stored types through
 * dispatch. Searching happens here, on the full list, and not in the request.
 */
import { RegisterPage } from '@/admin/params/pages/RegisterPage';
import { dispatch } from '@/core/store';
import { englishIfKnown } from '@/core/utilsI18n';
import { inPages } from '@/lists/rows/useRows';
import '../models/contractType';
import type { ContractType } from '../packages';

/**
 * Both conditions must hold, and upper and lower case count. A condition left out is an empty
 * string and lets each type through.
 */
const read = inPages<ContractType>(async ({ code = '', name = '' }) =>
  (await dispatch({ type: 'contractType/apiGetAll' })).filter(
    (type) => type.code.includes(code) && type.name.includes(name),
  ),
);

/** The kinds of contracts that the firm signs. */
export default function ContractTypesPage() {
  return (
    <RegisterPage<ContractType>
      title={['合同类型', 'Contract types']}
      fields={[
        {
          name: 'name',
          title: ['类型名称', 'Type'],
          must: true,
          isSearched: true,
          show: ({ name }) => englishIfKnown(name),
        },
        { name: 'code', title: ['类型编码', 'Code'], width: 160, must: true, isKey: true, isSearched: true },
        { name: 'description', title: ['说明', 'Remark'], width: 480 },
      ]}
      read={read}
      add={(obj, once) => dispatch({ type: 'contractType/apiAdd', obj, once })}
      change={(obj) => dispatch({ type: 'contractType/apiUpdate', obj })}
      remove={({ id }) => dispatch({ type: 'contractType/apiDelete', id })}
      mayEdit
    />
  );
}
