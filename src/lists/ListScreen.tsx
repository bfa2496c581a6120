/*
 * Turns a row of settings into a list screen: the row and the query of the location become the
 * props of `QueryList`, drawn bare or within a `PhoneScreen`. One ref to the list ties it
 * together: the row's handlers receive the list through it, and the navigation hook queries
 * through it again.
 */
import { mapValues } from 'lodash-es';
import { type ComponentType, type RefObject, useEffect, useMemo, useRef } from 'react';
import { PhoneScreen } from '@/components/PhoneScreen';
import { usePhone } from '@/core/device';
import { currentRoute, onNavigation } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import type { ListPart, ListRoute, QueryListHandle, QueryListProps } from './contract';
import { QueryList } from './QueryList';
import { GOES_ON } from './view/ListButtons';

/**
 * `selection` and `unusedSelection` write the same prop, so where a row names both, the later one
 * in its `hide` wins.
 */
const HIDES: Record<ListPart, Partial<QueryListProps>> = {
  add: { noAddButton: true },
  remove: { noRemoveButton: true },
  selection: { hideSelection: true },
  unusedSelection: { hideSelection: 'unused' },
  index: { hideIndexColumn: true },
  operations: { hideOperationColumn: true },
  info: { hideTableAlert: true },
};

type Query = ScreenProps['location']['query'];

interface Props extends ScreenProps {
  row: ListRoute;
}

/** The screen of a list that is only settings. */
export function ListScreen({ row, location: { query } }: Props) {
  const list = useRef<QueryListHandle>(null);
  // The ref keeps its identity, so it needs no place among the dependencies. A `condition` given
  // as a function is computed again only when the row or the query changes.
  const settings = useMemo(() => settingsOf(row, query, list), [row, query]);
  useNewestRows(list, Boolean(row.record));
  const isScreen = usePhone() && row.isScreenOnPhone;
  const rows = <QueryList ref={list} {...settings} />;
  return isScreen ? <PhoneScreen title={trStr(...row.title)}>{rows}</PhoneScreen> : rows;
}

/** Records that have a screen of their own are changed there: whoever comes back from it finds them as they are now. */
export function useNewestRows(list: RefObject<QueryListHandle | null>, isWanted: boolean): void {
  useEffect(() => {
    if (!isWanted) return;
    const own = currentRoute();
    let isAway = false;
    return onNavigation(({ pathname }) => {
      // `isAway` still tells of the navigation before, so it is set after this check: from /a to
      // /b nothing is asked, back to /a the page on show is queried again. A list that hasn't
      // searched yet is left alone.
      if (isAway && pathname === own && list.current?.searched) void list.current.onQuery({ pageFlag: true });
      isAway = pathname !== own;
    });
  }, [list, isWanted]);
}

/**
 * Each call makes a new component type, so calling it during a render would mount the list anew
 * and lose its search and page.
 */
export const listScreenOf =
  (row: ListRoute): ComponentType<ScreenProps> =>
  (props) => <ListScreen row={row} {...props} />;

function settingsOf(row: ListRoute, query: Query, list: { current: QueryListHandle | null }): QueryListProps {
  const from = <T,>(setting: T | ((query: Query) => T) | undefined): T | undefined =>
    typeof setting === 'function' ? (setting as (query: Query) => T)(query) : setting;
  const { search } = row;
  // Later spreads win: `row.props` overrides the handlers, the hidden parts and the settings above
  // them.
  return {
    queryCode: row.list,
    code: row.form,
    recordPath: row.record,
    serviceName: row.service ?? 'archive',
    readonlyPage: row.readonly,
    single: row.single,
    isToChooseFrom: Boolean(row.handlers?.[GOES_ON]),
    link: row.link,
    // Computed anew at every reset: "this month" is another one tomorrow.
    initFormData: typeof search === 'function' ? () => search(query) : search,
    condition: from(row.condition),
    appendData: from(row.values),
    ...Object.assign({}, ...(row.hide ?? []).map((part) => HIDES[part])),
    ...mapValues(
      row.handlers,
      (handler) =>
        (...given: unknown[]) =>
          list.current && handler(list.current, ...given),
    ),
    ...from(row.props),
  };
}
