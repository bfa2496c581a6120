/** What the areas draw their panels of the home page with. */
import { strictRequest } from '@/core/request';
import { englishNameIn } from '@/core/utilsI18n';
import type { Few } from './table';

export { getLimitCondition, getRepaymentCondition } from '../homeData';
export { Figures } from './Figures';
export { InLine, More, Panel } from './Panel';
export { type Column, FewRows, type Rows, RowsPanel } from './RowsPanel';
export type {
  DueRow,
  FailedPayment,
  Few,
  LimitCondition,
  LimitRow,
  LimitTotals,
  ProjectRow,
  RepaymentCondition,
} from './table';
export { useFresh } from './useFresh';

/** The customer in the user's language. */
export const customerOf = (row: { custName?: string }): string => englishNameIn(row, 'custName') ?? row.custName ?? '';

const FIRST = 5;

/** For lists that are read as a whole. */
export const firstOf = <R>(rows: readonly R[]): Few<R> => ({ rows: rows.slice(0, FIRST), total: rows.length });

/** The answer of the server to a panel. */
export const homeAnswer = <T>(panel: string): Promise<T> => strictRequest<T>(`/api/archive/home/${panel}`);
