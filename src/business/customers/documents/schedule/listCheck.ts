import type { DocumentSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { getSchemaValue } from '@/engine';
import { type CustomerKind, getCustomerDocumentType } from '../../documentType';

/** A list that has to be filled in when its flag is "1": by customers of these categories, or by all. */
export type ListCheck = readonly [flag: string, list: string, label: string, categories?: readonly string[]];

const isEmpty = (list: unknown) => !Array.isArray(list) || !list.length;

/** What is said of the first list that lacks its rows. */
export function missingList(
  schema: DocumentSchema | undefined,
  formData: FormValues,
  customer: CustomerKind | undefined,
): string | undefined {
  if (isEmpty(formData.ownershipStructure_list)) return trStr('请维护股东信息', 'Please enter the shareholders');
  const category = getCustomerDocumentType(customer);
  const context = { props: {}, state: { currentFormData: formData } };
  const checks = getSchemaValue<ListCheck[]>(context, schema, 'listCheckConfigs') ?? [];
  const missing = checks.find(
    ([flag, list, , categories = []]) =>
      (!categories.length || categories.includes(category)) &&
      String(formData[flag]) === '1' &&
      isEmpty(formData[list]),
  );
  return missing && trStr(`请维护${missing[2]}`, `Please enter: ${trStr(missing[2])}`);
}
