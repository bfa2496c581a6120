/**
 * The form page: shows one business document, lets it be edited, and saves, releases and versions it. Screens place it
 * with the code of a template and hold its instance by ref.
 *
 * The data live in a `FormModel`, whose newest state is `currentFormData`; an owner may also put other data there.
 */
import { cloneDeep, isEqual, omit } from 'lodash-es';
import { Component, type ReactNode, type Ref } from 'react';
import { shallowEqual } from 'react-redux';
import '@/admin/params/models/params';
import { isTemplate } from '@/admin/templates';
import '@/admin/templates/models/sysTemplate';
import type { DocumentSchema, FoundTemplate, TemplateRecord } from '@/admin/templates/types';
import type { DocumentContent, FormValues } from '@/core/documents';
import { offer } from '@/core/expressions';
import { freshKey } from '@/core/ids';
import type { Step } from '@/core/steps';
import { connectStore } from '@/core/store';
import { signedInUser } from '@/core/user';
import { setState } from '@/engine/component';
import type { FormPageHandle, FormPageState, InnerList, RefData, SaveOptions } from '@/engine/contract';
import type { DrawnByCode } from '@/engine/handed';
import { withOffered } from '@/engine/offered';
import { tellWhy } from '@/engine/telling';
import { Checks } from './document/checking';
import { beforeCreate, type FollowUps } from './document/hooks';
import { openDocument } from './document/opening';
import { drawButtons, drawForm, PageView } from './document/PageView';
import { openNewVersion, release, withoutEmptyFields } from './document/releasing';
import { ServerCopy } from './document/ServerCopy';
import { Writes } from './document/saving';
import { sectionsOf } from './document/sections';
import type { ConnectedProps, SysDocumentProps } from './document/types';
import { FormModel } from './FormModel';
import type { PlainSchemaForm } from './SchemaForm';

export type { SysDocumentProps } from './document/types';

type Props = SysDocumentProps & ConnectedProps;
type Some<K extends keyof FormPageState> = FormPageState | Pick<FormPageState, K> | null;
type Change<K extends keyof FormPageState> =
  Some<K> | ((state: Readonly<FormPageState>, props: Readonly<Props>) => Some<K>);

export class SysDocumentPage extends Component<Props, FormPageState> implements FormPageHandle {
  static displayName = 'SysDocument';

  readonly model = new FormModel({}, (before, changed) => this.props.onFormChange?.(before, changed, this) !== false);

  override state: FormPageState = {
    code: this.props.code ?? '',
    id: this.props.id ?? '',
    currentFormData: this.model.data,
    refData: this.props.refData ?? {},
    formKey: '0',
    isCollapse: this.props.isFoldedAtFirst ?? false,
    loading: true,
    section: '',
    isAllDrawn: false,
  };

  template?: TemplateRecord;
  /** The template that the page opened with: nobody's change of it reaches a form that is being filled in. */
  private stored?: FoundTemplate;
  /** The drawn forms by section. */
  readonly forms = new Map<string, PlainSchemaForm>();
  readonly innerLists = new Set<InnerList>();
  private readonly formRefs = new Map<string, (form: PlainSchemaForm | null) => void>();
  readonly checks = new Checks(this);
  readonly copy = new ServerCopy(this);
  readonly writes = new Writes(this);
  private isTouched = false;
  private savedEdits = 0;
  private isGone = false;
  private opening = 0;

  get wrappedInstance(): this {
    return this;
  }

  get templates(): Props['templates'] {
    return this.props.templates;
  }

  /** Whether closing the page would lose something. */
  get isUnsaved(): boolean {
    const isKept = !this.isSearch && !this.state.refData.__preview && !this.props.isKeptByOwner;
    return this.isTouched && this.model.edits !== this.savedEdits && isKept;
  }

  /** What is typed into a search form is nothing to keep; a search that is kept is edited in the dialog of a list. */
  private get isSearch(): boolean {
    return Boolean(this.state.refData._rootQueryListComponent) && !this.props.parentQueryList;
  }

  /** The user has begun to work here. What rules filled in before is no loss. */
  noteTouch = (): void => {
    if (!this.isTouched) this.savedEdits = this.model.edits;
    this.isTouched = true;
  };

  /** What was typed up to that edit is stored. */
  noteSaved(edits: number): void {
    this.savedEdits = edits;
  }

  /** The drawn forms, one per section, in the order of the tabs. */
  get childForms(): PlainSchemaForm[] {
    const { schema } = this.state;
    return schema ? sectionsOf(schema).flatMap(({ name }) => this.forms.get(name) ?? []) : [];
  }

  override componentDidMount(): void {
    this.isGone = false;
    this.model.follow(() => {
      const { data } = this.model;
      // Rules and owners read the newest data from the state, also before the page is drawn again.
      this.state.currentFormData = data;
      this.setState({ currentFormData: data });
    });
    void this.open();
  }

  /** Data that an owner or a rule puts into the state are the form's from then on. */
  override setState<K extends keyof FormPageState>(change: Change<K>, callback?: () => void): void {
    const next = typeof change === 'function' ? change(this.state, this.props) : change;
    const { currentFormData: given } = (next ?? {}) as Partial<FormPageState>;
    if (given && given !== this.model.data) this.model.replace(given);
    super.setState(given ? ({ ...next, currentFormData: this.model.data } as FormPageState) : next, callback);
  }

  override componentDidUpdate(before: Props): void {
    const { props, state } = this;
    // Rows that were mended, or have gone, aren't fields of the form itself.
    if (state.wrongFields) this.checks.recount();
    if (props === before || state.loading || state.failure) return;
    if (props.wrapSchema || props.getSchema) {
      const schema = this.getSchema();
      if (schema && !isEqual(schema, state.schema)) this.setState({ schema });
    }
    if (props.historyDocument !== before.historyDocument) this.setState({ historyDocument: props.historyDocument });
    const isNew = ([name, value]: [string, unknown]) => state.refData[name] !== value;
    if (Object.entries(props.refData ?? {}).some(isNew))
      this.setState({ refData: { ...state.refData, ...props.refData } });
  }

  override componentWillUnmount(): void {
    this.isGone = true;
  }

  // ---------------------------------------------------------------- opening

  /** Reads the template, its reference data and the document, and shows them; also the retry after a failure. */
  open = async (): Promise<void> => {
    this.opening += 1;
    const { opening } = this;
    const isCurrent = () => !this.isGone && opening === this.opening;
    this.setState({ loading: true, failure: undefined });
    this.stored = undefined;
    try {
      const { state, document, stored } = await openDocument(this);
      if (!isCurrent()) return;
      this.isTouched = false;
      this.filled.clear();
      this.drawn.clear();
      this.copy.data = stored;
      this.writes.isKnownToOwner = Boolean(document);
      await setState<FormPageState>(this, { ...state, loading: false });
    } catch (error) {
      console.error(error);
      if (isCurrent()) this.setState({ loading: false, failure: error as Error });
      return;
    }
    try {
      await this.props.onLoaded?.(this);
    } catch (error) {
      // The document is there, and maybe typed in already, whatever its owner makes of it.
      tellWhy(error);
    }
  };

  getSchema = (): DocumentSchema | undefined => {
    const { getSchema, wrapSchema, templates, code = '' } = this.props;
    if (getSchema) return getSchema();
    this.stored ??= templates[code];
    if (!isTemplate(this.stored)) return undefined;
    this.template = typeof wrapSchema === 'function' ? wrapSchema(cloneDeep(this.stored)) : this.stored;
    return this.template.content.schema;
  };

  // ---------------------------------------------------------------- the data

  getState = (): Readonly<FormPageState> => this.state;

  /** The newest data. An owner may also have written others straight into the state. */
  getFormData = (): FormValues => {
    const { currentFormData } = this.state;
    if (currentFormData !== this.model.data) this.model.replace(currentFormData);
    return this.model.data;
  };

  updateFormData = async (values: FormValues): Promise<void> => {
    this.model.merge(values);
    await setState<FormPageState>(this, { formKey: freshKey() });
  };

  /** Fields that hooks have filled. */
  private readonly filled = new Set<string>();

  /** What hooks fill in needs no check of its own. */
  fill = (values: FormValues): void => {
    const isChecked = this.checks.checked === this.getFormData();
    for (const name of Object.keys(values)) this.filled.add(name);
    void this.updateFormData(values);
    if (isChecked) this.checks.checked = this.model.data;
  };

  /** The data with what the owner appends. That doesn't undo a number which a hook has drawn. */
  get dataToStore(): FormValues {
    return { ...this.getFormData(), ...omit(this.props.appendData, [...this.filled]) };
  }

  formChangeHandler = (values: FormValues): void => void this.model.change(values);

  /** Draws all fields again from the data. What is half typed, the focus and the open tab stay. */
  refreshFormKey = (): void => this.setState({ formKey: freshKey() });

  readonly followUps: FollowUps = { beforeSave: [], beforeCreate: [], changes: [] };

  afterSave = (write: Step): void => {
    const others = this.followUps.changes.filter(({ name }) => name !== write.name);
    this.followUps.changes = [...others, write];
  };

  /** Serials that were drawn for a document which isn't stored yet. */
  readonly drawn = new Map<string, string>();

  getContent = async (): Promise<DocumentContent> => {
    const { props, state } = this;
    const formData = this.dataToStore;
    const content = state.id ? { ...state.currentContent, formData } : await this.newContent(formData);
    return props.wrapContent ? props.wrapContent(cloneDeep(content)) : content;
  };

  private newContent(formData: FormValues): Promise<DocumentContent> {
    const { props, state, drawn } = this;
    const writes: Step[] = [];
    this.followUps.beforeCreate = writes;
    const afterSave = (write: Step) => void writes.push(write);
    return beforeCreate(state.schema ?? {}, { formData }, props, state, this.childForms[0], { drawn, afterSave });
  }

  // ---------------------------------------------------------------- checks

  validateForms = ({ hideErrorMessage = false } = {}): Promise<boolean> => this.checks.areFormsRight(hideErrorMessage);

  validateList = async (): Promise<string[]> => (await this.checks.wrongLists())[0]?.messages ?? [];

  revealField = (name: string): Promise<void> => this.checks.reveal([name]);

  validateInnerListRequiredField = (formData: FormValues, schema: DocumentSchema): boolean =>
    this.checks.areRowsComplete(formData, schema);

  // ---------------------------------------------------------------- writing

  /** Where the document lies. */
  get address() {
    const { props, state } = this;
    return { serviceName: props.serviceName ?? 'archive', collectionName: state.collectionName ?? '' };
  }

  saveHandler = (options?: SaveOptions): Promise<boolean> => this.writes.saveChecked(options);
  saveButNotValidHandler = (isValidate = false, options?: SaveOptions): Promise<boolean> =>
    this.writes.save(isValidate, options);

  // Older screens name the place that the schema gives to the documents; the page finds it by itself.
  createDataInMySql = this.saveButNotValidHandler;
  modifyDataInMySql = this.saveButNotValidHandler;
  modifyDataInMySqlTable = this.saveButNotValidHandler;

  release = async (): Promise<false | undefined> => ((await release(this)) ? undefined : false);
  newVersion = async (): Promise<false | undefined> => ((await openNewVersion(this)) ? undefined : false);

  clearFiledsValueHandler = (content: DocumentContent): DocumentContent =>
    withoutEmptyFields(content, this.state.schema ?? {});

  exportHandler = async (): Promise<void> => {
    const { exportForm } = await import('./document/sheet');
    await exportForm(this);
  };

  // ---------------------------------------------------------------- drawing

  override render(): ReactNode {
    return <PageView page={this} />;
  }

  /** Keeps the form of a section; one function per section, so that the form isn't drawn again for a new one. */
  formRef(section: string): (form: PlainSchemaForm | null) => void {
    const ref =
      this.formRefs.get(section) ??
      ((form) => {
        if (form) this.forms.set(section, form);
        else this.forms.delete(section);
      });
    this.formRefs.set(section, ref);
    return ref;
  }

  renderForm = (): ReactNode => drawForm(this);
  renderButtons = (): ReactNode => drawButtons(this);

  /** What fields get as reference data. */
  get refDataOfFields(): RefData {
    const { refData, isCollapse } = this.state;
    const { refreshFormKey } = this;
    // Templates name them, too, and they only look at columns and rows.
    for (const given of [refData?.wrapColumns, refData?.showsRow]) if (given) offer(given);
    return this.sameAsBefore('refData', {
      ...refData,
      _isCollapse: isCollapse,
      refreshFormKey,
      _rootComponent: this,
    });
  }

  private readonly given = new Map<string, object>();

  /** The record that was given last time while nothing in it has changed, since those who get it compare it. */
  sameAsBefore<T extends object>(name: string, record: T): T {
    const before = this.given.get(name);
    if (before && shallowEqual(before, record)) return before as T;
    this.given.set(name, record);
    return record;
  }
}

const NO_TEMPLATES = {};

const connect = connectStore(
  withOffered((state) => ({ templates: state.sysTemplate?.templates ?? NO_TEMPLATES, user: signedInUser() })),
);

export const SysDocument = connect(SysDocumentPage) as unknown as DrawnByCode<
  SysDocumentProps & { ref?: Ref<FormPageHandle> }
>;

export default SysDocument;
