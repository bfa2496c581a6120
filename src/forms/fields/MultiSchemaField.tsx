/** A field that can take one of several shapes: the user picks one, or the data show which it is. */
import { Select } from 'antd';
import { difference, omit, pick } from 'lodash-es';
import { Component, type ReactNode } from 'react';
import type { FieldSchema } from '@/admin/templates/types';
import { trStr } from '@/core/utilsI18n';
import { type DataRecord, getMatchingOption, isObject, type JsonSchema, mergeSchemas, retrieveSchema } from '../schema';
import { SchemaField } from './SchemaField';
import type { FieldProps } from './scope';

export class MultiSchemaField extends Component<FieldProps, { selected: number }> {
  private readonly definitions = this.props.scope.registry.definitions;
  private readonly options: JsonSchema[] = (() => {
    const { oneOf, anyOf, ...base } = this.props.schema as JsonSchema;
    const shapes = oneOf ?? anyOf ?? [];
    return shapes.map((option) => mergeSchemas(base, retrieveSchema(option, this.definitions)));
  })();

  /** What was typed into the shapes that don't count now. */
  private readonly former = new Map<number, DataRecord>();

  override state = { selected: this.shapeOf(this.value) };

  /** Shapes may share entries: the one that has all entries of the data comes before one that has some. */
  private shapeOf(value: unknown): number {
    const names = Object.keys(isObject(value) ? value : {});
    const whole = this.options.findIndex(
      (option) =>
        names.every((name) => Object.hasOwn(option.properties ?? {}, name)) &&
        getMatchingOption(value, [option, {}], this.definitions) === 0,
    );
    return whole < 0 ? getMatchingOption(value, this.options, this.definitions) : whole;
  }

  private get value(): unknown {
    return this.props.scope.model.at(this.props.path);
  }

  /** The document holds nothing of the other shapes: otherwise it would open as one of them. */
  private readonly choose = (next: number): void => {
    const { value } = this;
    const { selected } = this.state;
    if (isObject(value)) {
      const [left = [], taken = []] = [selected, next].map((at) => Object.keys(this.options[at]?.properties ?? {}));
      this.former.set(selected, value);
      const known = pick(this.former.get(next), taken);
      this.props.scope.model.changeAt(this.props.path, { ...known, ...omit(value, difference(left, taken)) });
    }
    this.setState({ selected: next });
  };

  override render(): ReactNode {
    const { scope } = this.props;
    const { selected } = this.state;
    return (
      <div className="form-alternatives">
        {!scope.readonlyPage && (
          <Select
            value={selected}
            disabled={scope.disabled}
            options={this.options.map(({ title }, value) => ({
              value,
              label: title ?? `${trStr('选项', 'Option')} ${value + 1}`,
            }))}
            onChange={this.choose}
          />
        )}
        <SchemaField key={selected} {...this.props} schema={(this.options[selected] ?? {}) as FieldSchema} />
      </div>
    );
  }
}
