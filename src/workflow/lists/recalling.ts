import { ask } from '@/core/notices';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { Row } from './row';

/** Takes back what the user sent on last; what became of it stands on a page of its own. */
export async function recall({ contextId }: Row): Promise<void> {
  const isWanted = await ask({
    title: trStr('您确认追回该数据吗？', 'Take this task back?'),
    okButtonProps: { danger: true },
  });
  if (isWanted) await dispatch({ type: 'taskguide/bringBack', taskGuideContextId: contextId, context: {}, param: {} });
}

export const recallOf = (row: Row) => ({ text: trStr('追回', 'Recall'), onClick: () => recall(row) });
