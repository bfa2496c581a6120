import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { trStr } from '@/core/utilsI18n';
import ScheduleTable from './ScheduleTable';
import { RENTS } from './scheduleKinds';
import styles from './view.module.css';

/** Shows what falls due on a loan. */
export const openSchedule = (loanId: string, name?: string): void =>
  void openDialog((close) => (
    <Dialog size="full" open title={trStr('还款计划', 'Repayment')} footer={null} onCancel={() => close()}>
      <div className={styles.dialog}>
        <ScheduleTable kind={RENTS} id={loanId} collectionName="contract_loan_info" custName={name} readonlyPage />
      </div>
    </Dialog>
  ));
