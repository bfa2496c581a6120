import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import type { QueryListHandle } from '@/lists/contract';
import { downloadAdvice, previewAdvice, type Range } from '../advices';
import type { Advice } from '../records';

const column = (bring: (advice: Advice) => Promise<unknown>) =>
  actionsColumn(150, (row: Advice) => [{ text: trStr('付款通知书', 'Advice'), onClick: () => bring(row) }]);

/** The payments that were searched for when the rows on show were found. */
export const rangeOf = (list: QueryListHandle | null): Range => {
  const { activationNoStart, activationNoEnd } = list?.searched ?? {};
  return { activationNoStart, activationNoEnd };
};

/** Brings the advice of a row, made anew. */
export const adviceColumn = (list: () => QueryListHandle | null) =>
  column((advice) => downloadAdvice(advice, rangeOf(list())));

/** The same in choosers, where an advice that was made before is brought as it is. */
export const previewColumn = (range: () => Range) => column((advice) => previewAdvice(advice, range()));
