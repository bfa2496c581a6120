/** Draws the fields of a form schema over a document's data. */
import { Form, type FormInstance } from 'antd';
import { Component, createRef, type ReactNode } from 'react';
import type { DocumentSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { connectStore } from '@/core/store';
import { type SignedInUser, signedInUser } from '@/core/user';
import type { FormStore, RefData, TaskGuideProps, WidgetProps } from './contract';
import { FormModel } from './FormModel';
import { entriesOf, type FieldEntry, FieldGrid } from './fields/FieldGrid';
import type { FormScope } from './fields/scope';
import './forms.css';

export interface SchemaFormProps extends TaskGuideProps {
  schema: DocumentSchema;
  /** The document's schema where `schema` is only a section of it. */
  rootSchema?: DocumentSchema;
  formData?: FormValues;
  /** Holds the data in place of the form, for a page whose sections share them. */
  model?: FormModel;
  onChange?: (state: SchemaFormState) => void;
  readonlyPage?: boolean;
  disabled?: boolean;
  refData?: RefData;
  parentFormData?: FormValues;
  auditFormData?: WidgetProps['auditFormData'];
  historyDocument?: WidgetProps['historyDocument'];
  onFrush?: () => void;
  idPrefix?: string;
  /** A new text draws all fields again from the data. */
  formKey?: string;
  user: SignedInUser;
}

export interface SchemaFormState {
  schema: DocumentSchema;
  formData: FormValues;
}

class Form_ extends Component<SchemaFormProps> {
  private readonly kit = createRef<FormInstance>();
  readonly model = this.props.model ?? new FormModel(this.props.formData ?? {});
  private readonly entries = entriesOf(this.props.schema);
  private stop?: () => void;

  readonly form: FormStore = {
    validateFields: async (names) => (await this.kit.current?.validateFields(names as string[])) as FormValues,
    getFieldsValue: () => this.model.data,
    getFieldValue: (name) => this.model.data[name],
    setFieldsValue: (values) => this.model.merge(values),
    getFieldError: (name) => this.kit.current?.getFieldError(name) ?? [],
  };

  override componentDidMount(): void {
    this.stop = this.model.follow((changed) => {
      const { current: kit } = this.kit;
      for (const [name, value] of Object.entries(changed)) {
        if (kit?.getFieldValue(name) !== value) kit?.setFieldValue(name, value);
      }
      this.props.onChange?.({ schema: this.props.schema, formData: this.model.data });
    });
  }

  override componentWillUnmount(): void {
    this.stop?.();
  }

  override render(): ReactNode {
    const { props, model, form } = this;
    const scope: FormScope = {
      model,
      form,
      component: this,
      user: props.user,
      rootSchema: props.rootSchema ?? props.schema,
      idPrefix: props.idPrefix ?? 'root',
      readonlyPage: Boolean(props.readonlyPage),
      disabled: Boolean(props.disabled),
      refData: props.refData ?? {},
      parentFormData: props.parentFormData,
      auditFormData: props.auditFormData,
      historyDocument: props.historyDocument,
      onFrush: props.onFrush,
      taskGuideData: props.taskGuideData,
    };
    return (
      <Form ref={this.kit as never} initialValues={model.data} colon={false}>
        <FieldGrid entries={this.entries as FieldEntry[]} scope={scope} />
      </Form>
    );
  }
}

export const SchemaForm = connectStore(() => ({ user: signedInUser() }))(Form_);
