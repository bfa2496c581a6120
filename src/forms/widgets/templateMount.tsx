/** A whole other form inside a field, whose record is the field's value. */
import { Spin } from 'antd';
import { Component, type ReactNode } from 'react';
import { getTemplateByCode, isTemplate } from '@/admin/templates';
import type { FormValues } from '@/core/documents';
import type { Control } from '../contract';
import { widget } from '../frame';
import { loadWidgets } from '../registry';
import { isEmptyValue } from '../sysDocument/defaults';
import { LookUpFailure, useLookUp } from './parts/lookUp';
import { OnDemand } from './parts/OnDemand';
import { isOn } from './parts/settings';

const loadForm = () => import('../SchemaForm');

async function schemaOf(code: string, serviceName: string | undefined) {
  const template = await getTemplateByCode(code, serviceName);
  if (!isTemplate(template)) {
    console.warn(`模板加载失败, code: ${code}, serviceName: ${serviceName}`);
    return undefined;
  }
  await loadWidgets(template.content.schema);
  return template.content.schema;
}

function TemplateForm({ control }: { control: Control<FormValues> }): ReactNode {
  const { value, disabled, report, config, props } = control;
  const code = String(config.code ?? '');
  const { value: schema, isLoading, ...lookUp } = useLookUp(code, () => schemaOf(code, config.serviceName));
  if (isLoading) return <Spin />;
  if (!schema) return <LookUpFailure {...lookUp} />;
  return (
    <OnDemand load={loadForm}>
      {({ SchemaForm }) => (
        <SchemaForm
          schema={schema}
          formData={value}
          onChange={({ formData }) => report(formData)}
          readonlyPage={disabled}
          refData={props.refData}
          parentFormData={props.rootFormData}
          idPrefix={props.id}
        />
      )}
    </OnDemand>
  );
}

/** The settings may let the field take, when it is first drawn, the value or default that the form offers. */
class Mounting extends Component<{ control: Control<FormValues> }> {
  override componentDidMount(): void {
    const { config, props, report, disabled } = this.props.control;
    const { value_defaultValue_null: offered } = props;
    if (!disabled && isOn(config.autoMountToFormData) && !isEmptyValue(offered)) report(offered as FormValues);
  }

  override render(): ReactNode {
    return <TemplateForm control={this.props.control} />;
  }
}

export const TemplateMountWidget = widget<FormValues>({
  draw: (control) => <Mounting control={control} />,
  keepsControl: true,
  isWide: true,
  without: ['default', 'processors', 'ownRules'],
});
