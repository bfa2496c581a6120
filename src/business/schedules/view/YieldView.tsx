import { Unanswered } from '@/components/lookUp';
import type { RentSchedule } from '../records';
import { ScheduleFigures } from './Figures';
import { type ScheduleSource, useSchedule } from './useSchedule';

type Props = ScheduleSource | { schedule: Partial<RentSchedule> };

/** What the schedule of a record yields, with its cash flow; or that of a schedule which the page has. */
export default function YieldView(props: Props) {
  return 'schedule' in props ? <ScheduleFigures schedule={props.schedule} /> : <Stored {...props} />;
}

function Stored(source: ScheduleSource) {
  const { value, ...lookUp } = useSchedule(source);
  return value ? <ScheduleFigures schedule={value} /> : <Unanswered {...lookUp} />;
}
