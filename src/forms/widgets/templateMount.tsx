/** A whole other form inside a field, whose record is the field's value. */
import { Empty, Spin } from 'antd';
import { Component, type ReactNode, useState } from 'react';
import { namedTemplate } from '@/admin/templates';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { onDemand } from '@/components/onDemand';
import type { FormValues } from '@/core/documents';
import { isEmptyValue } from '@/core/values';
import type { Control } from '@/engine/contract';
import { earlierValueOf, valueIn, widget } from '@/engine/frame';
import { Nested } from '@/engine/nested';
import { loadWidgets } from '@/engine/registry';
import type { PlainSchemaForm } from '../SchemaForm';
import { isObject } from '../schema';
import { serviceName } from './parts/declared';
import { isOn } from './parts/settings';
import { asSeenInside, InnerChecks } from './parts/templates';

const SchemaForm = onDemand(() => import('../SchemaForm'), 'SchemaForm');

/**
 * Gives undefined if there is no such template, which the field shows as Empty. The widgets are
 * loaded first, so that the form finds them when it is drawn.
 */
async function schemaOf(code: string, serviceName: string | undefined) {
  const schema = (await namedTemplate(code, serviceName))?.content.schema;
  if (schema) await loadWidgets(schema);
  return schema;
}

/**
 * The field's value goes in as formData, and each change of the inner form comes back out through
 * report. A value that is no object is drawn as an empty form.
 */
function MountedForm({ control }: { control: Control<FormValues> }): ReactNode {
  const { value, disabled, report, config, props } = control;
  const code = String(config.code ?? '');
  const { value: schema, isLoading, ...lookUp } = useLookUp(code, () => schemaOf(code, config.serviceName));
  // Kept in state and not in a ref, because the arrival of the form has to cause another drawing:
  // isComing depends on it.
  const [form, setForm] = useState<PlainSchemaForm | null>(null);
  // Gathers the messages of all wrong fields in one flat list, which is empty while there is no
  // form.
  const check = async () => (await form?.validateFields())?.flatMap(({ messages }) => messages) ?? [];
  // The schema can be there before the form, whose code is loaded on demand. Until the form is
  // mounted, check would find no messages and countWrong would give 0, so InnerChecks is told to
  // wait. Without a schema no form will come, and the waiting ends with the look-up.
  const isComing = isLoading || Boolean(schema && !form);
  return (
    <>
      <InnerChecks
        {...lookUp}
        path={props.path}
        refData={props.refData}
        isLoading={isComing}
        check={check}
        countWrong={() => form?.wrongFields().length ?? 0}
      />
      {isLoading && <Spin />}
      <LookUpFailure {...lookUp} />
      {!isLoading && !lookUp.hasFailed && !schema && <Empty image={Empty.PRESENTED_IMAGE_SIMPLE} />}
      {schema && (
        <SchemaForm
          ref={setForm}
          schema={schema}
          formData={isObject(value) ? value : undefined}
          onChange={({ formData }) => report(formData)}
          readonlyPage={disabled}
          refData={props.refData}
          parentFormData={props.rootFormData}
          auditFormData={asSeenInside(props.auditFormData, valueIn(props.auditFormData, props))}
          historyDocument={asSeenInside(props.historyDocument, earlierValueOf(props))}
          idPrefix={props.id}
        />
      )}
    </>
  );
}

/** The settings may let the field take, when it is first drawn, the value or default that the form offers. */
class Mounting extends Component<{ control: Control<FormValues> }> {
  /**
   * Runs once for each mounting, so a default that is offered later isn't taken.
   */
  override componentDidMount(): void {
    const { config, props, report, disabled } = this.props.control;
    const { value_defaultValue_null: offered } = props;
    // A disabled field never takes the offer, so merely viewing a document doesn't change it. An
    // empty offer is passed over as well.
    if (!disabled && isOn(config.autoMountToFormData) && !isEmptyValue(offered)) report(offered as FormValues);
  }

  override render(): ReactNode {
    return <MountedForm control={this.props.control} />;
  }
}

export const TemplateMountWidget = widget<FormValues>({
  title: ['嵌入另一模板', 'Form of another template'],
  settings: {
    serviceName,
    code: { kind: 'form', label: ['模板名称', 'Template'] },
    autoMountToFormData: { kind: 'switch', label: ['打开时取默认值', 'Takes the default when it opens'] },
  },
  draw: (control) => (
    <Nested code={String(control.config.code ?? '')}>
      <Mounting control={control} />
    </Nested>
  ),
  keepsControl: true,
  isWide: true,
  without: ['default', 'processors', 'ownRules'],
});
