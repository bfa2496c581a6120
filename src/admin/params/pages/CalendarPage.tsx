/*
 * Shows one month of the business calendar, counts its working days and lets those with the right
 * change the type of days. The chosen day fixes year and month; the year is fetched into the
 * mydate model and the month is cut out of it. Pressing a day opens changeType's dialog, which
 * saves day by day, and retry is handed to it as onSaved to fetch the year anew.
 */
import { Select } from 'antd';
import { DayBox } from '@/components/DayBox';
import { Field } from '@/components/Fields';
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { MonthGrid, MonthTurner, moved, useCalendarDay, weekdayOf } from '@/components/Month';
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
import '../models/mydate';

type Title = readonly [chinese: string, english: string];

const TYPES: Record<DayType, Title> = {
  0: ['工作日', 'Working day'],
  1: ['节假日', 'Holiday'],
  2: ['周末', 'Weekend'],
};
const typeOf = (type: DayType) => trStr(...TYPES[type]);

/** The business calendar: which days are working days. */
export default function CalendarPage() {
  const on = useCalendarDay();
  const [year, month] = [on.day.slice(0, 4), on.day.slice(0, 7)];
  const { hasFailed, failure, retry } = useLookUp(year, () =>
    dispatch({ type: 'mydate/apiMytest', dayInfo: { year } }),
  );
  // listData may still hold the year shown before. Filtering by the current one leaves nothing
  // until its days arrive, so the loading rows appear instead of days from another year.
  const days = useStore(({ mydate }) => mydate.listData).filter(({ date }) => date.startsWith(year));
  const shown = days.filter(({ date }) => date.startsWith(month));
  // The type is a code held as text; '0' is a working day, so holidays and weekends both drop out
  // of the count.
  const workingIn = (some: readonly CalendarDay[]) => some.filter(({ holiday }) => holiday === '0').length;
  return (
    <Page
      name={trStr('营业日历', 'Calendar')}
      facts={[
        [trStr('本月工作日', 'Working days this month'), shown.length ? workingIn(shown) : '–'],
        [trStr('全年工作日', 'In the year'), days.length ? workingIn(days) : '–'],
      ]}
      actions={[{ text: trStr('今天', 'Today'), onClick: () => on.choose(businessDate()) }]}
      parts={<MonthTurner on={on} />}
    >
      {hasFailed ? (
        <ReadFailure failure={failure} retry={retry} />
      ) : shown.length ? (
        <MonthGrid
          on={on}
          cells={shown.map(cellOf)}
          disabled={!handleShow('param:edit')}
          onPress={(pressed) => {
            const day = shown.find(({ date }) => date === pressed);
            if (day) changeType(day, retry);
          }}
        />
      ) : (
        <LoadingRows />
      )}
    </Page>
  );
}

const GROUNDS = { 0: undefined, 1: 'holiday', 2: 'weekend' } as const;

function cellOf({ date, holiday }: CalendarDay) {
  const label = typeOf(holiday);
  // A working day needs a word only where the week says otherwise.
  const hasWord = holiday !== '0' || weekdayOf(date) > 4;
  // When hasWord is false, content is false too and React draws nothing there, yet the label is
  // still passed on.
  return { date, label, ground: GROUNDS[holiday], content: hasWord && <span>{label}</span> };
}

/** Most holidays take several days. */
const MOST = 31;

function changeType({ date, holiday }: CalendarDay, onSaved: () => void): void {
  openRecord<{ date: string; until: string; holiday: DayType }>({
    title: `${date} ${typeOf(holiday)}`,
    size: 'small',
    initial: { date, until: date },
    async save({ until, holiday: type }) {
      // Days written year first with fixed widths sort as text in date order, so <= works on the
      // strings. Both ends are included: until equal to date saves one day.
      for (let day = date; day <= until; day = moved(day, 1, 'day')) {
        // Awaited one by one, so a rejected save stops the loop: the days before it have been
        // sent, the later ones haven't, and no success is reported.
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
                // The difference leaves out the first day: 30 means 31 days and passes, 31 means
                // 32 days and is refused.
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
