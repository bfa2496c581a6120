import type { QueryListHandle, QueryOptions } from '@/lists/contract';
import { showVariant } from '@/lists/variants';

/** Which of the template's queries and columns belong to a kind of business. */
const VARIANTS: Readonly<Record<string, 1 | 2>> = { lease: 1, Manufacturer: 2 };

/** Each kind of business has rows and columns of its own. Without one the list stays with the last. */
export async function queryByBusiness(list: QueryListHandle, options?: QueryOptions): Promise<void> {
  const variant = VARIANTS[String(list.queryFormData.businessType ?? '')];
  if (variant) await showVariant(list, variant);
  await list.onQuery(options);
}
