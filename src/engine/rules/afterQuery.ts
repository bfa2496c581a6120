import { cloneDeep } from 'lodash-es';
import type { ListHandle, ListRow, PageRecord } from '@/lists/contract';
import { findRule, loadRules } from './plugins';

/** The rows of a query after the functions that the list's schema names, and after the one that its owner gave. */
export async function afterQuery(
  list: Pick<ListHandle, 'props' | 'state'>,
  rows: ListRow[],
  page?: PageRecord,
): Promise<ListRow[]> {
  const steps = [() => runNamed(list as ListHandle, rows), async () => list.props.afterQuery?.(current, page)];
  let current = rows;
  for (const step of steps) {
    try {
      current = (await step()) ?? current;
    } catch (error) {
      console.error('调用afterQuery时出错！', error);
    }
  }
  return current;
}

/** Every function gets the rows as the server sent them; the last answer counts. */
async function runNamed(component: ListHandle, response: ListRow[]): Promise<ListRow[] | undefined> {
  const entries = component.state.schema?.listSchema?.afterQuery ?? [];
  if (entries.length) await loadRules();
  let answer: ListRow[] | null | undefined;
  for (const entry of entries) {
    answer = await findRule('afterQuery', entry.function)?.({ component, response, afterQuery: cloneDeep(entry) });
  }
  return answer ?? undefined;
}
