/** What the areas draw their panels of the home page with. */
import { strictRequest } from '@/core/request';
import { englishNameIn } from '@/core/utilsI18n';

export { getLimitCondition, getRepaymentCondition } from '../homeData';
export { Figures } from './Figures';
export { Panel } from './Panel';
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

/** The customer in the user's language. */
export const customerOf = (row: { custName?: string }): string => englishNameIn(row, 'custName') ?? row.custName ?? '';

/** The answer of the server to a panel. */
export const homeAnswer = <T>(panel: string): Promise<T> => strictRequest<T>(`/api/archive/home/${panel}`);
