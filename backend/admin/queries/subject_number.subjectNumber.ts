import type { StoredQuery } from '@backend/server/contract';
import { sameValues } from '@backend/store/sameValues';

/** Who has a general-ledger account. */
export const query: StoredQuery = ({ subjectNumber, thirdAndICC }) => sameValues({ subjectNumber, thirdAndICC });
