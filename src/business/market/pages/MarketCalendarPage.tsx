/*
 * Shows the plans of one colleague as a month of marks, together with the list of the chosen day.
 * The chosen day and colleague steer both: the marks are looked up for the month, the list for the
 * day. Adding a plan renews both, while a change within the list only needs the marks asked for
 * again. Desktop and phone arrange the same pieces differently.
 */
import { Button, Select } from 'antd';
import { uniqBy } from 'lodash-es';
import { useState } from 'react';
import { demandItems } from '@/admin/params/paramUtil';
import { adding } from '@/components/Actions';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { MonthGrid, MonthTurner, moved, useCalendarDay, weekdayOf } from '@/components/Month';
import { Foot, Page } from '@/components/Page';
import { PhoneScreen } from '@/components/PhoneScreen';
import { StateMark } from '@/components/StateMark';
import { businessDate } from '@/core/clock';
import { usePhone } from '@/core/device';
import { signedInUser } from '@/core/user';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { usersOfRole } from '@/forms/widgets/parts/people';
import { MarketPlanDayList, stateOf } from '../MarketPlanDayList';
import { openPlan } from '../openPlan';
import { getCounts } from '../plans';
import { type PlanMark, subjectOf } from '../records';
import styles from './marketCalendar.module.css';

/** The plans of one colleague, month by month. */
export default function MarketCalendarPage() {
  const { id: ownId = '', name } = signedInUser().currentUser ?? {};
  const [staffId, setStaffId] = useState(ownId);
  // Counts the additions. It is part of the list's key, so raising it makes React mount the day's
  // list anew.
  const [changes, setChanges] = useState(0);
  const on = useCalendarDay();
  const isPhone = usePhone();
  const month = on.day.slice(0, 7);
  // The key holds the month and not the day, so choosing another day of the same month needs no
  // new answer. Any date of the month will do for `getCounts`.
  const { value: marks = {}, ...lookUp } = useLookUp(`${staffId} ${month}`, () => getCounts(on.day, staffId));
  const staff = useLookUp('staff', salesStaff);
  const add = adding(async () => {
    await openPlan({ day: on.day });
    // `openPlan` does not tell whether anything was saved, so the marks are asked for after each
    // closing.
    lookUp.retry();
    setChanges(changes + 1);
  });
  // Whoever looks at a colleague's plans adds none there.
  const adds = staffId === ownId ? [add] : [];
  const toToday = { text: trStr('今天', 'Today'), onClick: () => on.choose(businessDate()) };

  const parts = (
    <MonthTurner on={on}>
      <LookUpFailure {...lookUp} />
      <LookUpFailure {...staff} />
      <Select
        className={styles.staff}
        prefix={isPhone ? undefined : trStr('员工', 'Colleague')}
        aria-label={trStr('员工', 'Colleague')}
        variant={isPhone ? 'borderless' : 'outlined'}
        value={staffId}
        onChange={setStaffId}
        options={staff.value ?? [{ value: ownId, label: name }]}
      />
    </MonthTurner>
  );
  // Weekdays count from Monday as 0, so 5 and 6 are the weekend. The label names all the plans of
  // a day, also where a phone only draws a dot.
  const grid = (
    <MonthGrid
      on={on}
      isChoice
      isSmall={isPhone}
      cells={weeksOf(month).map((date) => ({
        date,
        ground: weekdayOf(date) > 4 ? 'weekend' : undefined,
        label: marks[date]?.map(subjectOf).join(nameSeparator()),
        content: marks[date] && (isPhone ? <i className={styles.dot} /> : <Marks marks={marks[date]} />),
      }))}
    />
  );
  // A new colleague, day or addition gives a new key, and so a list that keeps no state of the
  // former one.
  const dayList = (
    <MarketPlanDayList key={`${staffId} ${on.day} ${changes}`} day={on.day} staffId={staffId} onChange={lookUp.retry} />
  );

  if (!isPhone) {
    return (
      <Page name={trStr('销售计划', 'Plans')} actions={[toToday, ...adds]} parts={parts} aside={dayList}>
        {grid}
      </Page>
    );
  }
  return (
    <PhoneScreen
      title="销售计划"
      extra={
        <Button type="text" onClick={toToday.onClick}>
          {toToday.text}
        </Button>
      }
    >
      <Page name="" parts={parts} foot={adds.length > 0 && <Foot actions={adds} />}>
        {grid}
        {dayList}
      </Page>
    </PhoneScreen>
  );
}

/** Who keeps plans: the holders of the roles that write the log. */
async function salesStaff() {
  const roles = await demandItems('roleParameter09');
  const users = (await Promise.all(roles.map(({ name }) => usersOfRole(name)))).flat();
  // The user comes first and is kept by `uniqBy`, and so can be chosen without holding any of the
  // roles. Whoever holds two of them is listed once.
  const known = [signedInUser().currentUser, ...users].filter((user) => user?.id);
  return uniqBy(known, 'id').map((user) => ({ value: user?.id ?? '', label: user?.name }));
}

/** The others are counted. */
const MOST = 3;

/**
 * Of five plans three are shown, followed by "2 more".
 */
const Marks = ({ marks }: { marks: readonly PlanMark[] }) => (
  <span className={styles.marks}>
    {marks.slice(0, MOST).map((mark) => (
      <StateMark key={mark.id} kind={stateOf(mark, mark.lastDay)}>
        {subjectOf(mark)}
      </StateMark>
    ))}
    {marks.length > MOST && trStr(`还有 ${marks.length - MOST} 项`, `${marks.length - MOST} more`)}
  </span>
);

/** All days of the weeks that the month has a part in. */
function weeksOf(month: string): string[] {
  // For 2027-04 the month runs from a Thursday to a Friday, so the days go from Monday 2027-03-29
  // to Sunday 2027-05-02: 35 in five weeks.
  const first = `${month}-01`;
  // A month on and a day back finds the last day, however long the month is.
  const last = moved(moved(first, 1, 'month'), -1, 'day');
  const days: string[] = [];
  const end = moved(last, 6 - weekdayOf(last), 'day');
  // Comparing the days as texts works because year, month and day stand in this order with leading
  // zeros.
  for (let day = moved(first, -weekdayOf(first), 'day'); day <= end; day = moved(day, 1, 'day')) days.push(day);
  return days;
}
