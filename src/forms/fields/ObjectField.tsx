/** A record inside the form: its fields side by side, and keys of the user's own where the schema allows them. */
import { Input } from 'antd';
import { isEqual } from 'lodash-es';
import { Component, type MouseEvent, type ReactNode } from 'react';
import type { FieldSchema } from '@/admin/templates/types';
import { trStr } from '@/core/utilsI18n';
import { isHorizontalLayout } from '@/engine/shown';
import type { Path } from '../FormModel';
import {
  ADDITIONAL_PROPERTY_FLAG,
  type DataRecord,
  type Definitions,
  findSchemaDefinition,
  isConditional,
  isObject,
  type JsonSchema,
  retrieveSchema,
} from '../schema';
import { GlyphIconButton } from './buttons';
import { entriesOf, type FieldEntry, FieldGrid } from './FieldGrid';
import { type FieldProps, idOf } from './scope';

/**
 * The empty list and the empty record are the same objects at each use, so form data must be
 * changed by copying, not in place.
 */
const DEFAULTS: Record<string, unknown> = { array: [], boolean: false, null: null, number: 0, object: {} };

/**
 * The record itself lives in the form's model. Each edit of its keys builds a new record from the
 * current data and passes it to report; the instance keeps only the entries last drawn, for
 * comparison.
 */
export class ObjectField extends Component<FieldProps> {
  private drawn?: { schema: JsonSchema; path: Path; entries: FieldEntry[] };

  /** The key that data without it can take: the wanted one, or the first free of key-1, key-2 and so on. */
  getAvailableKey(preferred: string, data: DataRecord): string {
    // If the data hold "newKey" and "newKey-1", the loop passes both and returns "newKey-2". A key
    // whose value is undefined still counts as taken.
    let key = preferred;
    for (let at = 1; Object.hasOwn(data, key); at += 1) key = `${preferred}-${at}`;
    return key;
  }

  /**
   * The check is for the table's own keys, because false, 0 and null are proper defaults that a
   * test of the value would miss. An unknown or empty type gives the text.
   */
  getDefaultValue(type: string): unknown {
    return Object.hasOwn(DEFAULTS, type) ? DEFAULTS[type] : 'New Value';
  }

  isRequired(name: string): boolean {
    return Array.isArray(this.schema.required) && this.schema.required.includes(name);
  }

  /**
   * additionalProperties may be true, a schema or a reference to one. With plain true there is no
   * type to read, so the new entry starts as the text "New Value".
   */
  handleAddClick = (schema: JsonSchema) => (): void => {
    const { additionalProperties: extra } = schema;
    const definition = isObject(extra) && typeof extra.$ref === 'string' ? this.referenced(extra.$ref) : extra;
    const type = String((isObject(definition) && definition.type) || '');
    this.report({ ...this.data, [this.getAvailableKey('newKey', this.data)]: this.getDefaultValue(type) });
  };

  onKeyChange =
    (oldKey: string) =>
    (newKey: string): void => {
      // Without this return an unchanged key would be found taken by itself, and "a" would become
      // "a-1".
      if (oldKey === newKey) return;
      const key = this.getAvailableKey(newKey, this.data);
      // Renaming in place keeps the order of the entries. In { a: 1, b: 2 }, renaming "a" to "b"
      // gives { "b-1": 1, b: 2 }, so the entry that already has the name isn't overwritten.
      this.report(
        Object.fromEntries(Object.entries(this.data).map(([name, value]) => [name === oldKey ? key : name, value])),
      );
    };

  onDropPropertyClick =
    (key: string) =>
    (event: MouseEvent): void => {
      event.preventDefault();
      const { [key]: _, ...rest } = this.data;
      this.report(rest);
    };

  override render(): ReactNode {
    const { scope, setPanelExtra } = this.props;
    const { schema } = this;
    const { ObjectFieldTemplate } = scope.registry;
    // The entries come from the resolved schema, so a condition that the data meet can add or
    // remove fields here.
    const entries = this.entriesFor(schema);
    const isLocked = scope.disabled || scope.readonlyPage;
    // Entries with keys of the user's own are drawn apart from the others, each with an input for
    // its key and a button to delete it.
    const added = entries.filter(isAdded);
    return (
      <ObjectFieldTemplate
        id={idOf(this.props)}
        isRoot={!this.props.path.length}
        isHorizontal={isHorizontalLayout(this.props)}
        canAdd={this.canExpand(schema)}
        disabled={isLocked}
        onAddClick={this.handleAddClick(schema)}
      >
        <FieldGrid
          entries={added.length ? entries.filter((entry) => !isAdded(entry)) : entries}
          scope={scope}
          setPanelExtra={setPanelExtra}
        />
        {added.map((entry) => (
          <fieldset
            key={entry.name}
            className="form-added-entry"
            onBlur={({ currentTarget, relatedTarget }) => {
              // Another key draws the entry anew, which would take its value's input from under the user.
              if (currentTarget.contains(relatedTarget)) return;
              // The first input in the fieldset is that of the key. Leaving the value's input ends
              // here too, but then the key is the same and onKeyChange does nothing.
              this.onKeyChange(entry.name)(currentTarget.querySelector('input')?.value ?? entry.name);
            }}
          >
            <Input defaultValue={entry.name} disabled={isLocked} aria-label={trStr('键', 'Key')} />
            <FieldGrid entries={[entry]} scope={scope} />
            {!isLocked && (
              <GlyphIconButton
                kind="danger"
                icon="remove"
                aria-label={trStr('删除', 'Delete')}
                onClick={this.onDropPropertyClick(entry.name)}
              />
            )}
          </fieldset>
        ))}
      </ObjectFieldTemplate>
    );
  }

  /** The schema as it stands for the data: conditions and references can change which fields there are. */
  private get schema(): JsonSchema {
    // This is worked out at each access, against the data of that moment; render therefore takes
    // it once and passes it on.
    const { schema } = this.props;
    return isConditional(schema) ? retrieveSchema(schema, this.definitions, this.data) : schema;
  }

  /** The same entries as before while schema and place are the same, so that their fields are left alone. */
  private entriesFor(schema: JsonSchema): FieldEntry[] {
    const { path } = this.props;
    // Resolving a condition may build a new but equal schema, hence the deep comparison. The path
    // is compared by identity, as the entries' own paths are made from it.
    if (!this.drawn || this.drawn.path !== path || !isEqual(this.drawn.schema, schema)) {
      this.drawn = { schema, path, entries: entriesOf(schema as FieldSchema, path) };
    }
    return this.drawn.entries;
  }

  private canExpand({ additionalProperties, maxProperties = Number.POSITIVE_INFINITY, uiSchema }: JsonSchema): boolean {
    const { expandable = true } = (uiSchema?.['ui:options'] ?? {}) as { expandable?: boolean };
    // The limit counts every key in the data, declared ones included: with maxProperties 3, two
    // declared entries leave room for one more.
    return Boolean(additionalProperties) && expandable && Object.keys(this.data).length < maxProperties;
  }

  private get definitions(): Definitions {
    return this.props.scope.registry.definitions;
  }

  private referenced($ref: string): JsonSchema {
    return retrieveSchema(findSchemaDefinition($ref, this.definitions), this.definitions, this.data);
  }

  /**
   * Missing data, or data of another kind, counts as an empty record, so the first added key
   * creates the record.
   */
  private get data(): DataRecord {
    const data = this.props.scope.model.at(this.props.path);
    return isObject(data) ? data : {};
  }

  /**
   * The root has an empty path, so there the whole of the form's data is replaced instead of one
   * entry.
   */
  private report(data: DataRecord): void {
    const { scope, path } = this.props;
    if (path.length) scope.model.changeAt(path, data);
    else scope.model.changeTo(data);
  }
}

/**
 * The presence of the flag decides, whatever its value.
 */
const isAdded = ({ schema }: FieldEntry) => ADDITIONAL_PROPERTY_FLAG in schema;
