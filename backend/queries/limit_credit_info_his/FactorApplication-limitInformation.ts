import type { StoredQuery } from '../../contract';
import { limitInformation } from '../../workflow/limitReports';

/** The credit report behind an application for factoring. */
export const query: StoredQuery = ({ LimitUniqueId }, call) => limitInformation(call, LimitUniqueId);
