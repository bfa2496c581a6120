/** Draws one node of a form schema: the widget that it names, or the field for its type. */
import { type ComponentType, memo, type ReactNode, useCallback, useMemo, useSyncExternalStore } from 'react';
import type { FieldSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import type { WidgetClass, WidgetProps } from '../contract';
import { ANY } from '../FormModel';
import { findWidget, UnknownWidget } from '../registry';
import { isShowField } from '../sysDocument/shown';
import { dependenciesOf } from './dependencies';
import { getWidgetReadonlyFormItem } from './readonlyRules';
import { type FieldProps, idOf } from './scope';

export const SchemaField = memo(function SchemaField(field: FieldProps): ReactNode {
  const { schema, path, scope } = field;
  useNews(field);
  const Widget = findWidget(widgetNameOf(schema)) as unknown as ComponentType<WidgetProps> & Partial<WidgetClass>;
  const props = useWidgetProps(field);
  if (!isShowField({ ...props, user: scope.user }, scope.component)) return null;
  if (!Widget) return <UnknownWidget name={widgetNameOf(schema)} label={field.name} />;
  const isWide = Widget.definition?.isWide;
  return (
    <div className="form-field" style={{ '--span': spanOf(schema, isWide) } as object} data-field={path.join('.')}>
      <Widget {...props} />
    </div>
  );
});

const TYPES: Record<string, string> = {
  number: 'InputNumberWidget',
  integer: 'InputNumberWidget',
  boolean: 'CheckboxWidget',
};

const widgetNameOf = ({ uiSchema, type = 'string' }: FieldSchema): string =>
  uiSchema?.uiWidget?.widgetName || TYPES[type] || 'InputWidget';

/** A field takes a third of a row, unless its settings give its twelfths. */
const spanOf = ({ uiSchema }: FieldSchema, isWide = false): number =>
  Number(uiSchema?.uiWidget?.uiConfig?.colspan) || (isWide ? 12 : 4);

/** Draws the field again when an entry changes that it is drawn from. */
function useNews({ path, schema, scope }: FieldProps): void {
  const { model, rootSchema } = scope;
  const names = useMemo(() => {
    const others = dependenciesOf(schema, rootSchema);
    return others.includes(ANY) ? others : [String(path[0]), ...others];
  }, [schema, rootSchema, path]);
  const listen = useCallback((listener: () => void) => model.listen(names, listener), [model, names]);
  useSyncExternalStore(listen, () => model.versionOf(names));
}

function useWidgetProps({ name, schema, path, scope, required, autofocus, setPanelExtra }: FieldProps): WidgetProps {
  const { model, component: _, user: __, idPrefix: ___, ...passedOn } = scope;
  const record = () => model.at(path.slice(0, -1)) as FormValues;
  const handlers = useMemo(
    () => ({
      onChange: (value: unknown) => void model.changeAt(path, value),
      rootOnChange: (values: FormValues) => void model.change(values),
    }),
    [model, path],
  );
  const props: WidgetProps = {
    ...passedOn,
    ...handlers,
    newest: () => ({ value: model.at(path), formData: record(), rootFormData: model.data }),
    schema,
    id: idOf({ path, scope }),
    label: name,
    path,
    value: model.at(path),
    required,
    autofocus,
    setPanelExtra,
    formData: record(),
    rootFormData: model.data,
  };
  props.readonlyFormItem = getWidgetReadonlyFormItem({ props });
  return props;
}
