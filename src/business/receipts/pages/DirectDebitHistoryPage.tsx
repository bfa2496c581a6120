/*
 * Lists the direct debit changes of the one account whose id stands in the address. A lookup on
 * that account has to answer first; until it gives a value, its unanswered state takes the place
 * of the list. The list then starts with the account id in its search form.
 */
import { ImportOutlined } from '@ant-design/icons';
import { Button } from 'antd';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { QueryList } from '@/lists/QueryList';
import { MANAGEMENT } from '../directDebit';
import { getInitDDCustomer } from '../verificationService';

/** Who has changed the direct debits of an account, and when. */
export default function DirectDebitHistoryPage({ location }: ScreenProps) {
  const { accountId = '' } = location.query;
  // The value serves only as a gate here: nothing of it is passed on to the list.
  const begun = useLookUp(accountId, () => getInitDDCustomer(accountId, []));
  if (!begun.value) return <Unanswered {...begun} />;
  return (
    <QueryList
      queryCode="clientVersionHisorydd"
      serviceName="customer"
      noAddButton
      noRemoveButton
      hideOperationColumn
      single
      initFormData={{ accountId }}
      wrapButtons={(buttons) => [
        ...buttons,
        <Button key="back" icon={<ImportOutlined />} onClick={() => navigate(MANAGEMENT)}>
          {trStr('返回', 'Back')}
        </Button>,
      ]}
    />
  );
}
