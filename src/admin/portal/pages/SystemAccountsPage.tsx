/*
 * Shows accounts as a table, or as cards, with a search above them. `useAccounts` holds the rows
 * and decides what may be done with them; this page only lays them out. A search hands its
 * conditions to `rows.ask`, which has the hook's filter run again from the first page. The names
 * of the search boxes must therefore be those that the filter reads: `account`, `custName` and
 * `state`.
 */
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import type { ScreenProps } from '@/core/routing/routes';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import { NameLink, RowsPage } from '@/lists/rows/RowsPage';
import { STATES, State, useAccounts } from './useAccounts';

/** The accounts of business partners, of one customer if the address names it. */
export default function SystemAccountsPage({ location }: ScreenProps) {
  // The `id` is compared with the `custId` of the accounts. Without one the hook lists the
  // accounts of all customers, and `add` first asks for which customer the new one is.
  const { rows, add, open, operations } = useAccounts(location.query.id);
  return (
    <RowsPage
      name={trStr('客户账户', 'Partner accounts')}
      actions={[add]}
      search={
        <SearchBoxes
          boxes={[
            { name: 'account', label: trStr('账户名', 'Account') },
            { name: 'custName', label: trStr('客户名称', 'Customer') },
            {
              name: 'state',
              label: trStr('状态', 'State'),
              options: Object.entries(STATES).map(([value, [, chinese, english]]) => ({
                value,
                label: trStr(chinese, english),
              })),
            },
          ]}
          onSearch={(conditions) => rows.ask({ currentPage: 1, conditions })}
        />
      }
      rows={rows}
      nothing={
        <Nothing>{rows.isSearched ? trStr('没有符合条件的账户', 'No account fits the search') : undefined}</Nothing>
      }
      columns={[
        {
          key: 'custName',
          title: trStr('客户名称', 'Customer'),
          isFilling: true,
          // Falls back to `custName` when there is no English name to show; the card below does
          // the same.
          render: (_, one) => englishNameIn(one, 'custName') ?? one.custName,
        },
        { key: 'custCode', title: trStr('客户编号', 'Customer no.'), width: 160, dataIndex: 'custCode' },
        {
          key: 'account',
          title: trStr('账户名', 'Account'),
          width: 160,
          // `open` reads the rows again by itself when something was changed, so its promise isn't
          // needed here.
          render: (_, one) => <NameLink onClick={() => void open(one)}>{one.account}</NameLink>,
        },
        { key: 'name', title: trStr('姓名', 'Name'), width: 112, dataIndex: 'name' },
        { key: 'telno', title: trStr('手机号', 'Telephone'), width: 144, dataIndex: 'telno' },
        { key: 'state', title: trStr('状态', 'State'), width: 128, render: (_, one) => <State state={one.state} /> },
      ]}
      card={(one) => ({
        name: englishNameIn(one, 'custName') ?? one.custName,
        state: <State state={one.state} />,
        lines: [{ text: one.account, value: one.name }],
      })}
      operations={operations}
      drawnFrom={[rows.rows]}
    />
  );
}
