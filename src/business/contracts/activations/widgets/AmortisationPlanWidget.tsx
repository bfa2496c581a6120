import { RENTS, ScheduleTable } from '@/business/schedules';
import { widget } from '@/engine/frame';

/** How the payout is paid back that the page is about. */
export const AmortisationPlanWidget = widget<never>({
  title: ['放款的还款计划', 'Schedule of a payout'],
  draw: ({ props }) => (
    <ScheduleTable
      kind={RENTS}
      collectionName="contract_loan_info"
      id={String(props.refData.activationUniqueId ?? '')}
      readonlyPage
    />
  ),
  isWide: true,
  labelAbove: true,
  keepsControl: true,
});
