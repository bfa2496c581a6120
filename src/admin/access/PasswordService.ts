/** The strategies that say what passwords have to be like. */
import { paths } from '@/core/paths';
import type { RequestOptions } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { read, type Search, save, search, write } from './calls';
import type { PasswordLimits, PasswordRule } from './passwordRules';
import type { Saved, Valid } from './types';

const STRATEGY = paths.passwordStrategies;

export interface PasswordStrategy extends PasswordLimits {
  id: string;
  name: string;
  /** "1" marks the one that counts where an organisation names none. */
  isDefault?: Valid;
  valid: Valid;
}

export const getPasswordStrategyList = (query: Search) =>
  search<{ content: PasswordStrategy[]; totalElements: number }>(STRATEGY, query);
export const getPasswordStrategy = ({ id }: { id: string }) => read<PasswordStrategy>(`${STRATEGY}/edit`, { id });
/** The one that counts for a user; for a new one, who has no id, that of the organisation. */
export const getPasswordStrategyByUseIdAndOrgId = (of: { userId: string; orgId: string }) =>
  read<PasswordStrategy>(`${STRATEGY}/applying`, of);
export const getPasswordRules = () => read<PasswordRule[]>(`${STRATEGY}/rules`);
export const saveStrategy = (strategy: Partial<PasswordStrategy> & Saved, how?: RequestOptions) =>
  save(STRATEGY, strategy.addOrEdit, strategy, how);
export const deleteStrategy = (ids: readonly string[]) => write('DELETE', withQuery(STRATEGY, { ids }));
