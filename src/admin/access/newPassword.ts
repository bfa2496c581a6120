/** New passwords are told while they are typed what the server would refuse. */
import type { FormRule } from 'antd';
import { useRef } from 'react';
import { useLookUp } from '@/components/lookUp';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { dataIn } from './calls';
import './models/passwordSetting';
import type { PasswordStrategy } from './PasswordService';
import { limitsOf, type PasswordLimits, weaknessIn } from './passwordRules';

/** Judges a password by a strategy. Without one nothing passes, since nobody knows what counts. */
export function validatePasswordStragetyForm(
  strategy: Partial<PasswordLimits>,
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

export const strategyFor = async (whose: Whose): Promise<PasswordStrategy | undefined> =>
  dataIn(await dispatch({ type: 'passwordSetting/getPasswordStrategyByUseIdAndOrgId', ...whose }));

/**
 * The rule for a new password, and what it asks for. Saving waits for the strategy, which is read again if need be.
 * Without a key the server alone judges.
 */
export function useNewPassword(
  key: string | undefined,
  read: () => Promise<PasswordLimits | undefined>,
): { rule: FormRule; hint?: string } {
  const asked = useRef<{ key: string; answer: Promise<PasswordLimits | undefined> }>(undefined);
  const readOnce = async () => {
    if (key === undefined) return;
    if (asked.current?.key !== key) asked.current = { key, answer: read() };
    const { current } = asked;
    try {
      return await current.answer;
    } catch (failure) {
      if (asked.current === current) asked.current = undefined;
      throw failure;
    }
  };
  const { value } = useLookUp(key, readOnce);
  return {
    hint: value && trStr(...limitsOf(value)),
    rule: {
      async validator(_, password?: string) {
        if (!password || key === undefined) return;
        const limits = await readOnce().catch(() => undefined);
        validatePasswordStragetyForm(limits ?? {}, password, (message) => {
          if (message) throw new Error(message);
        });
      },
    },
  };
}
