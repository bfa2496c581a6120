/** What the work lists are searched by. */
import { useEffect } from 'react';
import type { SearchBox } from '@/components/SearchBoxes';
import { dispatch, useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { Conditions } from '@/lists/rows/useRows';
import '@/admin/params/models/params';

/**
 * `name` identifies the box on screen, `key` is the condition that the query carries.
 */
const FIELDS = [
  { name: 'custName', key: 'procAttr(custName)', label: ['客户名称', 'Customer'] },
  { name: 'processName', key: 'Process.Name', label: ['流程名称', 'Process'] },
  { name: 'creatorName', key: 'procAttr(creator.name)', label: ['发起人', 'Started by'] },
] as const;

/**
 * Renames box values to query keys and passes unknown names through unchanged: { custName: 'A',
 * other: 'B' } becomes { 'procAttr(custName)': 'A', other: 'B' }.
 */
export const conditionsOf = (values: Readonly<Record<string, string>>): Conditions =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => [FIELDS.find((field) => field.name === name)?.key ?? name, value]),
  );

/** The name of a process is chosen; where nobody has set up what there is, it is typed. */
export function useSearchBoxes(): SearchBox[] {
  // Undefined until the parameters have arrived, so the box starts without options and gains them
  // on a later render.
  const items = useStore(({ params }) => params?.ProcessName);
  useEffect(() => {
    void dispatch({ type: 'params/getParamItems', paramCode: 'ProcessName' });
  }, []);
  // The title is what users see, while the short name is what gets searched for.
  const names = items?.map(({ shortName, title }) => ({ value: shortName, label: String(title) }));
  return FIELDS.map(({ name, label }) => ({
    name,
    label: trStr(label[0], label[1]),
    options: name === 'processName' && names?.length ? names : undefined,
  }));
}
