/*
 * Lists what the business and the books say, and opens the details of either side. The year and
 * period for last month's end are looked up first and reach the list through `refData`. A new run
 * of the comparison takes its date from the same `lastMonthEnd`, after the user has confirmed it.
 */
import { useRef } from 'react';
import { getFinanceYearAndPeriod, reRunBFCompare } from '@/business/receipts';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { businessDate } from '@/core/clock';
import { getLastMonthLastDay } from '@/core/dateUtil';
import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import { linked } from '@/lists/columnHelpers';
import type { ListRow, QueryListHandle, WrapColumns } from '@/lists/contract';
import { runGuarded } from '@/lists/guardedActions';
import { QueryList } from '@/lists/QueryList';
import { openSide } from '../comparisonDetails';

const lastMonthEnd = () => getLastMonthLastDay(businessDate());

/** The text begins with the year; the period stands behind the next character. */
const periodIn = (text: string | undefined) => ({
  year: text?.slice(0, 4) ?? '',
  period: text?.slice(5, 12) ?? '',
});

const bothSides = () =>
  actionsColumn(150, (row) => [
    { text: trStr('业务明细', 'Business side'), onClick: () => openSide('business', row) },
    { text: trStr('财务明细', 'Finance side'), onClick: () => openSide('finance', row) },
  ]);

/**
 * A list with a `businessAmount` column gets links on its amounts. One without that key gets an
 * extra column with both actions at its end, so the details stay within reach.
 */
const wrapColumns: WrapColumns = (columns, { component }) => {
  const opens = (side: 'business' | 'finance') => (row: ListRow) => openSide(side, row);
  // Stored lists call their columns as they like.
  if (!columns.some(({ key }) => key === 'businessAmount')) return [...columns, bothSides()];
  const business = linked(columns, { column: 'businessAmount', opens: opens('business') }, component);
  // Builds on the columns that the first call returned; starting from `columns` again would lose
  // the business link.
  return linked(business, { column: 'financeAmount', opens: opens('finance') }, component);
};

/** What the business says and what the books say, month by month. */
export default function BusinessFinanceCompareScreen() {
  const list = useRef<QueryListHandle>(null);
  // A failure becomes undefined, from which `periodIn` still makes an object, so the check below
  // lets the screen open. A text such as "2024-007" gives the year "2024" and the period "007".
  const period = useLookUp('period', async () =>
    periodIn(await getFinanceYearAndPeriod({ dateStr: lastMonthEnd() }).catch(() => undefined)),
  );
  if (!period.value) return <Unanswered {...period} />;
  // The run is for a whole month and not for chosen rows, so one empty object is passed where a
  // selection would stand.
  const runBFCompare = () =>
    list.current &&
    runGuarded(
      {
        none: ['', ''],
        asks: ['是否确定重新执行上月对账?', 'Confirm operation'],
        call: () => reRunBFCompare({ accountantDate: lastMonthEnd() }),
        done: ['对账完成', 'Compared'],
      },
      [{}],
      list.current,
    );
  return (
    <QueryList
      ref={list}
      queryCode="businessFinanceCompare"
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideSelection
      wrapColumns={wrapColumns}
      refData={{ loading: false, ...period.value }}
      offered={{ runBFCompare }}
    />
  );
}
