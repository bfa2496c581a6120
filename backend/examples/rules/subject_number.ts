/*
 * One ledger subject, 112201, for receivables from factoring.
 */
import { written } from '../../story/records';

export const examples = [written('ledger1', { subjectNumber: '112201', subjectName: '应收保理款' })];
