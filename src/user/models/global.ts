import { defineModel } from '@/core/store';

declare module '@/core/store' {
  interface Models {
    global: {
      /** Whether the dialog asks to sign in again; whatever is on the screen stays there behind it. */
      state: { visible: boolean };
      reducers: { setVisible: boolean };
      effects: object;
    };
  }
}

export default defineModel('global', {
  state: { visible: false },
  reducers: { setVisible: (_, visible) => ({ visible }) },
  effects: {},
});
