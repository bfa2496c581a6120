import { cloneDeep } from 'lodash-es';
import { useEffect, useRef } from 'react';
import { findPropToFunc, findPropToValue } from '@/core/expressions';
import type { QueryListHandle, QueryListProps } from '@/lists/contract';
import type { DashboardProps } from '@/lists/dashboards';
import { QueryList } from '@/lists/QueryList';

/** How much stands in each class, for the search of the list below. */
export default function FiveClassSelection(props: DashboardProps) {
  const queryListRef = useRef<QueryListHandle>(null);
  const component = { props, queryListRef };
  const settings = cloneDeep(props.componentConfig?.queryListProps ?? {}) as Partial<QueryListProps>;
  const searched = JSON.stringify(props.formData);
  const last = useRef(searched);
  useEffect(() => {
    if (last.current === searched) return;
    last.current = searched;
    void queryListRef.current?.onQuery();
  }, [searched]);
  return (
    <QueryList
      ref={queryListRef}
      noAddButton
      noRemoveButton
      hideSelection
      {...findPropToFunc(findPropToValue(settings, component), component)}
      queryCode="fiveClassSelection"
    />
  );
}
