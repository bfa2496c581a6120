import type { StoredQuery } from '../../contract';
import { sameValues } from '../../sameValues';

/** Who has a general-ledger account. */
export const query: StoredQuery = ({ subjectNumber, thirdAndICC }) => sameValues({ subjectNumber, thirdAndICC });
