import type { StoredQuery } from '@backend/server/contract';
import { query as portfolio } from './contract_loan_info_res.portfolioQuery';

/** One loan as it stood when a month ended. */
export const query: StoredQuery = ({ activationUniqueId, reportingDate }, call) => {
  const rows = portfolio({ 'queryFormData.period': reportingDate }, call);
  return Array.isArray(rows) ? rows.filter(({ id }) => id === activationUniqueId) : rows;
};
