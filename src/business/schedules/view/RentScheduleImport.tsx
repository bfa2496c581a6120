import { useMemo, useState } from 'react';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import { importAddress } from '../rent';
import { ALGORITHM, type Quotation } from '../terms';
import { ProjectIncomeTable } from './Figures';
import PlanTable from './PlanTable';
import { adjusted } from './planKinds';
import { Schedule } from './ScheduleTable';
import { RENTS, type ScheduleKind } from './scheduleKinds';
import type { UnitProps } from './unit';
import { useSchedule } from './useSchedule';
import styles from './view.module.css';

interface Props extends UnitProps {
  /** The adjustment, and where it is kept. */
  id: string;
  collectionName: string;
  loanId: string;
  loanAmount: number;
  /** The terms of the contract. */
  contract: Quotation;
  readonlyPage?: boolean;
}

/** A workbook may always take the place of what was typed. */
const IMPORTED = { algTemplate: ALGORITHM.imported };

/** How a running contract is repaid after its adjustment: the new terms, typed or from a workbook, and what they come to. */
export default function RentScheduleImport({ id, collectionName, loanId, loanAmount, contract, ...unit }: Props) {
  /** Counts the workbooks: the rows are theirs then. */
  const [imports, setImports] = useState(0);
  const plan = useMemo(() => adjusted(loanId), [loanId]);
  const kind: ScheduleKind = { ...RENTS, generate: undefined, importTo: () => importAddress.adjustment(id) };
  const loan = { ...unit, kind, id: loanId, collectionName: 'contract_loan_info', decidesUnit: true };
  const schedule = useSchedule(loan);
  return (
    <div className={styles.panes}>
      <div className={styles.pane}>
        <Section title={trStr('收益', 'Yields')}>
          <ProjectIncomeTable info={schedule.value?.profit} />
        </Section>
        <PlanTable
          key={imports}
          {...unit}
          kind={plan}
          id={id}
          collectionName={collectionName}
          record={contract}
          loanAmount={loanAmount}
          decidesUnit
          onGenerated={schedule.reload}
        />
      </div>
      <div className={styles.pane}>
        <Schedule {...loan} record={IMPORTED} schedule={schedule} onMade={() => setImports((before) => before + 1)} />
      </div>
    </div>
  );
}
