/** A list inside the form whose rows are drawn from their own schema, with buttons to add, insert, move and remove them. */
import { Component, type MouseEvent, type ReactNode } from 'react';
import type { FieldSchema } from '@/admin/templates/types';
import { freshKey } from '@/core/ids';
import { trStr } from '@/core/utilsI18n';
import { labelOf } from '@/engine/formItem';
import type { Path } from '../FormModel';
import { allowAdditionalItems, getDefaultFormState, isFixedItems, isObject, type JsonSchema } from '../schema';
import type { ArrayRow } from './registry';
import { SchemaField } from './SchemaField';
import { type FieldProps, idOf } from './scope';
import { UnsupportedField } from './UnsupportedField';

/**
 * An option that is left out counts as true, so a list can be extended, sorted and shortened
 * unless its schema says otherwise.
 */
interface RowOptions {
  orderable?: boolean;
  removable?: boolean;
  addable?: boolean;
}

/**
 * The rows live in the form's model and are read from there at every access; the instance keeps
 * keys and caches beside them. Each edit builds new arrays, adjusts the keys first and then hands
 * the rows to report, with a function that tells where each old index went.
 */
export class ArrayField extends Component<FieldProps> {
  /** They follow the rows, so that a row that moves keeps its inputs. A list of another length from outside renews them. */
  private keys: string[] = [];
  /**
   * One path array per index: SchemaField is memoised and compares its props by identity, so a new
   * array at each render would draw every row again.
   */
  private readonly paths = new Map<number, Path>();
  /** Made once, so that a row isn't drawn again with its list. */
  private readonly titled = new Map<number, { from: JsonSchema; item: JsonSchema }>();

  /**
   * A list whose rows are described one by one takes more only if allowAdditionalItems agrees.
   * With maxItems 3, two rows leave room for another and three don't; without maxItems there is no
   * upper limit.
   */
  canAddItem(rows: readonly unknown[]): boolean {
    const { maxItems = Number.POSITIVE_INFINITY } = this.schema;
    const isOpen = !isFixedItems(this.schema) || allowAdditionalItems(this.schema);
    return isOpen && this.options.addable !== false && rows.length < maxItems;
  }

  /**
   * A type list such as ["string", "null"] makes the row optional, as does "null" alone. A schema
   * without a type counts as required.
   */
  isItemRequired({ type }: JsonSchema): boolean {
    return Array.isArray(type) ? !type.includes('null') : type !== 'null';
  }

  onAddClick = (event: MouseEvent): void => this.onAddIndexClick(this.rows.length)(event);

  onAddIndexClick =
    (index: number) =>
    (event: MouseEvent): void => {
      event.preventDefault();
      // Infinity lies behind every described position, so a list of item schemas yields the one
      // for additional rows, while a single item schema comes back as it is.
      const row = getDefaultFormState(this.itemSchema(Number.POSITIVE_INFINITY), undefined, this.definitions);
      // The keys change before the rows are reported: a render that finds keys and rows of
      // different lengths renews all keys, and the inputs would be built anew.
      this.keys = this.keys.toSpliced(index, 0, freshKey());
      // Inserting at 1 sends the errors of rows 1 and 2 to 2 and 3, and leaves those of row 0
      // alone.
      this.report(this.rows.toSpliced(index, 0, row), (at) => (at >= index ? at + 1 : at));
    };

  onDropIndexClick = (index: number) => (): void => {
    this.keys = this.keys.toSpliced(index, 1);
    // Dropping row 1 of four discards its errors; those of rows 2 and 3 go to 1 and 2.
    this.report(this.rows.toSpliced(index, 1), (at) => (at === index ? undefined : at > index ? at - 1 : at));
  };

  onReorderClick =
    (from: number, to: number) =>
    (event: MouseEvent<HTMLElement>): void => {
      event.currentTarget.blur();
      // The target counts in the list without the moved row: [a, b, c] with from 0 and to 1
      // becomes [b, c], then [b, a, c].
      const move = <T,>(list: T[]): T[] => list.toSpliced(from, 1).toSpliced(to, 0, list[from] as T);
      this.keys = move(this.keys);
      // The errors of the two places are exchanged, which matches the move of the rows when from
      // and to are neighbours.
      this.report(move(this.rows), (at) => (at === from ? to : at === to ? from : at));
    };

  override render(): ReactNode {
    const { schema, rows } = this;
    const { scope, required } = this.props;
    const id = idOf(this.props);
    if (!schema.items) {
      return <UnsupportedField schema={schema} idSchema={{ $id: id }} reason="Missing items definition" />;
    }
    if (this.keys.length !== rows.length) this.keys = rows.map(freshKey);
    const { ArrayFieldTemplate } = scope.registry;
    // With both a title and a description, the title is the heading and the label becomes the
    // description; otherwise the label is the heading alone.
    const hasBoth = schema.title && schema.description;
    const kind = isFixedItems(schema) ? 'fixed-items' : `of-${String((schema.items as JsonSchema).type)}`;
    return (
      <ArrayFieldTemplate
        id={id}
        className={`field field-array field-array-${kind}`}
        items={rows.map((_, index) => this.renderArrayFieldItem(index))}
        title={hasBoth ? trStr(schema.title) : this.label}
        description={hasBoth ? this.label : undefined}
        canAdd={this.canAddItem(rows) && !scope.readonlyPage}
        disabled={scope.disabled}
        required={required}
        onAddClick={this.onAddClick}
      />
    );
  }

  /**
   * With two fixed rows out of five, rows 0 and 1 get no buttons of their own, row 2 can't move
   * up, as it would displace a fixed one, and row 4 can't move down.
   */
  private renderArrayFieldItem(index: number): ArrayRow {
    const { scope, name } = this.props;
    const schema = this.titledItem(index);
    const fixed = this.fixedRows;
    const isOwn = index >= fixed && !scope.readonlyPage;
    const { orderable = true, removable = true } = this.options;
    const hasMoveUp = isOwn && orderable && index > fixed;
    const hasMoveDown = isOwn && orderable && index < this.rows.length - 1;
    const hasRemove = isOwn && removable;
    return {
      key: this.keys[index] ?? String(index),
      index,
      className: 'array-item',
      disabled: scope.disabled,
      hasMoveUp,
      hasMoveDown,
      hasRemove,
      hasToolbar: hasMoveUp || hasMoveDown || hasRemove,
      onAddIndexClick: this.onAddIndexClick,
      onDropIndexClick: this.onDropIndexClick,
      onReorderClick: this.onReorderClick,
      children: (
        <SchemaField
          name={`${name}-${index}`}
          schema={schema as FieldSchema}
          path={this.pathOf(index)}
          scope={scope}
          required={this.isItemRequired(schema)}
          autofocus={this.props.autofocus && index === 0}
        />
      ),
    };
  }

  private get schema(): JsonSchema {
    return this.props.schema;
  }

  private get definitions() {
    return this.props.scope.registry.definitions;
  }

  /** How many rows the schema describes one by one. They are always drawn, and stay where they are. */
  private get fixedRows(): number {
    const { items } = this.schema;
    return Array.isArray(items) ? items.length : 0;
  }

  /**
   * Data that isn't a list counts as empty. One stored row under three described ones gives three
   * rows, the last two undefined; this filling isn't written to the model until an edit reports
   * the rows.
   */
  private get rows(): unknown[] {
    const given = this.props.scope.model.at(this.props.path);
    const rows: unknown[] = Array.isArray(given) ? given : [];
    const missing = this.fixedRows - rows.length;
    return missing > 0 ? [...rows, ...Array<undefined>(missing)] : rows;
  }

  private get options(): RowOptions {
    return this.schema.uiSchema?.['ui:options'] ?? {};
  }

  /**
   * A single item schema serves all rows. With a list of them the position decides, and rows
   * behind its end take additionalItems if that is a schema, or else an empty one.
   */
  private itemSchema(index: number): JsonSchema {
    const { items, additionalItems } = this.schema;
    if (!Array.isArray(items)) return items ?? {};
    return items[index] ?? (isObject(additionalItems) ? additionalItems : {});
  }

  private get label(): string {
    const { schema, name } = this.props;
    return labelOf({ schema, label: name });
  }

  /** Plain values in a list have no label of their own; they are counted. */
  private titledItem(index: number): JsonSchema {
    const schema = this.itemSchema(index);
    if (schema.description || schema.title || schema.$ref || schema.properties || schema.type === 'object')
      return schema;
    const known = this.titled.get(index);
    // The copy is reused while the row's schema is the same object, because a new copy would look
    // like a changed prop to SchemaField.
    if (known?.from === schema) return known.item;
    // Under the label "Phone", the row at index 0 is called "Phone 1".
    const item = { ...schema, description: `${this.label} ${index + 1}` };
    this.titled.set(index, { from: schema, item });
    return item;
  }

  private pathOf(index: number): Path {
    const path = this.paths.get(index) ?? [...this.props.path, index];
    this.paths.set(index, path);
    return path;
  }

  /** Reports the rows; the errors beside their fields move with them. */
  private report(rows: unknown[], placeOf: (index: number) => number | undefined): void {
    const { scope, path } = this.props;
    // The errors are read before the change, while their indexes still fit the old rows.
    const errors = scope.errors.below(path);
    // If the model reports no change, the errors stay where they are.
    if (!scope.model.changeAt(path, rows)) return;
    const moved = errors.flatMap(({ path: [index, ...rest], messages }) => {
      const place = placeOf(Number(index));
      return place === undefined ? [] : [{ path: [place, ...rest], messages }];
    });
    scope.errors.show(path, moved);
  }
}
