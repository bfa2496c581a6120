/*
 * Draws the page for a table of rates: search, list, and the actions to add, change, delete or
 * bring in several. All tables share it, and the `RateKind` supplies titles, reading and writing.
 * The list comes from `useRows`, and each action that stores something calls `rows.ask` afterwards
 * so that the list is read again. The names of levels or currencies come separately from the
 * store, which is asked for them when the page opens.
 */
import { useEffect, useMemo } from 'react';
import { type Action, adding } from '@/components/Actions';
import { askToDelete } from '@/components/askToDelete';
import { DayBox } from '@/components/DayBox';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { message } from '@/core/notices';
import { dispatch, useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { RowsPage } from '@/lists/rows/RowsPage';
import { inPages, useRows } from '@/lists/rows/useRows';
import { handleShow } from '../../../access/checks';
import { kinds, offeredBy, type Rate, type RateKind } from './kinds';
import { addQuotes, editRate, figure } from './RateDialog';
import { importRates } from './RateImport';
import '../../models/params';

/** The page of one table of rates. */
export const ratePage = (name: keyof typeof kinds) => () => <RatePage kind={kinds[name]} />;

function RatePage({ kind }: { kind: RateKind }) {
  // Kept over renders, so that `useRows` gets the same function until the kind changes.
  const read = useMemo(() => inPages(kind.read), [kind]);
  const rows = useRows(read, { conditions: {}, pageSize: 20 });
  // May still be undefined at the first drawing. `offeredBy` then takes an empty list, and the
  // page can be drawn without names.
  const levels = useStore(({ params }) => params[kind.paramCode]);
  // `void` keeps the promise from being returned, since React takes the return value of an effect
  // for its cleanup function.
  useEffect(() => void dispatch({ type: 'params/getParamItems', paramCode: kind.paramCode }), [kind]);
  const offered = offeredBy(kind, levels);
  // `offered` also holds the disabled levels, so old rates of a level that is no longer valid
  // still show its name. A code that isn't found stands for itself.
  const nameOf = ({ of }: Rate) => offered.find(({ value }) => value === of)?.label ?? of;

  // The deletion itself is handed to `askToDelete`, which runs it as part of the question. The
  // name and the start date tell the user which rate is meant.
  const remove = async (rate: Rate) => {
    const question = trStr('确认删除?', 'Delete it?');
    const isDone = await askToDelete([{ name: nameOf(rate), number: rate.startDate }], question, () =>
      kind.remove(rate),
    );
    // If it was not carried out, there is neither a message nor a reason to read the list again.
    if (!isDone) return;
    message.success(trStr('删除成功', 'Deleted'));
    await rows.ask();
  };
  // Without this right the page only shows rates: the actions above the list and those of each row
  // are both left out.
  const mayEdit = handleShow('param:edit');
  // A series comes in by workbook, the other kinds by a form for one day. The import gets the raw
  // items because it calls `offeredBy` itself; the form gets what is already prepared.
  const several: Action = kind.isSeries
    ? { text: trStr('导入', 'Import'), onClick: () => importRates(kind, levels ?? [], rows.ask) }
    : { text: trStr('批量增加', 'Add several'), onClick: () => addQuotes(kind, offered, rows.ask) };
  // The undefined rate is what makes `editRate` add instead of change.
  const add = adding(() => editRate(kind, offered, undefined, rows.ask));
  // Used by the table and by the cards. The cards pick titles by position, the value from the
  // first entry and the change from the second, so a new order here needs a change there too.
  const columns = [
    ['value', trStr(...kind.value), ({ value }: Rate) => figure(value)],
    ['amplitude', trStr('幅度', 'Change'), ({ amplitude }: Rate) => figure(amplitude)],
    ['adjustmentRatio', trStr('调整比例（%）', 'Change (%)'), ({ adjustmentRatio }: Rate) => figure(adjustmentRatio)],
  ] as const;
  // The search follows the kind: a series is searched by a span of days, with `endDate` as its
  // end, the others by a single day, because their `read` takes no end. Each search starts again
  // at page 1, as the page reached before may not exist in the new result.
  return (
    <RowsPage<Rate>
      name={trStr(...kind.title)}
      actions={mayEdit ? [several, add] : undefined}
      search={
        <SearchBoxes
          boxes={[
            {
              name: 'of',
              label: trStr(...kind.of),
              options: offered.map(({ value, label }) => ({ value, label })),
            },
            kind.isSeries
              ? { name: 'startDate', until: 'endDate', label: trStr('启用日期', 'Start date') }
              : {
                  name: 'startDate',
                  label: trStr('启用日期', 'Start date'),
                  control: <DayBox label={trStr('启用日期', 'Start date')} />,
                },
          ]}
          onSearch={(conditions) => rows.ask({ currentPage: 1, conditions })}
        />
      }
      rows={rows}
      nothing={
        <Nothing>
          {rows.isSearched
            ? trStr('没有符合条件的利率', 'No rate fits the search')
            : trStr('还没有利率', 'There are no rates yet')}
        </Nothing>
      }
      columns={[
        { key: 'index', title: trStr('序号', 'No.'), width: 64, align: 'right', render: (_, __, at) => at + 1 },
        { key: 'of', title: trStr(...kind.of), width: 200, render: (_, rate) => nameOf(rate) },
        ...columns.map(([key, title, render]) => ({
          key,
          title,
          width: 136,
          align: 'right' as const,
          // The table passes the cell value first and the rate second, while the functions in
          // `columns` take only the rate.
          render: (_: unknown, rate: Rate) => render(rate),
        })),
        { key: 'startDate', title: trStr('启用日期', 'Start date'), width: 120, dataIndex: 'startDate' },
        { key: 'description', title: trStr('说明', 'Remark'), isFilling: true, dataIndex: 'description' },
      ]}
      drawnFrom={[rows.rows, levels]}
      card={(rate) => ({
        name: nameOf(rate),
        lines: [
          { text: rate.startDate, label: columns[0][1], value: figure(rate.value) },
          { text: rate.description, label: columns[1][1], value: figure(rate.amplitude) },
        ],
      })}
      operations={
        mayEdit
          ? (rate) => [
              { text: trStr('修改', 'Edit'), onClick: () => editRate(kind, offered, rate, rows.ask) },
              { text: trStr('删除', 'Delete'), kind: 'refusal', onClick: () => remove(rate) },
            ]
          : undefined
      }
    />
  );
}
