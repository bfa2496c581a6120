/** A field that can take one of several shapes: the user picks one, or the data show which it is. */
import { Select } from 'antd';
import { Component, type ReactNode } from 'react';
import type { FieldSchema } from '@/admin/templates/types';
import { trStr } from '@/core/utilsI18n';
import { getMatchingOption, type JsonSchema, mergeSchemas, retrieveSchema } from '../schema';
import { SchemaField } from './SchemaField';
import type { FieldProps } from './scope';

export class MultiSchemaField extends Component<FieldProps, { selected: number }> {
  private readonly definitions = this.props.scope.registry.definitions;
  private readonly options: JsonSchema[] = (() => {
    const { oneOf, anyOf, ...base } = this.props.schema as JsonSchema;
    const shapes = oneOf ?? anyOf ?? [];
    return shapes.map((option) => mergeSchemas(base, retrieveSchema(option, this.definitions)));
  })();

  override state = { selected: getMatchingOption(this.value, this.options, this.definitions) };

  private get value(): unknown {
    return this.props.scope.model.at(this.props.path);
  }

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
            onChange={(next) => this.setState({ selected: next })}
          />
        )}
        <SchemaField key={selected} {...this.props} schema={(this.options[selected] ?? {}) as FieldSchema} />
      </div>
    );
  }
}
