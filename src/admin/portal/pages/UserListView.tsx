/*
 * Shows the accounts of one customer inside another page. It shares `useAccounts` with the page of
 * all accounts, so rights and operations are the same in both; here the customer is fixed and
 * there is no search.
 */
import { Actions } from '@/components/Actions';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import { NameLink, RowsView } from '@/lists/rows/RowsPage';
import { State, useAccounts } from './useAccounts';

interface Props {
  /** The customer's id. */
  customer: string;
  /**
   * Takes away the button for adding and the operations of the rows. The link on the account still
   * opens it.
   */
  readonly?: boolean;
}

/** Who signs in for a customer, as a part of the customer's page. */
export function UserListView({ customer, readonly }: Props) {
  // With a customer given, `add` goes straight to the form and doesn't ask for one.
  const { rows, add, open, operations } = useAccounts(customer);
  return (
    <Section extra={!readonly && <Actions actions={[add]} />}>
      <RowsView
        rows={rows}
        nothing={<Nothing>{trStr('该客户还没有登录账户', 'Nobody signs in for this customer yet')}</Nothing>}
        columns={[
          { key: 'name', title: trStr('用户姓名', 'Name'), dataIndex: 'name', isFilling: true },
          {
            key: 'account',
            title: trStr('用户账号', 'Account'),
            width: 176,
            // Whether the opened form can be edited depends on the account's own `mayChange`, not
            // on `readonly`.
            render: (_, one) => <NameLink onClick={() => void open(one)}>{one.account}</NameLink>,
          },
          { key: 'telno', title: trStr('联系方式', 'Telephone'), width: 160, dataIndex: 'telno' },
          { key: 'email', title: trStr('邮箱', 'E-mail'), width: 240, dataIndex: 'email' },
          { key: 'state', title: trStr('状态', 'State'), width: 128, render: (_, one) => <State state={one.state} /> },
        ]}
        card={(one) => ({
          name: one.name,
          state: <State state={one.state} />,
          lines: [{ text: one.account, value: one.telno }],
        })}
        operations={readonly ? undefined : operations}
        drawnFrom={[rows.rows]}
      />
    </Section>
  );
}
