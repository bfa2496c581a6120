import { defineModel } from '@/core/store';
import { fakeRegister, type Registration } from '../service';

declare module '@/core/store' {
  interface Models {
    register: {
      /** "ok" when the last registration was taken; it waits for an administrator and grants nothing. */
      state: { status?: string };
      reducers: { registerHandle: { status?: string } };
      effects: { submit(values: Registration): ReturnType<typeof fakeRegister> };
    };
  }
}

export default defineModel('register', {
  state: {},
  reducers: { registerHandle: (_, { status }) => ({ status }) },
  effects: {
    async submit(values, { dispatch }) {
      const reply = await fakeRegister(values);
      dispatch({ type: 'register/registerHandle', payload: reply });
      return reply;
    },
  },
});
