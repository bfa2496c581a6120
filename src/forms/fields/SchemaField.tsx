/** Draws one node of a form schema: the widget that it names, or the field for its type. */
import { memo, type ReactNode, useCallback, useMemo, useSyncExternalStore } from 'react';
import { configOf } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { PartBoundary } from '@/components/PartBoundary';
import type { FormValues } from '@/core/documents';
import { orElse } from '@/core/expressions';
import { getDefaultValue } from '@/core/utils';
import { isEmptyValue } from '@/core/values';
import type { WidgetProps } from '@/engine/contract';
import { isShowField } from '@/engine/shown';
import { ANY } from '../FormModel';
import { ADDITIONAL_PROPERTY_FLAG, isFilesArray, isMultiSelect, type JsonSchema, resolveReference } from '../schema';
import { dependenciesOf } from './dependencies';
import { type FieldWidget, getUiOptions, getWidget } from './getWidget';
import { enumOptionsOf } from './options';
import { getWidgetReadonlyFormItem } from './readonlyRules';
import type { FieldKind } from './registry';
import { type FieldProps, idOf } from './scope';
import { UnsupportedField } from './UnsupportedField';

/**
 * References are resolved first, then the field subscribes to the model, and only then are its
 * values read. All hooks run before the return for a hidden field, since React needs them in the
 * same order at each render.
 */
export const SchemaField = memo(function SchemaField(given: FieldProps): ReactNode {
  const field = useDefinition(given);
  const { schema, path, scope } = field;
  useNews(field);
  const props = useWidgetProps(field);
  // A field that is only folded away keeps its input, so that its rules are checked with the others.
  const isFolded = Boolean(scope.refData._isCollapse && configOf(schema).canCollapsed);
  // The fold is masked for the visibility check, so that isShowField decides by the other rules;
  // the template then hides the folded field without removing it.
  const refData = isFolded ? { ...scope.refData, _isCollapse: false } : scope.refData;
  if (!isShowField({ ...props, refData, user: scope.user }, scope.component)) return null;
  const { content, span } = drawNode(field, props);
  const { FieldTemplate } = scope.registry;
  return (
    <FieldTemplate id={props.id} name={path.join('.')} span={span} hidden={isFolded}>
      {content}
    </FieldTemplate>
  );
});

/** A field may be described elsewhere in the schema. */
function useDefinition(field: FieldProps): FieldProps {
  const { schema, scope } = field;
  const { definitions } = scope.registry;
  // The resolved schema is kept between renders, as the memos and handlers further down depend on
  // its identity.
  const described = useMemo(() => {
    if (!schema.$ref) return schema;
    return orElse(schema, () => resolveReference(schema, definitions, {}) as FieldSchema);
  }, [schema, definitions]);
  return described === schema ? field : { ...field, schema: described };
}

/**
 * A row has twelve parts; a field of four leaves room for two more of its size.
 */
const ROW = 12;
const THIRD = 4;

/** Its content, and how many twelfths of a row it takes. */
function drawNode(field: FieldProps, props: WidgetProps): { content: ReactNode; span: number } {
  const { schema } = field;
  // A missing, zero or unreadable colspan becomes undefined, so that the defaults below apply; "6"
  // gives half a row.
  const wanted = Number(configOf(schema).colspan) || undefined;
  // A widget named by the schema comes first, then the default one for its type. Only a node with
  // neither is drawn by a field that holds others.
  const name = getUiOptions(schema.uiSchema).widget ?? defaultWidgetOf(schema);
  if (name) {
    let Widget: FieldWidget;
    // getWidget can throw. Catching it here puts a message in the place of this one field, and the
    // rest of the form is still drawn.
    try {
      Widget = getWidget(schema, name, field.scope.registry.widgets);
    } catch (error) {
      const reason = error instanceof Error ? error.message : String(error);
      return { content: <UnsupportedField idSchema={{ $id: props.id }} reason={reason} />, span: wanted ?? ROW };
    }
    const content = (
      <PartBoundary>
        <Widget {...props} />
      </PartBoundary>
    );
    return { content, span: wanted ?? (Widget.definition?.isWide ? ROW : THIRD) };
  }
  // What gets here has no widget: lists of records, alternatives, records and null. They take the
  // full row unless the schema sets a width.
  const kind = fieldOf(schema);
  if (kind) {
    const Field = field.scope.registry.fields[kind];
    return { content: <Field {...field} />, span: wanted ?? ROW };
  }
  const reason = `Unknown field type ${String(schema.type)}`;
  return { content: <UnsupportedField schema={schema} idSchema={{ $id: props.id }} reason={reason} />, span: ROW };
}

/** Nodes that hold others draw them; these are the widgets of the rest where the schema names none. */
function defaultWidgetOf(schema: JsonSchema): string | undefined {
  // The order matters: choices come before the type, so a string or number with options becomes a
  // select, while a boolean stays a checkbox. An ordinary list gives undefined and is left to
  // ArrayField.
  const { type, format } = schema;
  if (enumOptionsOf(schema) && type !== 'boolean') return 'select';
  if (type === 'array') return isMultiSelect(schema) ? 'select' : isFilesArray(schema) ? 'files' : undefined;
  if (type === 'boolean') return 'checkbox';
  if (type === 'number' || type === 'integer') return 'number';
  if (type === 'string') return format && FORMATS.has(format) ? format : 'text';
  return undefined;
}

/**
 * These formats serve as widget names as they are: "email" gives the widget "email", while a
 * format outside the set falls back to "text".
 */
const FORMATS = new Set(['date-time', 'date', 'email', 'uri']);

/**
 * Alternatives are looked for before the type, so a schema of type object with oneOf is drawn as a
 * choice of shapes. Properties without a type are enough for a record.
 */
function fieldOf({ oneOf, anyOf, type, properties }: JsonSchema): FieldKind | undefined {
  if (oneOf) return 'OneOfField';
  if (anyOf) return 'AnyOfField';
  if (type === 'array') return 'ArrayField';
  if (type === 'null') return 'NullField';
  return type === 'object' || properties ? 'ObjectField' : undefined;
}

/** Draws the field again when an entry changes that it is drawn from. */
function useNews({ path, schema, scope }: FieldProps): void {
  const { model, rootSchema } = scope;
  // The model is listened to by top-level names: a field at rows, 2, name hears of every change
  // under "rows", besides the entries that it depends on. ANY already covers them all.
  const names = useMemo(() => {
    const others = dependenciesOf(schema, rootSchema);
    return others.includes(ANY) ? others : [String(path[0]), ...others];
  }, [schema, rootSchema, path]);
  // React subscribes anew whenever it gets another function, so this one stays the same until the
  // model or the names change.
  const listen = useCallback((listener: () => void) => model.listen(names, listener), [model, names]);
  // The snapshot is a version, not the data; a different version is what makes React draw the
  // field again.
  useSyncExternalStore(listen, () => model.versionOf(names));
}

function useWidgetProps({ name, schema, path, scope, required, autofocus, setPanelExtra }: FieldProps): WidgetProps {
  const { model, errors, component: _, user: __, idPrefix: ___, registry: ____, ...passedOn } = scope;
  // The record around the field: for the path rows, 2, name it is row 2, and for a top-level field
  // the whole data.
  const record = () => model.at(path.slice(0, -1)) as FormValues;
  const handlers = useMemo(
    () => ({
      // Null and undefined both count as emptied and are replaced by emptiedValue; 0, false and an
      // empty text are stored as they are.
      onChange: (value: unknown) => {
        const holder = path.slice(0, -1);
        const isChanged = model.changeAt(path, value ?? emptiedValue(schema));
        // The form looks after its own entries, but doesn't know which field inside of one has changed.
        const { linkProperties: linked = [] } = configOf(schema);
        // Linked names are relative to the same record: in rows, 2 the name "end" is rechecked at
        // rows, 2, end. A change that the model reports as none rechecks nothing.
        if (isChanged && holder.length) errors.recheck(linked.map((other) => [...holder, other]));
      },
      rootOnChange: (values: FormValues) => void model.change(values),
      recordOnChange: (values: FormValues) => {
        const holder = path.slice(0, -1);
        model.changeAt(holder, holder.length ? { ...(model.at(holder) as FormValues), ...values } : values);
      },
    }),
    [model, path, schema, errors],
  );
  const enumOptions = useMemo(() => enumOptionsOf(schema), [schema]);
  const value = model.at(path);
  const props: WidgetProps = {
    ...passedOn,
    ...handlers,
    // Reads the model when it is called, so a callback that outlives its render still gets current
    // values, unlike the props beside it.
    newest: () => ({ value: model.at(path), formData: record(), rootFormData: model.data }),
    schema,
    id: idOf({ path, scope }),
    label: name,
    path,
    value,
    required,
    autofocus,
    setPanelExtra,
    options: { enumOptions },
    multiple: schema.type === 'array',
    formData: record(),
    rootFormData: model.data,
  };
  // Both values below are computed from the finished props, and the readonly item comes second so
  // that it can use the default set here.
  props.value_defaultValue_null = valueOrDefault(schema, props);
  props.readonlyFormItem = getWidgetReadonlyFormItem({ props });
  return props;
}

/** What stays of an emptied field, so that its entry isn't gone for good, nor starts with its default once more. */
function emptiedValue(schema: FieldSchema): '' | null | undefined {
  // An entry under the user's own key becomes an empty text. A field with a default becomes null,
  // which marks it as emptied, and one without becomes undefined.
  const { defaultValue, defaultDate } = configOf(schema);
  if (ADDITIONAL_PROPERTY_FLAG in schema) return '';
  return isEmptyValue(defaultValue ?? defaultDate ?? schema.default) ? undefined : null;
}

/**
 * The default is offered only while the field is empty and the document has no id yet; a document
 * with an id shows what it holds. Nothing is written to the model here.
 */
function valueOrDefault(schema: FieldSchema, props: WidgetProps): unknown {
  const { defaultValue } = configOf(schema);
  if (!isEmptyValue(props.value) || isEmptyValue(defaultValue)) return props.value;
  return props.auditFormData?.id ? props.value : getDefaultValue(defaultValue, props);
}
