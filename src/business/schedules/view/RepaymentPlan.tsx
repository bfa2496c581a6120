/*
 * Lays out the agreed plans and yields of a record next to its schedule. The terms decide which
 * plans appear, so nothing is drawn before they are there. Plans, yields and schedule share one
 * schedule state, and a plan that generates anew reloads it for all of them.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import { openPlans } from '../terms';
import { ProjectIncomeTable } from './Figures';
import PlanTable from './PlanTable';
import { AGREED, SEGMENTS } from './planKinds';
import { Schedule, type ScheduleTableProps } from './ScheduleTable';
import { readTerms } from './terms';
import { useSchedule } from './useSchedule';
import styles from './view.module.css';

/** What was agreed on the terms of a record, beside the schedule that comes of it: for contracts, loans and limits. */
export default function RepaymentPlan(props: ScheduleTableProps) {
  const { collectionName, id } = props;
  // Terms handed in by the page spare the reading. Without an id there is no key to look up.
  const terms = useLookUp(
    id ? `${collectionName} ${id}` : undefined,
    async () => props.record ?? (await readTerms(props)),
  );
  // Has to stay above the early return, since hooks must run in the same order at each render.
  const schedule = useSchedule(props);
  if (!terms.value) return <Unanswered {...terms} />;
  const { value: record } = terms;
  // The record comes after the props, so the plans get the terms that were read where the page
  // gave none.
  const shared = { ...props, record, onGenerated: schedule.reload };
  return (
    <div className={styles.panes}>
      <div className={styles.pane}>
        <Section title={trStr('收益', 'Yields')}>
          <ProjectIncomeTable info={schedule.value?.profit} />
        </Section>
        {openPlans(record).map((plan) =>
          plan === 'agreed' ? (
            <PlanTable key={plan} {...shared} kind={AGREED} />
          ) : (
            <PlanTable key={plan} {...shared} kind={SEGMENTS} />
          ),
        )}
      </div>
      <div className={styles.pane}>
        <Schedule {...props} record={record} schedule={schedule} />
      </div>
    </div>
  );
}
