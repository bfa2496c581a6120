import type { Few } from '@/home/panels/table';

const FIRST = 5;

/** What a panel of the home page shows of a list. */
export const few = <R>(rows: readonly R[]): Few<R> => ({ rows: rows.slice(0, FIRST), total: rows.length });
