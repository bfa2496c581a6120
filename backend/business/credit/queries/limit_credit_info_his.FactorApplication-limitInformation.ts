import type { StoredQuery } from '@backend/server/contract';
import { limitInformation } from '../limitReports';

/** It says itself who reads none. */
export const callers = 'everybody';

/** The credit report behind an application for factoring. */
export const query: StoredQuery = ({ LimitUniqueId }, call) => limitInformation(call, LimitUniqueId);
