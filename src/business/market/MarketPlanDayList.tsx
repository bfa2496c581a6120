/*
 * Shows what one colleague has planned for a day and lets the plans be opened or deleted.
 * MarketPlanDayList looks the plans up and owns the actions, while Plan displays one of them and
 * hands clicks back through onOpen. After an action the parent is told and the look-up is
 * repeated, so that both follow the stored plans.
 */
import { DeleteOutlined } from '@ant-design/icons';
import { Button } from 'antd';
import type { ReactNode } from 'react';
import { paramUtil } from '@/admin/params/paramUtil';
import { askToDelete } from '@/components/askToDelete';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { weekdayOf } from '@/components/Month';
import { Nothing } from '@/components/Nothing';
import { type StateKind, StateMark } from '@/components/StateMark';
import { businessDate } from '@/core/clock';
import dayjs from '@/core/dayjs';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import styles from './dayList.module.css';
import { openPlan } from './openPlan';
import { getMarketPlanList, removeMarketPlanById } from './plans';
import { lastDayOf, type MarketPlan, type PlanDocument, subjectOf } from './records';

interface Props {
  day: string;
  /** Whose plans they are. */
  staffId: string;
  /** Told when a plan may have changed or is gone. */
  onChange: () => void;
}

/** A record has come of it, it is still to come, or the day went by without one. */
export const stateOf = ({ syncFlag }: Pick<MarketPlan, 'syncFlag'>, lastDay: string): StateKind =>
  syncFlag ? 'good' : lastDay < businessDate() ? 'waiting' : 'running';

/** What a colleague has planned for a day. */
export function MarketPlanDayList({ day, staffId, onChange }: Props) {
  // The key holds both staff and day because the answer depends on both. What remains besides the
  // value goes to Unanswered and offers retry.
  const { value: plans, ...lookUp } = useLookUp(`${staffId} ${day}`, () => getMarketPlanList(day, staffId));
  // The key is constant, as the ways don't depend on the day. The plans don't wait for this answer
  // and may be drawn before it arrives.
  const ways = useLookUp('ways', () => paramUtil.get('visitMethod'));
  const changed = () => {
    onChange();
    lookUp.retry();
  };
  // Doesn't learn whether anything was altered, so the plans are read again whenever openPlan
  // resolves.
  const open = async (plan: PlanDocument) => {
    await openPlan({ plan });
    changed();
  };
  // The button for this is drawn just for plans that the signed-in user created.
  const remove = async ({ id, content }: PlanDocument) => {
    const named = [{ name: subjectOf(content.formData), number: content.formData.date }];
    // The deletion is passed as a function for askToDelete to run. The list is read again just
    // when its answer is truthy.
    if (await askToDelete(named, undefined, () => removeMarketPlanById(id))) changed();
  };
  // Three states exclude each other: no answer yet, an empty day, and a list. The count in the
  // header waits for the answer, and an empty day shows 0 there.
  return (
    <section className={styles.day}>
      <header>
        <h2>
          {trStr(
            `${dayjs(day).format('M月D日')} 星期${'一二三四五六日'[weekdayOf(day)]}`,
            dayjs(day).format('dddd, D MMMM'),
          )}
        </h2>
        {plans && trStr(`${plans.length} 项`, String(plans.length))}
      </header>
      {!plans && <Unanswered {...lookUp} rows={3} columns={1} />}
      {plans?.length === 0 && <Nothing isInside>{trStr('当天没有计划', 'Nothing is planned for this day')}</Nothing>}
      {plans?.map((plan) => (
        <Plan
          key={plan.id}
          plan={plan.content.formData}
          way={paramUtil.display(ways.value, String(plan.content.formData.way ?? ''))}
          onOpen={() => void open(plan)}
        >
          {plan.createdUserId === signedInUser().currentUser?.id && (
            <Button
              type="text"
              icon={<DeleteOutlined />}
              aria-label={trStr('删除', 'Delete')}
              onClick={() => void remove(plan)}
            />
          )}
        </Plan>
      ))}
    </section>
  );
}

interface PlanProps {
  plan: MarketPlan;
  /**
   * Already the text to display, not the stored code.
   */
  way: string;
  onOpen: () => void;
  /**
   * The delete button, or false when somebody else created the plan, which React draws as nothing.
   */
  children: ReactNode;
}

/** It can be folded, where a phone has little room. */
function Plan({ plan, way, onOpen, children }: PlanProps) {
  const { date, timeRange, contacts, contactInfo, syncFlag } = plan;
  // The state is judged by this day and not by the first: a plan over several days turns to
  // waiting once its last day is past, and on that day itself it is still running.
  const lastDay = lastDayOf(plan);
  const time = timeRange?.startTime && `${timeRange.startTime}–${timeRange.endTime}`;
  // False for a plan of a single day. Otherwise slice(5) cuts the year and its dash from a
  // year-first date, so "2030-03-04" is shown as "03-04".
  const days = lastDay !== date && `${date.slice(5)} – ${lastDay.slice(5)}`;
  // Drops the parts that are missing. If neither is there, the text is empty and the way of
  // visiting takes its place below.
  const when = [days, time].filter(Boolean).join(' ');
  return (
    <details open className={styles.plan}>
      <summary>
        <button type="button" onClick={onOpen}>
          {subjectOf(plan)}
        </button>
        <StateMark kind={stateOf(plan, lastDay)}>
          {syncFlag ? trStr('已同步', 'Recorded') : trStr('未同步', 'Not recorded')}
        </StateMark>
      </summary>
      <p>
        {when || way} {when && <span>{way}</span>}
      </p>
      {(contacts || contactInfo) && (
        <p>
          {contacts} {contactInfo && <a href={`tel:${contactInfo}`}>{contactInfo}</a>}
        </p>
      )}
      <div>
        <p>{plan.plan}</p>
        {children}
      </div>
    </details>
  );
}
