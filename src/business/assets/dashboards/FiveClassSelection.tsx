/*
 * Shows the sums by class above another list and follows that list's search. The search arrives in
 * `props.formData`, and whenever its content changes the effect queries this list again through
 * the ref.
 */
import { cloneDeep } from 'lodash-es';
import { useEffect, useRef } from 'react';
import { Section } from '@/components/Section';
import { findPropToFunc, findPropToValue } from '@/core/expressions';
import { trStr } from '@/core/utilsI18n';
import type { QueryListHandle, QueryListProps } from '@/lists/contract';
import type { DashboardProps } from '@/lists/dashboards';
import { QueryList } from '@/lists/QueryList';

/** How much stands in each class, for the search of the list below. */
export default function FiveClassSelection(props: DashboardProps) {
  const queryListRef = useRef<QueryListHandle>(null);
  const component = { props, queryListRef };
  // A deep copy, so that nothing done to the settings here reaches the shared configuration.
  const settings = cloneDeep(props.componentConfig?.queryListProps ?? {}) as Partial<QueryListProps>;
  // Compared as text: a new object with the same values doesn't cause another query.
  const searched = JSON.stringify(props.formData);
  const last = useRef(searched);
  useEffect(() => {
    // `last` starts with the first search, so mounting causes no query from here.
    if (last.current === searched) return;
    last.current = searched;
    void queryListRef.current?.onQuery();
  }, [searched]);
  // The order of the props matters: configured settings may override the flags above them, but not
  // `queryCode`, which comes after.
  return (
    <Section title={trStr('五级分类汇总', 'Sums by class')}>
      <QueryList
        ref={queryListRef}
        noAddButton
        noRemoveButton
        hideSelection
        hideTableAlert
        isQueryListPopup
        {...findPropToFunc(findPropToValue(settings, component), component)}
        queryCode="fiveClassSelection"
      />
    </Section>
  );
}
