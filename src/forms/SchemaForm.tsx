/**
 * Draws the fields of a form schema over a document's data. The data live in a `FormModel`, from which each field takes
 * its own; the kit's form beside it checks the rules and holds the messages.
 */
import { Form, type FormInstance } from 'antd';
import { groupBy, isEqual, mapValues, uniqueId } from 'lodash-es';
import { Component, type ComponentType, createContext, createRef, type ReactNode } from 'react';
import { configOf } from '@/admin/templates/fields';
import type { DocumentSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { connectStore } from '@/core/store';
import { typeInto } from '@/core/typing';
import { type SignedInUser, signedInUser } from '@/core/user';
import type { FormStore, RefData, TaskGuideProps, WidgetProps } from '@/engine/contract';
import { type FieldFailure, failuresIn, wrongFieldsIn } from '@/engine/kitForm';
import { FormModel, type Path } from './FormModel';
import { getDefaultRegistry, type Registry } from './fields';
import { entriesOf, type FieldEntry } from './fields/FieldGrid';
import { definitionsOf } from './fields/registry';
import type { FieldErrors, FormScope } from './fields/scope';
import { GroupCollapsePanels } from './GroupCollapsePanels';
import {
  completeWithDefaults,
  isConditional,
  type JsonSchema,
  retrieveSchema,
  type SchemaError,
  toIdSchema,
  validateData,
} from './schema';
import './forms.css';

export interface SchemaFormProps extends TaskGuideProps, Partial<Omit<Registry, 'definitions'>> {
  schema: DocumentSchema;
  /** The document's schema, where `schema` is a section of it. */
  rootSchema?: DocumentSchema;
  formData?: FormValues;
  /** Holds the data in the form's place, for a page whose sections share them. */
  model?: FormModel;
  /** Told of every change, with the form's state. */
  onChange?: (state: SchemaFormState) => void;
  /** Told when a field, or its message, has changed. */
  onFieldsChange?: () => void;
  /** Looks for further errors, or rewords those found, when the data are checked against the schema. */
  validate?: (formData: FormValues) => SchemaError[];
  transformErrors?: (errors: SchemaError[]) => SchemaError[];
  /** Checks the data against the schema at every change and lists what is wrong. */
  liveValidate?: boolean;
  noValidate?: boolean;
  showErrorList?: boolean;
  ErrorList?: ComponentType<ErrorListProps>;
  disabled?: boolean;
  readonlyPage?: boolean;
  refData?: RefData;
  parentFormData?: FormValues;
  auditFormData?: WidgetProps['auditFormData'];
  historyDocument?: WidgetProps['historyDocument'];
  onFrush?: () => void;
  id?: string;
  idPrefix?: string;
  className?: string;
  name?: string;
  /** The screen that the rules of fields see as `component`; the form itself when absent. */
  component?: Component;
  /** A new text draws all fields again from the data. */
  formKey?: string;
  user: SignedInUser;
}

/** What owners read from the mounted form; always the newest. */
interface SchemaFormState {
  readonly schema: DocumentSchema;
  readonly idSchema: object;
  readonly formData: FormValues;
  /** Whether the owner gave data to begin with. */
  readonly edit: boolean;
  readonly errors: readonly SchemaError[];
  /** The messages of each field, by its dotted path. */
  readonly errorSchema: Readonly<Record<string, string[]>>;
}

interface ErrorListProps {
  errors: readonly SchemaError[];
  errorSchema: SchemaFormState['errorSchema'];
  schema: DocumentSchema;
}

const ROOT: Path = [];

/** A form in a form, such as the search form of an inner list, is none to the browser. */
const IsInside = createContext(false);

export class PlainSchemaForm extends Component<SchemaFormProps> {
  static override contextType = IsInside;
  declare context: boolean;

  readonly model =
    this.props.model ?? new FormModel(completeWithDefaults(this.props.schema as JsonSchema, this.props.formData ?? {}));

  override readonly state: SchemaFormState = currentState(this);
  errors: readonly SchemaError[] = [];

  private readonly panels = createRef<GroupCollapsePanels>();
  private readonly kit = createRef<FormInstance & { nativeElement?: HTMLFormElement }>();
  /** Begins the ids of the fields: a list's search form and the form of a row have fields of the same names. */
  private readonly name = this.props.name ?? uniqueId('form');
  private stop?: () => void;

  /** The kit's form as widgets and rules see it; names are those of the document's own fields. */
  readonly form: FormStore = {
    validateFields: async (names) => {
      await this.kit.current?.validateFields(names as string[] | undefined);
      return this.model.data;
    },
    getFieldsValue: () => this.model.data,
    getFieldValue: (name) => this.model.data[name],
    setFieldsValue: (values) => void this.model.change(values),
    getFieldError: (name) => this.kit.current?.getFieldError(name) ?? [],
  };

  override componentDidMount(): void {
    this.stop = this.model.follow(this.handleChange);
    // Fields have set their defaults while they were mounted, before this form was.
    this.tellKit(this.model.data);
    if (this.props.liveValidate) this.check();
    const { formData = {}, readonlyPage, onChange } = this.props;
    // An owner that keeps the data would otherwise store less than the user sees.
    if (!readonlyPage && !isEqual(this.model.data, formData)) onChange?.(this.state);
  }

  override componentDidUpdate({ formData, formKey }: SchemaFormProps): void {
    const { props, model } = this;
    if (props.formKey !== formKey) this.tellKit(model.data);
    const { formData: given = {} } = props;
    // An owner that has emptied its record gives none.
    if (props.formData !== formData && !model.isOwn(given)) {
      model.replace(completeWithDefaults(props.schema as JsonSchema, given));
    }
  }

  override componentWillUnmount(): void {
    this.stop?.();
  }

  /** What is wrong with the data by the keywords of the schema itself. */
  validate(
    formData: FormValues = this.model.data,
    schema = this.props.schema,
  ): Pick<SchemaFormState, 'errors' | 'errorSchema'> {
    const { validate, transformErrors = (found) => found } = this.props;
    const found = validateData(formData, schema as JsonSchema, definitionsOf(schema));
    const errors = transformErrors([...found, ...(validate?.(formData) ?? [])]);
    return { errors, errorSchema: byField(errors) };
  }

  /** Checks the rules of all drawn fields; nothing is found when all are right. */
  validateFields(): Promise<FieldFailure[]> {
    return failuresIn(this.kit.current);
  }

  /** The fields that show a message. */
  wrongFields(): Path[] {
    return wrongFieldsIn(this.kit.current);
  }

  /** Shows a field, also in a folded panel, and lets the user type there. */
  async scrollTo(path: Path): Promise<void> {
    await this.panels.current?.unfold();
    const own = document.getElementById([this.name, ...path].join('_'));
    const field = this.kit.current?.nativeElement?.querySelector(`[data-field="${CSS.escape(path.join('.'))}"]`);
    // Rows, and a form in the field, have inputs of their own.
    const inside = field?.querySelector('.ant-form-item-has-error :is(input, textarea)') ?? field;
    if (own) this.kit.current?.scrollToField([...path], { behavior: 'smooth', block: 'center' });
    else inside?.scrollIntoView({ behavior: 'smooth', block: 'center' });
    typeInto(own ?? inside);
  }

  submit(): void {
    this.kit.current?.nativeElement?.dispatchEvent(new Event('submit', { cancelable: true, bubbles: true }));
  }

  getRegistry(): Registry {
    const defaults = getDefaultRegistry();
    const { schema, rootSchema = schema, ...own } = this.props;
    return {
      fields: { ...defaults.fields, ...own.fields },
      widgets: { ...defaults.widgets, ...own.widgets },
      FieldTemplate: own.FieldTemplate ?? defaults.FieldTemplate,
      ObjectFieldTemplate: own.ObjectFieldTemplate ?? defaults.ObjectFieldTemplate,
      ArrayFieldTemplate: own.ArrayFieldTemplate ?? defaults.ArrayFieldTemplate,
      definitions: definitionsOf(rootSchema),
      formContext: own.formContext ?? defaults.formContext,
    };
  }

  override render(): ReactNode {
    const { id, className, readonlyPage } = this.props;
    return (
      <Form
        ref={this.kit}
        component={this.context ? 'div' : 'form'}
        id={id}
        name={this.name}
        initialValues={this.model.data}
        colon={false}
        className={className ?? `schema-form ${pageLook(readonlyPage)}`}
        onFieldsChange={this.props.onFieldsChange}
      >
        <IsInside value={true}>
          {this.renderErrors()}
          {this.renderFields(this.createScope())}
        </IsInside>
      </Form>
    );
  }

  renderErrors(): ReactNode {
    const { showErrorList = true, ErrorList: List = ErrorList, schema } = this.props;
    const { errors } = this;
    return errors.length > 0 && showErrorList && <List errors={errors} errorSchema={byField(errors)} schema={schema} />;
  }

  private drawn?: DocumentSchema;

  /**
   * The schema as it stands for the data, which can decide what fields there are. It is the same record for as long as it
   * says the same, since fields compare what they get.
   */
  private schemaForData(): DocumentSchema {
    const { schema, rootSchema = schema } = this.props;
    if (!isConditional(schema as JsonSchema)) return schema;
    const resolved = retrieveSchema(schema as JsonSchema, definitionsOf(rootSchema), this.model.data);
    if (!isEqual(this.drawn, resolved)) this.drawn = resolved as DocumentSchema;
    return this.drawn ?? schema;
  }

  private renderFields(scope: FormScope): ReactNode {
    const { rootSchema } = scope;
    const schema = this.schemaForData();
    const { ObjectField } = scope.registry.fields;
    const groups = groupsOf(schema);
    if (!groups) return <ObjectField name="" schema={schema} path={ROOT} scope={scope} />;
    const { loose, schemaPanels, groupNames } = groups;
    return (
      <>
        {loose && <ObjectField name="" schema={loose} path={ROOT} scope={scope} />}
        <GroupCollapsePanels
          ref={this.panels}
          schemaPanels={schemaPanels}
          groupNames={groupNames}
          rootSchema={rootSchema}
          scope={scope}
          formComponent={this}
        />
      </>
    );
  }

  private createScope(): FormScope {
    const { props, model, form, fieldErrors } = this;
    return {
      model,
      form,
      component: props.component ?? this,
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
      taskGuideContextId: props.taskGuideContextId,
      taskGuideData: props.taskGuideData,
      taskGuideFlag: props.taskGuideFlag,
      errors: fieldErrors,
      registry: this.getRegistry(),
    };
  }

  /** What was typed is there already; the rest comes from rules, owners and other sections. */
  private tellKit(values: FormValues): void {
    const { current: kit } = this.kit;
    for (const [name, value] of Object.entries(values)) {
      if (kit?.getFieldValue(name) !== value) kit?.setFieldValue(name, value);
    }
  }

  private readonly handleChange = (changed: FormValues): void => {
    this.tellKit(changed);
    const { drawn } = this;
    if (drawn && this.schemaForData() !== drawn) this.forceUpdate();
    this.checkLinked(Object.keys(changed));
    if (this.props.liveValidate) this.check();
    this.props.onChange?.(this.state);
  };

  /** Fields whose rules compare them with a changed one show their new result at once. */
  private checkLinked(changed: readonly string[]): void {
    const { properties = {} } = this.props.schema;
    const linked = changed.flatMap((name) => configOf(properties[name]).linkProperties ?? []);
    this.fieldErrors.recheck([...new Set(linked)].map((name) => [name]));
  }

  private check(): void {
    if (this.props.noValidate) return;
    this.errors = this.validate().errors;
    this.forceUpdate();
  }

  private readonly fieldErrors: FieldErrors = {
    recheck: (paths) => {
      const fields = paths.map((path) => [...path]);
      if (fields.length) setTimeout(() => void this.kit.current?.validateFields(fields).catch(() => undefined));
    },
    below: (path) =>
      (this.kit.current?.getFieldsError() ?? [])
        .filter(({ name, errors }) => errors.length && path.every((step, at) => name[at] === step))
        .map(({ name, errors }) => ({ path: name.slice(path.length), messages: errors })),
    show: (path, errors) => {
      const fields = errors.map((error) => ({ name: [...path, ...error.path], errors: error.messages }));
      if (fields.length) setTimeout(() => this.kit.current?.setFields(fields));
    },
  };
}

export const SchemaForm = connectStore(() => ({ user: signedInUser() }))(PlainSchemaForm);

/** Draws a form as the pages of the system do. */
export const JsonSchemaForm = SchemaForm;

/** Getters, since owners hold the form for longer than one drawing. */
function currentState(form: PlainSchemaForm): SchemaFormState {
  return {
    get schema() {
      return form.props.schema;
    },
    get idSchema() {
      const { schema, idPrefix } = form.props;
      return toIdSchema(schema as JsonSchema, null, definitionsOf(schema), form.model.data, idPrefix);
    },
    get formData() {
      return form.model.data;
    },
    get edit() {
      return form.props.formData !== undefined;
    },
    get errors() {
      return form.errors;
    },
    get errorSchema() {
      return byField(form.errors);
    },
  };
}

const byField = (errors: readonly SchemaError[]): SchemaFormState['errorSchema'] =>
  mapValues(
    groupBy(errors, ({ property }) => property),
    (own) => own.map(({ message }) => message),
  );

interface Groups {
  /** The fields that no group holds, as a schema of their own. */
  loose?: DocumentSchema;
  schemaPanels: Record<string, FieldEntry[]>;
  groupNames: string[];
}

const groupsBySchema = new WeakMap<DocumentSchema, Groups | undefined>();

/** The schema's fields by group; nothing when it has no groups. The answer is kept, since fields compare what they get. */
function groupsOf(schema: DocumentSchema): Groups | undefined {
  if (groupsBySchema.has(schema)) return groupsBySchema.get(schema);
  const entries = entriesOf(schema);
  const schemaPanels = groupBy(
    entries.filter((entry) => entry.schema.group),
    (entry) => entry.schema.group,
  );
  const loose = Object.fromEntries(
    entries.filter((entry) => !entry.schema.group).map((entry) => [entry.name, entry.schema]),
  );
  const order = schema['ui:groupOrder'] ?? [];
  // A group that the order forgets would otherwise take its fields out of the form.
  const groupNames = [...order, ...Object.keys(schemaPanels).filter((name) => !order.includes(name))];
  const groups = Object.keys(schemaPanels).length
    ? { schemaPanels, groupNames, loose: Object.keys(loose).length ? { ...schema, properties: loose } : undefined }
    : undefined;
  groupsBySchema.set(schema, groups);
  return groups;
}

/** Edit pages have borders where the stored look of the system asks for them. */
function pageLook(readonlyPage?: boolean): 'edit_page' | 'readonly_page' {
  const stored = localStorage.getItem('WebUIConfig');
  try {
    const config = JSON.parse(stored || '{}') as { content?: { schema?: { editFormBorder?: boolean } } } | null;
    return config?.content?.schema?.editFormBorder === true && readonlyPage !== true ? 'edit_page' : 'readonly_page';
  } catch {
    return 'readonly_page';
  }
}

export const ErrorList = ({ errors }: ErrorListProps): ReactNode => (
  <div className="form-errors" role="alert">
    <h3>Errors</h3>
    <ul>
      {errors.map(({ stack }, at) => (
        <li key={at}>{stack}</li>
      ))}
    </ul>
  </div>
);
