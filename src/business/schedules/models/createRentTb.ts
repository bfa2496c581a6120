/**
 * The schedule that was generated or read last. All open tabs share it: a screen goes by what its own dispatch resolves
 * with, which is nothing after a failure that the user was told of.
 */
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { defineModel } from '@/core/store';
import { ownWords, trStr } from '@/core/utilsI18n';
import type { CashFlow, Profit, RentCell, RentSchedule, ScheduleReply } from '../records';
import { generateRent, type Place, queryCashFlow } from '../rent';

type Heard = (rows: RentCell[], reply: ScheduleReply) => void;

declare module '@/core/store' {
  interface Models {
    createRentTb: {
      state: {
        rentList: RentCell[];
        financeRentList: RentCell[];
        rentMessage?: string;
        cashFlow: CashFlow[];
        profit: Profit;
      };
      reducers: {
        setAll: { rentList: ScheduleReply };
        setCashFlow: { rentSchedule: RentSchedule };
        setProfit: { rentSchedule: RentSchedule };
      };
      effects: {
        /** Generates the schedule of a quotation, a contract or a loan. */
        createRent(of: { condition: Place; callback?: Heard }): Promise<ScheduleReply | undefined>;
        /** Reads it; nothing stored yet is a reply without rows. */
        queryRentById(of: { condition: string; callback?: Heard }): Promise<ScheduleReply | undefined>;
        /** The same for the callback alone. */
        queryCashFlow(of: {
          condition: string;
          callback?: (reply: ScheduleReply) => void;
        }): Promise<ScheduleReply | undefined>;
      };
    };
  }
}

const stored = (id: string): Promise<ScheduleReply | undefined> =>
  queryCashFlow({ id }).then(
    (reply) => reply ?? {},
    (failure) => void tellFailure(failure),
  );

export default defineModel('createRentTb', {
  state: { rentList: [], financeRentList: [], cashFlow: [], profit: {} },
  reducers: {
    setAll: (state, { rentList: { rentCells = [], financeRentCells = [], message } }) => ({
      ...state,
      rentList: rentCells,
      financeRentList: financeRentCells,
      rentMessage: message,
    }),
    setCashFlow: (state, { rentSchedule }) => ({ ...state, cashFlow: rentSchedule.cashFlows ?? [] }),
    setProfit: (state, { rentSchedule }) => ({ ...state, profit: rentSchedule.profit ?? {} }),
  },
  effects: {
    async createRent({ condition, callback }, { dispatch }) {
      const reply = await generateRent(condition);
      if (!reply) return undefined;
      dispatch({ type: 'createRentTb/setAll', rentList: reply });
      callback?.(reply.rentCells ?? [], reply);
      if (reply.message) message.warning(ownWords(reply.message));
      else message.success(trStr('生成成功！', 'Done!'));
      return reply;
    },

    async queryRentById({ condition, callback }, { dispatch }) {
      const reply = await stored(condition);
      if (!reply) return undefined;
      dispatch({ type: 'createRentTb/setAll', rentList: reply });
      callback?.(reply.rentCells ?? [], reply);
      return reply;
    },

    async queryCashFlow({ condition, callback }) {
      const reply = await stored(condition);
      if (reply) callback?.(reply);
      return reply;
    },
  },
});
