/** Asks the server for a forecast. */
import { strictRequest, tellFailure } from '@/core/request';
import { defineModel } from '@/core/store';

/**
 * The code may come as a number or as text, so it has to be turned into a string before it is
 * compared.
 */
interface ForecastReply {
  code?: number | string;
}

/**
 * Merges into the store's own interface, by which a dispatch of this model's actions is typed.
 */
declare module '@/core/store' {
  interface Models {
    forecastTool: {
      state: { taskList: unknown; flag: unknown; loanList?: unknown };
      reducers: { setAll: { taskList: unknown }; getLend: { lendList: unknown }; getFlag: { rentFlag: unknown } };
      effects: {
        /** The callback has run when this resolves; it gets nothing when there was no answer. */
        createForecast(of: {
          inputArray: readonly object[];
          callback?: (reply?: ForecastReply) => void;
        }): Promise<void>;
      };
    };
  }
}

export default defineModel('forecastTool', {
  state: { taskList: [], flag: null },
  reducers: {
    setAll: (state, { taskList }) => ({ ...state, taskList }),
    // Writes loanList, which the initial state lacks; that is why its type is optional.
    getLend: (state, { lendList }) => ({ ...state, loanList: lendList }),
    getFlag: (state, { rentFlag }) => ({ ...state, flag: rentFlag }),
  },
  effects: {
    async createForecast({ inputArray, callback }, { dispatch }) {
      const request = { method: 'POST', body: inputArray } as const;
      // A failure is told to the user here and becomes an undefined reply. The effect goes on, so
      // the callback still runs and startForecast resolves with false instead of waiting forever.
      const reply = await strictRequest<ForecastReply>('/api/archive/createForecastRent', request).catch(
        (failure) => void tellFailure(failure),
      );
      dispatch({ type: 'forecastTool/setAll', taskList: reply });
      callback?.(reply);
    },
  },
});
