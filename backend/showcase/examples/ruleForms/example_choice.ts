/*
 * Provides one stored choice whose `accountSort` and `accountNo` the check for taken numbers can
 * meet.
 */
import { written } from '@backend/story/records';

export const examples = [written('choice1', { accountSort: '0', accountNo: '6222001001000037' })];
