import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { receivablesIn } from '../claims';

/** What is owed on the agreements of a case. */
export const query: StoredQuery = ({ singleFactorProtocolCodes }, call) =>
  receivablesIn(call.store, [singleFactorProtocolCodes].flat().map(String), dayjs(call.now()).format('YYYY-MM-DD'));
