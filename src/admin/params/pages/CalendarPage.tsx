import { LeftOutlined, RightOutlined } from '@ant-design/icons';
import { Button, Select } from 'antd';
import { type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react';
import { DayBox } from '@/components/DayBox';
import { Field } from '@/components/Fields';
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { Page } from '@/components/Page';
import { ReadFailure } from '@/components/ReadFailure';
import { openRecord } from '@/components/RecordDialog';
import { businessDate } from '@/core/clock';
import dayjs from '@/core/dayjs';
import { message } from '@/core/notices';
import { dispatch, useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { handleShow } from '../../access/checks';
import type { CalendarDay, DayType } from '../types';
import styles from './calendar.module.css';
import '../models/mydate';

type Title = readonly [chinese: string, english: string];

const TYPES: Record<DayType, Title> = {
  0: ['工作日', 'Working day'],
  1: ['节假日', 'Holiday'],
  2: ['周末', 'Weekend'],
};
const typeOf = (type: DayType) => trStr(...TYPES[type]);

const WEEK: readonly Title[] = [
  ['周一', 'Mon'],
  ['周二', 'Tue'],
  ['周三', 'Wed'],
  ['周四', 'Thu'],
  ['周五', 'Fri'],
  ['周六', 'Sat'],
  ['周日', 'Sun'],
];
/** Monday is 0. */
const weekdayOf = (date: string) => (dayjs(date).day() + 6) % 7;

/** How far a key leads from the day that has the focus. */
const STEPS: Record<string, readonly [amount: number, unit: 'day' | 'month']> = {
  ArrowLeft: [-1, 'day'],
  ArrowRight: [1, 'day'],
  ArrowUp: [-7, 'day'],
  ArrowDown: [7, 'day'],
  PageUp: [-1, 'month'],
  PageDown: [1, 'month'],
};

const moved = (date: string, amount: number, unit: 'day' | 'month') =>
  dayjs(date).add(amount, unit).format('YYYY-MM-DD');

/** The business calendar: which days are working days. */
export default function CalendarPage() {
  const [day, setDay] = useState(businessDate);
  const [year, month] = [day.slice(0, 4), day.slice(0, 7)];
  const { hasFailed, retry } = useLookUp(year, () => dispatch({ type: 'mydate/apiMytest', dayInfo: { year } }));
  const days = useStore(({ mydate }) => mydate.listData).filter(({ date }) => date.startsWith(year));
  const shown = days.filter(({ date }) => date.startsWith(month));
  const workingIn = (some: readonly CalendarDay[]) => some.filter(({ holiday }) => holiday === '0').length;
  const isByKey = useRef(false);
  const move = (amount: number, unit: 'day' | 'month') => {
    isByKey.current = true;
    setDay(moved(day, amount, unit));
  };
  const turn = (months: number) => setDay(moved(day, months, 'month'));
  return (
    <Page
      name={trStr('营业日历', 'Calendar')}
      facts={[
        [trStr('本月工作日', 'Working days this month'), shown.length ? workingIn(shown) : '–'],
        [trStr('全年工作日', 'In the year'), days.length ? workingIn(days) : '–'],
      ]}
      actions={[{ text: trStr('今天', 'Today'), onClick: () => setDay(businessDate()) }]}
      parts={
        <div className={styles.months}>
          <Button
            type="text"
            icon={<LeftOutlined />}
            aria-label={trStr('上个月', 'Month before')}
            onClick={() => turn(-1)}
          />
          <h2 aria-live="polite">{dayjs(day).format(trStr('YYYY年M月', 'MMMM YYYY'))}</h2>
          <Button
            type="text"
            icon={<RightOutlined />}
            aria-label={trStr('下个月', 'Next month')}
            onClick={() => turn(1)}
          />
        </div>
      }
    >
      {hasFailed ? (
        <ReadFailure retry={retry} />
      ) : shown.length ? (
        <Month days={shown} day={day} isByKey={isByKey} onMove={move} onChoose={setDay} onChanged={retry} />
      ) : (
        <LoadingRows />
      )}
    </Page>
  );
}

interface MonthProps {
  days: readonly CalendarDay[];
  /** The day that the keyboard is on. */
  day: string;
  /** It takes the focus along, also into a year whose days are still to come. */
  isByKey: { current: boolean };
  onMove: (amount: number, unit: 'day' | 'month') => void;
  onChoose: (day: string) => void;
  onChanged: () => void;
}

function Month({ days, day, isByKey, onMove, onChoose, onChanged }: MonthProps) {
  const grid = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (isByKey.current) grid.current?.querySelector<HTMLElement>(`[data-day="${day}"]`)?.focus();
    isByKey.current = false;
  }, [day, isByKey]);
  const step = (event: KeyboardEvent) => {
    const way = STEPS[event.key];
    if (!way) return;
    event.preventDefault();
    onMove(...way);
  };
  const mayEdit = handleShow('param:edit');
  const first = days[0]?.date ?? day;
  return (
    <div ref={grid} className={styles.grid}>
      {WEEK.map((name) => (
        <span key={name[1]} className={styles.weekday}>
          {trStr(...name)}
        </span>
      ))}
      {days.map((one) => {
        const { date, holiday } = one;
        // A working day needs a word only where the week says otherwise.
        const hasWord = holiday !== '0' || weekdayOf(date) > 4;
        return (
          <button
            key={date}
            type="button"
            data-day={date}
            data-type={holiday}
            className={styles.day}
            style={date === first ? { gridColumnStart: weekdayOf(date) + 1 } : undefined}
            tabIndex={date === day ? 0 : -1}
            disabled={!mayEdit}
            aria-label={`${date} ${typeOf(holiday)}`}
            aria-current={date === businessDate() ? 'date' : undefined}
            onKeyDown={step}
            onClick={() => {
              onChoose(date);
              changeType(one, onChanged);
            }}
          >
            <b>{Number(date.slice(8))}</b>
            {hasWord && <span>{typeOf(holiday)}</span>}
          </button>
        );
      })}
    </div>
  );
}

/** Most holidays take several days. */
const MOST = 31;

function changeType({ date, holiday }: CalendarDay, onSaved: () => void): void {
  openRecord<{ date: string; until: string; holiday: DayType }>({
    title: `${date} ${typeOf(holiday)}`,
    size: 'small',
    initial: { date, until: date },
    async save({ until, holiday: type }) {
      for (let day = date; day <= until; day = moved(day, 1, 'day')) {
        await dispatch({ type: 'mydate/apiUpdate', EditCard: { date: day, holiday: type } });
      }
      message.success(trStr('修改成功！', 'Changed'));
    },
    fields: (
      <>
        <Field
          name="holiday"
          label={trStr('更改类型', 'Change to')}
          rules={[{ required: true, message: trStr('请选择日期类型！', 'Please choose the type of the day') }]}
        >
          <Select options={Object.entries(TYPES).map(([value, label]) => ({ value, label: trStr(...label) }))} />
        </Field>
        <Field
          name="until"
          label={trStr('至', 'Until')}
          rules={[
            { required: true, message: trStr('请选择日期', 'Please choose the day') },
            {
              async validator(_, until?: string) {
                if (until && dayjs(until).diff(date, 'day') >= MOST) {
                  throw new Error(trStr(`一次最多修改${MOST}天`, `${MOST} days at most`));
                }
              },
            },
          ]}
        >
          <DayBox notBefore="date" />
        </Field>
      </>
    ),
    onSaved,
  });
}
