/** What passwords have to be like: each organisation names a strategy for its users, and one counts for all others. */
import { findRecord, type User } from './access';
import type { Store } from './contract';

interface Rule {
  code: string;
  name: string;
}

export interface Strategy {
  name: string;
  startLength: number;
  endLength: number;
  passwordRules?: Rule[];
  /** "1" marks the one that counts where an organisation names none. */
  isDefault?: string;
  valid?: string;
}

const TESTS: Record<string, [chinese: string, english: string, test: RegExp]> = {
  digit: ['包含数字', 'a digit', /\d/],
  other: ['包含数字以外的字符', 'other characters than digits', /\D/],
  upper: ['包含大写字母', 'a capital letter', /[A-Z]/],
  lower: ['包含小写字母', 'a small letter', /[a-z]/],
  special: ['包含特殊字符', 'a special character', /[^0-9A-Za-z]/],
};

/** What a strategy can ask for. */
export const RULES: readonly Rule[] = Object.entries(TESTS).map(([code, [name]]) => ({ code, name }));

/** Where everything else is missing. */
const LEAST: Strategy = { name: '', startLength: 8, endLength: 50, passwordRules: [...RULES.slice(0, 2)] };

export const strategiesIn = (store: Store) =>
  store.all('sys_password_strategy').map(({ id, content }) => ({ ...(content.formData as unknown as Strategy), id }));

export function strategyOf(store: Store, organizationId: string): Strategy {
  const named = findRecord(store, 'sys_organization', organizationId)?.pwdItemId;
  const valid = strategiesIn(store).filter((one) => one.valid !== '0');
  return valid.find(({ id }) => id === named) ?? valid.find(({ isDefault }) => isDefault === '1') ?? LEAST;
}

/** What is wrong with a new password in the user's main organisation, if anything. */
export function weaknessOf(store: Store, { organizations }: Pick<User, 'organizations'>, password: string) {
  const main = organizations.find(({ isDefault }) => isDefault === '1') ?? organizations[0];
  const { startLength, endLength, passwordRules = [] } = strategyOf(store, main?.id ?? '');
  const isLong = password.length >= startLength && password.length <= endLength;
  const missing = passwordRules.flatMap(({ code }) => {
    const rule = TESTS[code];
    return rule && !rule[2].test(password) ? [rule] : [];
  });
  if (isLong && !missing.length) return;
  const chinese = [`长度${startLength}~${endLength}位`, ...missing.map(([name]) => name)].join('，');
  const english = [`${startLength} to ${endLength} characters`, ...missing.map(([, name]) => name)].join(', ');
  return `密码要求：${chinese} / A password has ${english}`;
}
