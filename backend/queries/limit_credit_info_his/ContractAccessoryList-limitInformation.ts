import type { StoredQuery } from '../../contract';
import { limitInformation } from '../../workflow/limitReports';

/** The credit report behind the contracts that secure a limit. */
export const query: StoredQuery = ({ limitId }, call) => limitInformation(call, limitId);
