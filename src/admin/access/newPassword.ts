/** New passwords are told while they are typed what the server would refuse. */
import type { FormRule } from 'antd';
import { useMemo } from 'react';
import { useLookUp } from '@/components/lookUp';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { dataIn } from './calls';
import './models/passwordSetting';
import type { PasswordStrategy } from './PasswordService';
import { limitsOf, weaknessIn } from './passwordRules';

/** Judges a password by a strategy. Without one nothing passes, since nobody knows what counts. */
export function validatePasswordStragetyForm(
  strategy: Partial<PasswordStrategy>,
  password: string,
  callback: (message?: string) => void,
): void {
  const { startLength, endLength, passwordRules } = strategy;
  if (startLength === undefined || endLength === undefined) {
    callback(trStr('无法读取密码策略，请重试', 'The password rules could not be read; please try again'));
    return;
  }
  const weakness = weaknessIn({ startLength, endLength, passwordRules }, password);
  callback(weakness && trStr(...weakness));
}

interface Whose {
  /** The empty text for a user who doesn't exist yet. */
  userId: string;
  orgId: string;
}

/**
 * The rule for a new password, and what it asks for. Saving waits for the strategy, which is read again if need be.
 * Nobody may ask for it before the sign-in: the server alone judges then.
 */
export function useNewPassword(whose: Whose | undefined): { rule: FormRule; hint?: string } {
  const key = whose && `${whose.userId} ${whose.orgId}`;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key says whose it is
  const read = useMemo(() => {
    let asked: Promise<PasswordStrategy | undefined> | undefined;
    return async () => {
      if (!whose) return;
      asked ??= dispatch({ type: 'passwordSetting/getPasswordStrategyByUseIdAndOrgId', ...whose }).then(dataIn);
      asked.catch(() => {
        asked = undefined;
      });
      return asked;
    };
  }, [key]);
  const { value } = useLookUp(key, read);
  return {
    hint: value && trStr(...limitsOf(value)),
    rule: {
      async validator(_, password?: string) {
        if (!password || !whose) return;
        const strategy = await read().catch(() => undefined);
        validatePasswordStragetyForm(strategy ?? {}, password, (message) => {
          if (message) throw new Error(message);
        });
      },
    },
  };
}
