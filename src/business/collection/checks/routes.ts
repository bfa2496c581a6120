/*
 * Registers the page from which a check after the payout is started.
 */
import { startPage } from '@/workflow/start/startPage';

export default [startPage('afterRentCheckProcess', ['贷后检查', 'Check after the payout'])];
