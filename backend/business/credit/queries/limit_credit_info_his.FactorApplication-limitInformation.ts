import type { StoredQuery } from '@backend/server/contract';
import { limitInformation } from '../limitReports';

/** The credit report behind an application for factoring. */
export const query: StoredQuery = ({ LimitUniqueId }, call) => limitInformation(call, LimitUniqueId);
