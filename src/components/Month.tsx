import { LeftOutlined, RightOutlined } from '@ant-design/icons';
import { Button } from 'antd';
import { type KeyboardEvent, type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { businessDate } from '@/core/clock';
import dayjs from '@/core/dayjs';
import { trStr } from '@/core/utilsI18n';
import styles from './month.module.css';
import small from './monthOnPhone.module.css';

const WEEK: readonly (readonly [chinese: string, english: string])[] = [
  ['周一', 'Mon'],
  ['周二', 'Tue'],
  ['周三', 'Wed'],
  ['周四', 'Thu'],
  ['周五', 'Fri'],
  ['周六', 'Sat'],
  ['周日', 'Sun'],
];
/** Monday is 0. */
export const weekdayOf = (date: string) => (dayjs(date).day() + 6) % 7;

/** How far a key leads from the day that has the focus. */
const STEPS: Record<string, readonly [amount: number, unit: 'day' | 'month']> = {
  ArrowLeft: [-1, 'day'],
  ArrowRight: [1, 'day'],
  ArrowUp: [-7, 'day'],
  ArrowDown: [7, 'day'],
  PageUp: [-1, 'month'],
  PageDown: [1, 'month'],
};

export const moved = (date: string, amount: number, unit: 'day' | 'month') =>
  dayjs(date).add(amount, unit).format('YYYY-MM-DD');

/** The day that a calendar is on; its month is the one on show. */
export function useCalendarDay() {
  const [day, choose] = useState(businessDate);
  /** The keyboard takes the focus along, also into a month whose days are still to come. */
  const isByKey = useRef(false);
  return { day, choose, isByKey };
}

type CalendarDay = ReturnType<typeof useCalendarDay>;

/** Names the month and turns it; its children stand at the right end. */
export const MonthTurner = ({ on: { day, choose }, children }: { on: CalendarDay; children?: ReactNode }) => (
  <div className={styles.months}>
    <Button
      type="text"
      icon={<LeftOutlined />}
      aria-label={trStr('上个月', 'Month before')}
      onClick={() => choose(moved(day, -1, 'month'))}
    />
    <h2 aria-live="polite">{dayjs(day).format(trStr('YYYY年M月', 'MMMM YYYY'))}</h2>
    <Button
      type="text"
      icon={<RightOutlined />}
      aria-label={trStr('下个月', 'Next month')}
      onClick={() => choose(moved(day, 1, 'month'))}
    />
    {children && <div className={styles.end}>{children}</div>}
  </div>
);

interface Cell {
  date: string;
  /** What is said of the day, for those who don't see it. */
  label?: string;
  /** Working days have none. */
  ground?: 'holiday' | 'weekend';
  /** Stands below the number. */
  content?: ReactNode;
}

interface GridProps {
  on: CalendarDay;
  /** The days of the month, or of all its weeks. */
  cells: readonly Cell[];
  /** The day is there to be chosen, and what belongs to it stands elsewhere. */
  isChoice?: boolean;
  /** For a phone: only a dot has room below the number. */
  isSmall?: boolean;
  disabled?: boolean;
  onPress?: (date: string) => void;
}

/** The days of a month under those of the week; arrow keys lead from one to another. */
export function MonthGrid({ on, cells, isChoice, isSmall, disabled, onPress }: GridProps) {
  const { day, choose, isByKey } = on;
  const grid = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (isByKey.current) grid.current?.querySelector<HTMLElement>(`[data-day="${day}"]`)?.focus();
    isByKey.current = false;
  }, [day, isByKey]);
  const step = (event: KeyboardEvent) => {
    const way = STEPS[event.key];
    if (!way) return;
    event.preventDefault();
    isByKey.current = true;
    choose(moved(day, ...way));
  };
  const today = businessDate();
  return (
    <div ref={grid} className={isSmall ? small.grid : styles.grid}>
      {WEEK.map(([chinese, english], at) => (
        <span
          key={english}
          data-first={at || isSmall ? undefined : ''}
          className={isSmall ? undefined : styles.weekday}
        >
          {trStr(isSmall ? chinese.slice(1) : chinese, english)}
        </span>
      ))}
      {cells.map(({ date, label, ground, content }, at) => (
        <button
          key={date}
          type="button"
          data-day={date}
          data-ground={ground}
          data-first={weekdayOf(date) || isSmall ? undefined : ''}
          data-outside={date.slice(0, 7) === day.slice(0, 7) ? undefined : ''}
          className={isSmall ? undefined : styles.day}
          style={at ? undefined : { gridColumnStart: weekdayOf(date) + 1 }}
          tabIndex={date === day ? 0 : -1}
          disabled={disabled}
          aria-label={label ? `${date} ${label}` : date}
          aria-current={date === today ? 'date' : undefined}
          aria-pressed={isChoice ? date === day : undefined}
          onKeyDown={step}
          onClick={() => {
            choose(date);
            onPress?.(date);
          }}
        >
          <b>{Number(date.slice(8))}</b>
          {content}
        </button>
      ))}
    </div>
  );
}
