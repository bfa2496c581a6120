/** The search values with which a list opens; new rows of lists inside a form start with them too. */
import { configOf, fieldsInOrder, widgetNameOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import dayjs, { type DateLike } from '@/core/dayjs';
import type { FormValues } from '@/core/documents';
import { getDefaultValue } from '@/core/utils';
import { isShowField } from '@/engine';

/** A list, or another screen with the same properties. */
interface Owner {
  props: object;
  state?: object | null;
}

interface Known {
  user?: object;
  refData?: object;
  currentUser?: { id?: string; organizations?: readonly { id?: string }[] };
}

const FORMATS: Record<string, string> = { month: 'YYYY-MM', year: 'YYYY' };

/** How a field holds its dates. */
export const dateFormatOf = (field: FieldSchema | undefined): string =>
  FORMATS[configOf(field)?.timeType ?? ''] ?? 'YYYY-MM-DD';

/** Fields that the user can't see get no default, unless all fields are wanted. A default may read those before it. */
export function getDefaultFormData(owner: Owner, schema: DocumentSchema, allFields = false): FormValues {
  const result: FormValues = {};
  const { user, refData }: Known = owner.props;
  const context = {
    rootFormData: result,
    ...owner.props,
    refData: { ...refData, ...(owner.state as Known | undefined)?.refData },
  };
  for (const [name, field] of fieldsInOrder(schema)) {
    if (!allFields && !isShowField({ ...owner.props, schema: field, user }, owner)) continue;
    const { defaultDate, defaultValue } = configOf(field) ?? {};
    if (defaultDate) {
      // A date that depends on an empty field is none; the library would take it for today.
      const date = dayjs((getDefaultValue(defaultDate, context) ?? null) as DateLike);
      if (date.isValid()) result[name] = date.format(dateFormatOf(field));
    } else if (defaultValue || defaultValue === 0) {
      result[name] = getDefaultValue(signedInValue(field, defaultValue, owner.props), context);
    }
  }
  return result;
}

const USER = '对RbacUserSelectWidget组件默认值初始化时，未获取到当前登陆人，需检查component是否connect了currentUser!';
const GROUP =
  '对RbacGroupSelectWidget组件默认值初始化时，未获取到当前登陆人所在组，需检查component是否connect了currentUser!';

/** The pickers of users and organisations have a word of their own for whoever is signed in. */
function signedInValue(field: FieldSchema, value: unknown, { currentUser }: Known): unknown {
  const widget = widgetNameOf(field);
  if (widget === 'RbacUserSelectWidget' && value === 'currentUser') return noted(currentUser?.id, USER);
  if (widget === 'RbacGroupSelectWidget' && value === 'currentUserGroup') {
    return noted(currentUser?.organizations?.[0]?.id, GROUP);
  }
  return value;
}

function noted(id: string | undefined, warning: string): string | undefined {
  if (!id) console.warn(warning);
  return id;
}
