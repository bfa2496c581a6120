/** What customers have been granted, or stand in for: one sum for ratings, checks and reports. */
import type { Store, Stored } from '@backend/server/contract';
import { sumOf } from '@/core/money';

const EXPIRED = '3';
const GUARANTEE = '1';

interface Guarantee {
  guarantorId?: string;
  guarantorType?: string;
  guaranteeType?: string;
}

/**
 * The approved limits of some companies, and the limits of others that they guarantee, also while these are being applied
 * for. Each limit counts once; those in the hands of an application that is named, as they stand there.
 */
export function totalLimitOf(store: Store, companies: readonly string[], applyId?: string): number {
  const isTheirs = ({ content }: Stored) => companies.includes(String(content.formData.custId));
  const isGuaranteed = ({ content }: Stored) =>
    ((content.formData.guarantees ?? []) as Guarantee[]).some(
      ({ guarantorId = '', guarantorType, guaranteeType }) =>
        companies.includes(guarantorId) && guarantorType === 'BP' && guaranteeType === GUARANTEE,
    );
  const limits = store.all('limit_credit_info');
  const applied = limits.filter((limit) => applyId && limit.content.formData.applyId === applyId && isTheirs(limit));
  const approved = store
    .all('limit_credit_info_res')
    .filter(
      (limit) =>
        isTheirs(limit) && limit.content.formData.limitStatus !== EXPIRED && !applied.some(({ id }) => id === limit.id),
    );
  const guaranteed = limits.filter((limit) => !isTheirs(limit) && isGuaranteed(limit));
  return sumOf([...applied, ...approved, ...guaranteed], ({ content }) => content.formData.totalLimitAmount);
}
