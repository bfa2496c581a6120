import type { StoredQuery } from '@backend/server/contract';
import { limitInformation } from '../limitReports';

/** The credit report behind the contracts that secure a limit. */
export const query: StoredQuery = ({ limitId }, call) => limitInformation(call, limitId);
