/** What passwords have to be like: each organisation names a strategy for its users, and one counts for all others. */
import { findRecord, type User } from '@backend/server/access';
import type { Store } from '@backend/server/contract';
import { type PasswordLimits, RULES, weaknessIn } from '@/admin/access/passwordRules';

export interface Strategy extends PasswordLimits {
  name: string;
  /** "1" marks the one that counts where an organisation names none. */
  isDefault?: string;
  valid?: string;
}

/** Where everything else is missing. */
const LEAST: Strategy = { name: '', startLength: 8, endLength: 50, passwordRules: RULES.slice(0, 2) };

export const strategiesIn = (store: Store) =>
  store.all('sys_password_strategy').map(({ id, content }) => ({ ...(content.formData as unknown as Strategy), id }));

export function strategyOf(store: Store, organizationId: string): Strategy {
  const named = findRecord(store, 'sys_organization', organizationId)?.pwdItemId;
  const valid = strategiesIn(store).filter((one) => one.valid !== '0');
  return valid.find(({ id }) => id === named) ?? valid.find(({ isDefault }) => isDefault === '1') ?? LEAST;
}

/** The one that counts for a user: that of the main organisation. */
export function strategyFor(store: Store, { organizations }: Pick<User, 'organizations'>): Strategy {
  const main = organizations.find(({ isDefault }) => isDefault === '1') ?? organizations[0];
  return strategyOf(store, main?.id ?? '');
}

/** What is wrong with a user's new password, if anything. */
export const weaknessOf = (store: Store, user: Pick<User, 'organizations'>, password: string) =>
  weaknessIn(strategyFor(store, user), password)?.join(' / ');
