/**
 * Rents that planned business would bring. A forecast is computed after the answer to whoever has asked for it; its plan
 * says until then that it is under way, whatever becomes of it.
 */
import { ScheduleProblem, scheduleOf, type Tax } from '@backend/business/schedules/schedule';
import { taxOf } from '@backend/business/schedules/storedSchedules';
import { notify } from '@backend/home/notices';
import type { Store, Stored } from '@backend/server/contract';
import { apart } from '@backend/server/texts';
import { timeText } from '@backend/store/store';
import { save, withFields } from '@backend/store/versions';
import { groupBy, orderBy } from 'lodash-es';
import { type Booking, type ForecastInput, type Scenario, STATUS } from '@/business/forecasts/records';
import { isRent } from '@/business/schedules/records';
import type { FREQUENCY } from '@/business/schedules/terms';
import { getMonthLastDay } from '@/core/dateUtil';
import { sumOf } from '@/core/money';
import { listIn } from '@/core/values';

const INPUT = 'FC_Tool_input';
const RESULTS = 'forecast_amort';

/**
 * Takes the user first and gives back a test for documents, so that it fits straight into filter
 * and find.
 */
const isOf =
  (userId: string) =>
  ({ content }: Stored): boolean =>
    content.formData.receiverId === userId;

/**
 * A user may have several plan documents. They are begun, computed and marked together.
 */
const planOf = (store: Store, userId: string) => store.all(INPUT).filter(isOf(userId));

const isRunning = ({ content }: Stored) => content.formData.forecastStatus === STATUS.running;

/**
 * Each document is saved in the name of whoever created it, since endInterrupted has no user at
 * hand.
 */
const mark = (store: Store, documents: readonly Stored[], forecastStatus: string) =>
  store.together(() => {
    for (const one of documents) save(store, INPUT, withFields(one, { forecastStatus }), one.createdUserId);
  });

/** Nobody computes any more what was under way when the back end stopped. */
export const endInterrupted = (store: Store): void => mark(store, store.all(INPUT).filter(isRunning), STATUS.failed);

/** False when there is nothing to compute, or when that is under way already. */
export function beginForecast(store: Store, userId: string): boolean {
  const plan = planOf(store, userId);
  // Nothing is awaited between this check and the mark below, so two requests in the same process
  // can't both get past it. One running document is enough to hold back all plans of the user.
  if (!plan.length || plan.some(isRunning)) return false;
  mark(store, plan, STATUS.running);
  return true;
}

/**
 * Runs from a timer after the request was answered, so nobody is left to receive an exception.
 * What goes wrong while computing is caught and becomes the status of the plan and the text of the
 * notice. beginForecast must have answered true before.
 */
export function finishForecast(store: Store, userId: string, chosen: readonly string[], at: Date): void {
  let problem = '';
  try {
    store.together(() => {
      // A new forecast replaces all former rows of this user, also those of scenarios that weren't
      // chosen this time. Other users' rows stay.
      const old = store.all(RESULTS).filter(isOf(userId));
      store.remove(
        RESULTS,
        old.map(({ id }) => id),
      );
      for (const row of rowsOf(store, userId, chosen)) {
        save(store, RESULTS, { content: { formData: { receiverId: userId, ...row } } }, userId);
      }
      // The id of the former output is used again, so each run overwrites it; the first run has
      // none and creates the document.
      const output = store.all('FC_Tool_output').find(isOf(userId));
      const formData = { receiverId: userId, senario: chosen, finishedAt: timeText(at) };
      save(store, 'FC_Tool_output', { id: output?.id, content: { formData } }, userId);
    });
  } catch (failure) {
    // The message of a ScheduleProblem is meant for the user and is passed on. Anything else gives
    // a general text, and its details go to the log.
    problem = failure instanceof ScheduleProblem ? failure.message : '测算失败 / The forecast has failed';
    if (!(failure instanceof ScheduleProblem)) console.error(failure);
  }
  // Stands outside the try so that the running mark is taken off after a failure as well;
  // otherwise beginForecast would go on refusing. The plan is read anew, because the mark must go
  // onto the documents as they are now.
  mark(store, planOf(store, userId), problem ? STATUS.failed : STATUS.done);
  const [chinese, english] = apart(problem);
  const names = chosen.join('、');
  const notice = problem
    ? { title: '业务预测失败', enTitle: 'The forecast has failed', content: chinese, enContent: english }
    : {
        title: '业务预测已完成',
        enTitle: 'The forecast is done',
        content: `模拟类型：${names}。请在业务预测中查看结果。`,
        enContent: `Scenarios: ${chosen.join(', ')}. The results stand in your forecast.`,
      };
  notify(store, { ...notice, receivers: [userId] }, { by: userId, at });
}

/**
 * A booking fills only newBookingAmount and a rent only the other three amounts, hence the
 * optional fields. A missing amount counts as 0 in the sums.
 */
interface Due {
  senario: string;
  month: string;
  newBookingAmount?: number;
  currentRent?: number;
  principal?: number;
  interest?: number;
}

const SUMS = ['newBookingAmount', 'currentRent', 'principal', 'interest'] as const;

/** What falls due of each scenario in each month, and what is left of it then. */
function rowsOf(store: Store, userId: string, chosen: readonly string[]) {
  const setting = store.all('FC_Tool_basic_setting').find(isOf(userId));
  const scenarios = listIn<Scenario>(setting?.content.formData.basicSetting);
  const plan = planOf(store, userId).map(({ content }) => content.formData as unknown as ForecastInput);
  // One tax serves all scenarios, as every planned booking is treated as a lease of the same type.
  const tax = taxOf(store, { leaseType: '0', businessType: 'lease' });
  return scenarios
    .filter(({ senario }) => chosen.includes(senario))
    .flatMap((scenario) => {
      // Every plan document adds its own booking of the scenario, so bookings with different dates
      // overlap in the months they share. A scenario without an amount in a document brings
      // nothing from it.
      const dues = plan.flatMap(({ date, inputInfo }) => {
        const booking = listIn<Booking>(inputInfo).find(({ senario }) => senario === scenario.senario);
        return booking?.newBookingAmount ? duesOf(scenario, date, booking.newBookingAmount, tax) : [];
      });
      // Starts at 0 for each scenario and is carried from month to month.
      let remainingPrincipal = 0;
      // The balance needs the months in order. They are texts such as '2026-02-28', whose
      // alphabetical order is that of the calendar.
      return orderBy(Object.entries(groupBy(dues, 'month')), 0).map(([month, own]) => {
        const sums = Object.fromEntries(SUMS.map((name) => [name, sumOf(own, name)])) as Record<
          (typeof SUMS)[number],
          number
        >;
        // Former balance plus new business minus principal due: 0 + 1000 - 0 leaves 1000, and the
        // next month 1000 + 0 - 500 leaves 500.
        remainingPrincipal = sumOf([remainingPrincipal, sums.newBookingAmount, -sums.principal], (one) => one);
        return { senario: scenario.senario, month, ...sums, remainingPrincipal };
      });
    });
}

function duesOf({ senario, ...terms }: Scenario, startDate: string, principal: number, tax: Tax): Due[] {
  // Monthly rents are the default, which a scenario's own rentalFrequency would override.
  // Principal and start come last, so they are those of the booking whatever the scenario
  // contains.
  const schedule = scheduleOf({ rentalFrequency: MONTHLY, ...terms, principal, startDate }, tax);
  const rents = schedule.rentCells.filter(isRent).map(({ payDate, currentRent, principal: part, interest }) => {
    // Rents are moved to the last day of their month, so that those of different bookings fall
    // into one group.
    return { senario, month: getMonthLastDay(String(payDate)), currentRent, principal: part, interest };
  });
  // The booking keeps the date of the plan as it stands. Months are grouped by their exact text,
  // so the date should be a month end, such as '2026-01-31', to share a row with rents of that
  // month.
  return [{ senario, month: startDate, newBookingAmount: principal }, ...rents];
}

const MONTHLY = '1' satisfies Exclude<string, (typeof FREQUENCY)[keyof typeof FREQUENCY]>;
