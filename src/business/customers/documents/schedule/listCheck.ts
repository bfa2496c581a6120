import type { DocumentSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { getSchemaValue } from '@/engine';
import { type CustomerKind, getCustomerDocumentType } from '../../documentType';

/** A list that has to be filled in when its flag is "1": by customers of these categories, or by all. */
type ListCheck = readonly [flag: string, list: string, label: string, categories?: readonly string[]];

const isEmpty = (list: unknown) => !Array.isArray(list) || !list.length;

const SHAREHOLDERS = 'ownershipStructure_list';

/** The first list that lacks its rows, and what is said of it. */
export function missingList(
  schema: DocumentSchema | undefined,
  formData: FormValues,
  customer: CustomerKind | undefined,
): { list: string; said: string } | undefined {
  if (isEmpty(formData[SHAREHOLDERS])) {
    return { list: SHAREHOLDERS, said: trStr('请维护股东信息', 'Please enter the shareholders') };
  }
  const category = getCustomerDocumentType(customer);
  const context = { props: {}, state: { currentFormData: formData } };
  const checks = getSchemaValue<ListCheck[]>(context, schema, 'listCheckConfigs') ?? [];
  const missing = checks.find(
    ([flag, list, , categories = []]) =>
      (!categories.length || categories.includes(category)) &&
      String(formData[flag]) === '1' &&
      isEmpty(formData[list]),
  );
  if (!missing) return undefined;
  const [, list, label] = missing;
  return { list, said: trStr(`请维护${label}`, `Please enter: ${trStr(label)}`) };
}
