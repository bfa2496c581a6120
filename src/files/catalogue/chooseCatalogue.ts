import { dispatch, getState } from '@/core/store';
import { mayLose } from '@/core/unsaved';

/** Shows another catalogue, unless the user would rather keep what was typed into the form of this one. */
export async function chooseCatalogue(keys: readonly string[]): Promise<void> {
  if (await mayLose([getState().menuTabs.activeKey])) {
    await dispatch({ type: 'uploadfiles/changeShowId', payload: [...keys] });
  }
}
