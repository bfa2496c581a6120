/*
 * Describes institution accounts to RegisterPage as a list of fields, from which that page draws
 * the table, the search and the dialog for a new record. Reading and adding go through store
 * actions. The one operation on a row cancels a valid account after a question and then reads the
 * list again; neither change nor remove is passed, so rows can't be edited or deleted here.
 */
import { StateMark } from '@/components/StateMark';
import { ask } from '@/core/notices';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { inPages } from '@/lists/rows/useRows';
import type { InstitutionAccount } from '../models/institutions';
import { RegisterPage } from './RegisterPage';

/**
 * RegisterPage calls this for the list and also to test whether a typed accountNo is taken; that
 * test passes { accountNo: value }, so it takes the apiSelect branch. Without conditions there are
 * 0 keys and apiAll runs.
 */
const read = inPages<InstitutionAccount>((institutions) =>
  Object.keys(institutions).length
    ? dispatch({ type: 'institutions/apiSelect', institutions })
    : dispatch({ type: 'institutions/apiAll' }),
);

/**
 * The stored value, which is compared with status and given to new accounts, so it must stay
 * untranslated; its label is translated apart.
 */
const VALID = '有效';

/** The accounts that the firm holds at institutions. A cancelled one stays in the list. */
export default function InstitutionPage() {
  const states = [
    { value: VALID, label: trStr('有效', 'Valid') },
    { value: '无效', label: trStr('无效', 'Cancelled') },
  ];
  const institutions = [
    { value: '中国人民银行', label: trStr('中国人民银行', "People's Bank of China") },
    { value: '中国建设银行', label: trStr('中国建设银行', 'China Construction Bank') },
  ];
  return (
    <RegisterPage<InstitutionAccount>
      title={['机构账户', 'Institutions']}
      fields={[
        { name: 'accountName', title: ['账户名称', 'Account'], must: true },
        { name: 'accountNo', title: ['账号', 'Account no.'], width: 216, must: true, isKey: true },
        {
          name: 'institutions',
          title: ['所属机构', 'Institution'],
          width: 216,
          must: true,
          isSearched: true,
          options: institutions,
        },
        {
          name: 'status',
          title: ['机构状态', 'State'],
          width: 112,
          isSearched: true,
          options: states,
          initial: VALID,
          show: ({ status }) => (
            <StateMark kind={status === VALID ? 'good' : 'over'}>
              {states.find(({ value }) => value === status)?.label}
            </StateMark>
          ),
        },
        { name: 'description', title: ['说明', 'Remark'], width: 280 },
      ]}
      state="status"
      read={read}
      add={(newCard) => dispatch({ type: 'institutions/apiAdd', newCard })}
      operations={(account, renew) =>
        account.status === VALID
          ? [
              {
                text: trStr('注销', 'Cancel it'),
                kind: 'refusal',
                async onClick() {
                  if (!(await askToCancel(account))) return;
                  await dispatch({ type: 'institutions/apiCancellation', account });
                  // Runs after the cancellation has been awaited, as an earlier read could still
                  // show the account as valid.
                  await renew();
                },
              },
            ]
          : []
      }
    />
  );
}

const askToCancel = ({ accountName, accountNo }: InstitutionAccount) =>
  ask({
    title: trStr('注销该账户？', 'Cancel this account?'),
    content: (
      <>
        <b>{accountName}</b> {accountNo}
      </>
    ),
    okText: trStr('注销', 'Cancel the account'),
    okButtonProps: { danger: true },
    cancelText: trStr('取消', 'Back'),
    autoFocusButton: 'cancel',
  });
