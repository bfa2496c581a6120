import { RENTS, ScheduleTable } from '@/business/schedules';
import type { RecordPartProps } from '@/workflow/unitPage';

/** What is due on the loan that a process is about. */
export default function LoanSchedule(loan: RecordPartProps) {
  return <ScheduleTable kind={RENTS} collectionName="contract_loan_info" {...loan} readonlyPage />;
}
