/** The business date from which the classification of assets works. */
import { strictRequest } from '@/core/request';
import { defineModel } from '@/core/store';

declare module '@/core/store' {
  interface Models {
    assetsRecognitionInfo: {
      /**
       * Null until `getCurrDate` has been dispatched.
       */
      state: { accountDate: string | null };
      reducers: { getCurrDate: { currDate: string } };
      effects: { getCurrDateEff(): Promise<void> };
    };
  }
}

export default defineModel('assetsRecognitionInfo', {
  state: { accountDate: null },
  reducers: { getCurrDate: (_, { currDate }) => ({ accountDate: currDate }) },
  effects: {
    // Fetches the date once and hands it to two models, this one first. If the request fails,
    // neither is touched, and the rejection is left to the caller.
    async getCurrDateEff(_, { dispatch }) {
      const currDate = await strictRequest<string>('/api/archive/currentDate');
      await dispatch({ type: 'assetsRecognitionInfo/getCurrDate', currDate });
      // The `user` model gets the same date, so that both agree.
      await dispatch({ type: 'user/saveCurrentDate', payload: currDate });
    },
  },
});
