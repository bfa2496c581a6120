import { configOf, fieldsInOrder, widgetNameOf } from '@/admin/templates/fields';
import { getValue, orElse, scopeOf } from '@/core/expressions';
import { trField } from '@/core/utilsI18n';
import { isShowField } from '@/engine';
import type { QueryListController } from '../QueryListController';

interface SearchField {
  label: string;
  value: string;
  widgetName: string;
}

/** Only texts can be typed and only parameters picked in the phone's bar. */
const OFFERED = new Set(['InputWidget', 'SelectParamWidget']);

/** The fields that the phone's bar offers, and the one that it begins with; nothing when there is none. */
export function searchFields(list: QueryListController) {
  const { schema = {} } = list.state;
  let searchValue: string | undefined;
  const fields = fieldsInOrder(schema).flatMap(([value, field]): SearchField[] => {
    const widgetName = widgetNameOf(field) || 'InputWidget';
    if (!OFFERED.has(widgetName) || !isShowField({ ...list.props, schema: field }, list)) return [];
    if (configOf(field).isDefaultSearchLabel === true) searchValue = value;
    return [{ label: trField(field.description ?? value, field), value, widgetName }];
  });
  if (!fields.length) return undefined;
  return { pickerColumns: [fields], searchValue: searchValue ?? fields[0]?.value };
}

/** The parameter items that a field offers. A code with "$" is an expression over the form that holds the list. */
export function optionsOf({ props, state }: QueryListController, name = ''): { label: string; value: string }[] {
  const config = configOf(state.schema?.properties?.[name]);
  const code = String(config?.paramCode ?? '');
  const { widgetData: form } = props;
  const widgetData = { ...form, rootFormData: { ...form?.rootFormData, ...state.values } };
  const expression = code.replace('$', '').replaceAll('this.props', 'props');
  const paramCode =
    code.includes('$') && form
      ? orElse<unknown>(code, () => getValue(`$${expression}`, scopeOf({ props: widgetData, widgetData })))
      : code;
  const items = props.params?.[String(paramCode)] ?? [];
  return items.map(({ title, value }) => ({ label: title, value }));
}
