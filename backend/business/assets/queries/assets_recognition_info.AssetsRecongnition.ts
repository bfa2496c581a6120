/*
 * Turns the records of a process into rows that hold both classes and, if asked, keeps those that
 * differ.
 */
import type { StoredQuery } from '@backend/server/contract';
import { severalOf } from '@backend/workflow/several';
import { CLASSIFIED, rowOf } from '../recognitions';

/** The assets of one process. */
export const query: StoredQuery = (values, { store }) => {
  const rows = severalOf(store, CLASSIFIED, values['props.refData.procInstId']).map((one) => rowOf(store, one));
  // A loan without an earlier class, or not yet classified, doesn't count as changed.
  return (
    values['props.refData.isChangedOnly'] === true
      ? rows.filter(
          ({ lastRiskType, riskResultCur }) => lastRiskType && riskResultCur && lastRiskType !== riskResultCur,
        )
      : rows
  ).map((row) => ({ ...row }));
};
