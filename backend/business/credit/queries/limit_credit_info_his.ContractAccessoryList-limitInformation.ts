import type { StoredQuery } from '@backend/server/contract';
import { limitInformation } from '../limitReports';

/** It says itself who reads none. */
export const callers = 'everybody';

/** The credit report behind the contracts that secure a limit. */
export const query: StoredQuery = ({ limitId }, call) => limitInformation(call, limitId);
