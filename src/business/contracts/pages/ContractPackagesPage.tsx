/*
 * Lists the contract packages, newest answer of the server first to last, and opens, searches and
 * deletes them. The list is read as a whole through the store and narrowed by name in the browser.
 * A package opens in a dialog that reads it again by its id and leads on to the page of a single
 * contract. Table and cards draw on the same helpers, so that both show the same figures.
 */
import { useCallback } from 'react';
import { askToDelete } from '@/components/askToDelete';
import { Dialog } from '@/components/Dialog';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { StateMark } from '@/components/StateMark';
import { openDialog } from '@/core/dialogs';
import { navigate } from '@/core/routing/navigation';
import { dispatch } from '@/core/store';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import { NameLink, RowsPage, RowsView } from '@/lists/rows/RowsPage';
import { inPages, type ReadRows, useRows } from '@/lists/rows/useRows';
import '../models/contractPackage';
import type { ContractPackage } from '../packages';

/**
 * The server is asked for all packages, and the name is compared here, with upper and lower case
 * told apart. Without a search `name` is empty, which every name includes. The order is turned
 * round, so the package that the server lists last stands first.
 */
const read = inPages<ContractPackage>(async ({ name = '' }) =>
  (await dispatch({ type: 'contractPackage/apiGetAll' })).filter((one) => one.name.includes(name)).toReversed(),
);

const open = (contracts: ContractPackage) =>
  openDialog((close) => <ContractsDialog contracts={contracts} close={close} />);

/** Contracts that were drawn up together, for one deal. */
export default function ContractPackagesPage() {
  const rows = useRows(read, { conditions: {}, pageSize: 20 });
  // The rows are read again after a deletion that went through; when the user declines, the list
  // stays as it is.
  const remove = async (one: ContractPackage) => {
    const isDone = await askToDelete(
      [{ name: one.name }],
      trStr('确定删除该合同包吗？其中的合同会保留。', 'Delete this package? Its contracts stay.'),
      () => dispatch({ type: 'contractPackage/apiDelete', contractPackageId: one.contractPackageId }),
    );
    if (isDone) await rows.ask();
  };
  // Contracts filled in out of all in the package: with three contracts, two of them filled in, it
  // gives `2 / 3`.
  const written = ({ contracts }: ContractPackage) =>
    `${contracts.filter(({ isFilledIn }) => isFilledIn).length} / ${contracts.length}`;
  return (
    <RowsPage<ContractPackage>
      name={trStr('合同包', 'Contract packages')}
      search={
        <SearchBoxes
          boxes={[{ name: 'name', label: trStr('合同包名称', 'Package') }]}
          onSearch={(conditions) => rows.ask({ currentPage: 1, conditions })}
        />
      }
      rows={rows}
      nothing={
        <Nothing>
          {rows.isSearched
            ? trStr('没有符合条件的合同包', 'No package fits the search')
            : trStr('还没有合同包，可在合同模板包中生成', 'None yet: template packages make them')}
        </Nothing>
      }
      columns={[
        {
          key: 'name',
          title: trStr('合同包名称', 'Package'),
          isFilling: true,
          // The name is a link in the table; on a card the tap does the same through `onTap`.
          render: (_, one) => <NameLink onClick={() => void open(one)}>{englishIfKnown(one.name)}</NameLink>,
        },
        {
          key: 'written',
          title: trStr('已填写', 'Filled in'),
          width: 120,
          align: 'right',
          render: (_, one) => written(one),
        },
        { key: 'createdTime', title: trStr('生成日期', 'Drawn up'), width: 144, render: (_, one) => dayIn(one) },
      ]}
      card={(one) => ({
        name: englishIfKnown(one.name),
        lines: [{ text: dayIn(one), label: trStr('已填写', 'Filled in'), value: written(one) }],
        onTap: () => void open(one),
      })}
      operations={(one) => [
        { text: trStr('查看', 'Open'), onClick: () => void open(one) },
        { text: trStr('删除', 'Delete'), kind: 'refusal', onClick: () => remove(one) },
      ]}
    />
  );
}

/**
 * Keeps the first ten characters, which are the day when the time begins with year, month and day.
 * Without a time the cell stays empty.
 */
const dayIn = ({ createdTime = '' }: ContractPackage) => createdTime.slice(0, 10);

type Contract = ContractPackage['contracts'][number];

/**
 * Takes just the id and the name from the row. The contracts come from the server, so those filled
 * in since the list was read show their present state.
 */
function ContractsDialog({
  contracts: { contractPackageId, name },
  close,
}: {
  contracts: ContractPackage;
  close: () => void;
}) {
  // `useCallback` keeps this the same function from one render to the next, as long as the package
  // is the same; `useRows` is thus not handed a new reader each time.
  const readRows = useCallback<ReadRows<Contract>>(async () => {
    const { contracts } = await dispatch({ type: 'contractPackage/apiGetContractPackage', contractPackageId });
    // The reader ignores conditions and page and returns everything at once, so the count is the
    // length of the list.
    return { dataArray: contracts, count: contracts.length };
  }, [contractPackageId]);
  // The large page size goes with a reader that doesn't divide its rows into pages.
  const rows = useRows(readRows, { conditions: {}, pageSize: 1000 });
  const edit = ({ id }: Contract) => {
    // Closed before the page changes, so that the dialog doesn't stay open over the contract.
    close();
    navigate('/Contract/record', { id });
  };
  // Used by the table and by the cards, so that a contract has the same mark in both.
  const state = ({ isFilledIn }: Contract) =>
    isFilledIn ? (
      <StateMark kind="good">{trStr('已填写', 'Filled in')}</StateMark>
    ) : (
      <StateMark kind="running">{trStr('未填写', 'Not yet')}</StateMark>
    );
  return (
    <Dialog size="form" open title={englishIfKnown(name)} onCancel={close} footer={null}>
      <RowsView<Contract>
        rows={rows}
        isWhole
        nothing={<Nothing isInside>{trStr('该合同包中没有合同', 'There are no contracts in it')}</Nothing>}
        columns={[
          {
            key: 'name',
            title: trStr('合同名称', 'Contract'),
            isFilling: true,
            // A contract without a name is shown by its id, so that there is still something to
            // click on.
            render: (_, row) => <NameLink onClick={() => edit(row)}>{englishIfKnown(row.name ?? row.id)}</NameLink>,
          },
          { key: 'isFilledIn', title: trStr('填写状态', 'State'), width: 144, render: (_, row) => state(row) },
        ]}
        card={(row) => ({
          name: englishIfKnown(row.name ?? row.id),
          state: state(row),
          lines: [],
          onTap: () => edit(row),
        })}
      />
    </Dialog>
  );
}
