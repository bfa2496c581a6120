/*
 * Registers the start page for the approval of instalment schedules.
 */
import { startPage } from '@/workflow/start/startPage';

export default [startPage('gradationDeliverApprovall', ['分期还款计划审批', 'Instalment schedules'])];
