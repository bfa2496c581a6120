/** What a running loan relies on. */
import type { Owned } from '@backend/server/collectionRules';
import type { Store, Stored } from '@backend/server/contract';
import { firstBy } from '@backend/store/finding';
import { releasedOf } from '@backend/store/versions';
import { isEqual, pick } from 'lodash-es';
import { AGREED } from '@/business/collateral/records';

const ofProject = firstBy(({ content }) => content.formData.projectUniqueId);

export const hasLoan = (store: Store, projectUniqueId: unknown): boolean =>
  Boolean(projectUniqueId && ofProject(store.all(releasedOf('contract_loan_info')), projectUniqueId));

/** Once a loan is paid out on it, owner, kind and amount of a collateral change by a process only. */
export function isAsAgreed({ content }: Owned, before: Stored | undefined, store: Store): boolean {
  const projects = [content, before?.content].map((one) => one?.formData.projectUniqueId);
  if (!projects.some((id) => hasLoan(store, id))) return true;
  return Boolean(before) && isEqual(pick(content.formData, AGREED), pick(before?.content.formData, AGREED));
}
