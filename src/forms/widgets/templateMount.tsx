/** A whole other form inside a field, whose record is the field's value. */
import { Empty, Spin } from 'antd';
import { Component, createRef, type ReactNode, type Ref } from 'react';
import type { FormValues } from '@/core/documents';
import type { Control, InnerList } from '../contract';
import { earlierValueOf, widget } from '../frame';
import { loadWidgets } from '../registry';
import type { PlainSchemaForm } from '../SchemaForm';
import { isEmptyValue } from '../sysDocument/defaults';
import { LookUpFailure, useLookUp } from './parts/lookUp';
import { OnDemand } from './parts/OnDemand';
import { isOn } from './parts/settings';
import { earlierInside, namedTemplate } from './parts/templates';

const loadForm = () => import('../SchemaForm');

async function schemaOf(code: string, serviceName: string | undefined) {
  const schema = (await namedTemplate(code, serviceName))?.content.schema;
  if (schema) await loadWidgets(schema);
  return schema;
}

interface MountedFormProps {
  control: Control<FormValues>;
  ref: Ref<PlainSchemaForm>;
}

function MountedForm({ control, ref }: MountedFormProps): ReactNode {
  const { value, disabled, report, config, props } = control;
  const code = String(config.code ?? '');
  const { value: schema, isLoading, ...lookUp } = useLookUp(code, () => schemaOf(code, config.serviceName));
  if (isLoading) return <Spin />;
  if (lookUp.hasFailed) return <LookUpFailure {...lookUp} />;
  if (!schema) return <Empty image={Empty.PRESENTED_IMAGE_SIMPLE} />;
  return (
    <OnDemand load={loadForm}>
      {({ SchemaForm }) => (
        <SchemaForm
          ref={ref as never}
          schema={schema}
          formData={value}
          onChange={({ formData }) => report(formData)}
          readonlyPage={disabled}
          refData={props.refData}
          parentFormData={props.rootFormData}
          historyDocument={earlierInside(props, earlierValueOf(props))}
          idPrefix={props.id}
        />
      )}
    </OnDemand>
  );
}

class Mounting extends Component<{ control: Control<FormValues> }> implements InnerList {
  readonly path = this.props.control.props.path;
  private readonly form = createRef<PlainSchemaForm>();

  /** The settings may let the field take the value or default that the form offers. */
  override componentDidMount(): void {
    const { config, props, report, disabled } = this.props.control;
    const { value_defaultValue_null: offered } = props;
    props.refData._rootComponent?.innerLists.add(this);
    if (!disabled && isOn(config.autoMountToFormData) && !isEmptyValue(offered)) report(offered as FormValues);
  }

  override componentWillUnmount(): void {
    this.props.control.props.refData._rootComponent?.innerLists.delete(this);
  }

  /** The page checks these fields with its own. */
  async validateList(): Promise<string[]> {
    const failures = (await this.form.current?.validateFields()) ?? [];
    return failures.flatMap(({ messages }) => messages);
  }

  override render(): ReactNode {
    return <MountedForm control={this.props.control} ref={this.form} />;
  }
}

export const TemplateMountWidget = widget<FormValues>({
  draw: (control) => <Mounting control={control} />,
  keepsControl: true,
  isWide: true,
  without: ['default', 'processors', 'ownRules'],
});
