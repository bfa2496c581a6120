/** Password strategies, and the rules that they are made of. Every effect resolves with the service's reply. */
import type { RequestOptions } from '@/core/request';
import { defineModel } from '@/core/store';
import * as service from '../PasswordService';
import type { PasswordRule } from '../passwordRules';

type Read = 'getPasswordStrategyList' | 'getPasswordStrategy' | 'getPasswordStrategyByUseIdAndOrgId';
/**
 * Taken from the service function's first parameter, so the effect declared below follows any
 * change to that signature.
 */
type Saved = Parameters<typeof service.saveStrategy>[0];

declare module '@/core/store' {
  interface Models {
    passwordSetting: {
      state: { passwordRuleList: readonly PasswordRule[] };
      reducers: { savePasswordRules: readonly PasswordRule[] };
      effects: Pick<typeof service, Read | 'deleteStrategy'> & {
        saveStrategy(saved: { strategy: Saved; how?: RequestOptions }): ReturnType<typeof service.saveStrategy>;
        /** Fills `passwordRuleList`. */
        getPasswordRules(): ReturnType<typeof service.getPasswordRules>;
      };
    };
  }
}

export default defineModel('passwordSetting', {
  state: { passwordRuleList: [] },
  reducers: { savePasswordRules: (_, passwordRuleList) => ({ passwordRuleList }) },
  effects: {
    getPasswordStrategyList: service.getPasswordStrategyList,
    getPasswordStrategy: service.getPasswordStrategy,
    getPasswordStrategyByUseIdAndOrgId: service.getPasswordStrategyByUseIdAndOrgId,
    deleteStrategy: service.deleteStrategy,
    // An effect is given a single payload while the service takes two arguments, so strategy and
    // options travel as one object and are taken apart here. Without `how` the service gets
    // undefined as its second argument.
    saveStrategy: ({ strategy, how }) => service.saveStrategy(strategy, how),
    async getPasswordRules(_, { dispatch }) {
      const reply = await service.getPasswordRules();
      // A reply without data leaves the rules that were read before. An empty array is truthy and
      // does replace them. Callers get the reply either way, so they can tell the two cases apart.
      if (reply.data) dispatch({ type: 'passwordSetting/savePasswordRules', payload: reply.data });
      return reply;
    },
  },
});
