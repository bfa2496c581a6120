/*
 * Describes the banks' columns, search, form check and deletion to RegisterPage, which draws them.
 * Data goes through the bankinfo model: read fetches, add sends a new bank, and the delete
 * operation asks first and then has the rows renewed.
 */
import { askToDelete } from '@/components/askToDelete';
import { dispatch } from '@/core/store';
import { LANDLINE } from '@/core/telephones';
import { trStr } from '@/core/utilsI18n';
import { inPages } from '@/lists/rows/useRows';
import type { Bank } from '../models/bankinfo';
import { RegisterPage } from './RegisterPage';

/**
 * An empty name must not reach apiFind, whose path ends with the name; all banks are read instead.
 */
const read = inPages<Bank>(({ name }) =>
  name ? dispatch({ type: 'bankinfo/apiFind', queryName: name }) : dispatch({ type: 'bankinfo/apiBankAll' }),
);

/** The banks at which accounts are held. */
export default function BankPage() {
  return (
    <RegisterPage<Bank>
      title={['银行管理', 'Banks']}
      fields={[
        { name: 'name', title: ['开户行名称', 'Bank'], must: true, isKey: true, isSearched: true },
        { name: 'code', title: ['银行代码', 'Code'], width: 120 },
        {
          name: 'landline',
          title: ['联系电话', 'Telephone'],
          width: 160,
          format: {
            pattern: LANDLINE,
            otherwise: [
              '输入格式错误，例如：0512-1234567或010-12345678',
              'Please enter a telephone number such as 0512-1234567 or 010-12345678',
            ],
          },
        },
        { name: 'address', title: ['地址', 'Address'], width: 320 },
      ]}
      read={read}
      add={(newBank) => dispatch({ type: 'bankinfo/apiAdd', newBank })}
      operations={({ id, name, code }, renew) => [
        {
          text: trStr('删除', 'Delete'),
          kind: 'refusal',
          async onClick() {
            // Handed over uncalled, so that askToDelete can send the request itself; the rows are
            // renewed only when it resolves to something truthy.
            const remove = () => dispatch({ type: 'bankinfo/apiDelete', deleteId: id });
            if (await askToDelete([{ name, number: code }], undefined, remove)) await renew();
          },
        },
      ]}
    />
  );
}
