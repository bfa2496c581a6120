/** What choices and look-ups have filled in, by form: the next one replaces it, and what somebody has typed never goes. */
import { isEqual, pick, pickBy } from 'lodash-es';
import type { FormValues } from '@/core/documents';
import { isEmptyValue } from '@/core/values';

const filled = new WeakMap<object, FormValues>();

export const filledIn = (form: object): FormValues | undefined => filled.get(form);

/** What stands in the fields of `found` once it was filled in; `formData` has what stood there before. */
export function fillIn(form: object, found: FormValues, formData: FormValues): FormValues {
  const before = filled.get(form);
  const taken = pickBy(found, (_, name) => isEmptyValue(formData[name]) || isEqual(formData[name], before?.[name]));
  filled.set(form, taken);
  return { ...pick(formData, Object.keys(found)), ...taken };
}
