/**
 * The form page: shows one business document, lets it be edited, and saves, releases and versions it. Screens place it
 * with the code of a template and hold its instance by ref.
 *
 * The data live in a `FormModel`, whose newest state is `currentFormData`; an owner may also put other data there.
 */
import { cloneDeep, isEqual, merge, pickBy } from 'lodash-es';
import { Component, type ComponentType, type ReactNode, type Ref } from 'react';
import { shallowEqual } from 'react-redux';
import { isTemplate } from '@/admin/templates';
import type { DocumentSchema, TemplateRecord } from '@/admin/templates/types';
import type { DocumentContent, FormValues, SubObject } from '@/core/documents';
import { strict } from '@/core/documents';
import { freshKey } from '@/core/ids';
import { STAYS } from '@/core/request';
import { connectStore } from '@/core/store';
import { signedInUser } from '@/core/user';
import { trSaveSuccess, trStr } from '@/core/utilsI18n';
import '@/admin/params/models/params';
import '@/admin/templates/models/sysTemplate';
import { taskGuide } from '@/core/taskGuide';
import { isEmptyValue } from '@/core/values';
import { setState } from '@/engine/component';
import type { FormPageHandle, FormPageState, InnerList, RefData } from '@/engine/contract';
import { finishPendingWrites } from '@/engine/pendingWrites';
import { loadWidgets } from '@/engine/registry';
import { getRefData } from '@/engine/rules/refData';
import { getSchemaValue } from '@/engine/schemaValue';
import { mayOverwrite, say, sentenceOf, takeBack, tellAll, tellWhy } from '@/engine/telling';
import { withFieldDefaults } from './document/fieldDefaults';
import { beforeCreate, beforeSave, initFormData, stops } from './document/hooks';
import { mergeChanges, withArrived } from './document/merging';
import { drawButtons, drawForm, PageView } from './document/PageView';
import { readDocument } from './document/reading';
import { missingInRows } from './document/requiredRows';
import { type Section, sectionsOf } from './document/sections';
import { type Stored, store } from './document/storing';
import type { ConnectedProps, SaveAction, SysDocumentProps } from './document/types';
import { findHistoryDocument, generateSubObjs, wasReleased } from './document/versions';
import { FormModel, type Path } from './FormModel';
import type { PlainSchemaForm } from './SchemaForm';
import { completeWithDefaults, type JsonSchema } from './schema';

export type { SysDocumentProps } from './document/types';

type Props = SysDocumentProps & ConnectedProps;
type Some<K extends keyof FormPageState> = FormPageState | Pick<FormPageState, K> | null;
type Change<K extends keyof FormPageState> =
  Some<K> | ((state: Readonly<FormPageState>, props: Readonly<Props>) => Some<K>);
type Messages = Record<'success' | 'failure', string>;

export class SysDocumentPage extends Component<Props, FormPageState> implements FormPageHandle {
  static displayName = 'SysDocument';

  readonly model = new FormModel({}, (before, changed) => this.props.onFormChange?.(before, changed, this) !== false);

  override state: FormPageState = {
    code: this.props.code ?? '',
    id: this.props.id ?? '',
    currentFormData: this.model.data,
    refData: this.props.refData ?? {},
    formKey: '0',
    isCollapse: false,
    loading: true,
    section: '',
    isAllDrawn: false,
  };

  template?: TemplateRecord;
  /** The drawn forms by section. */
  readonly forms = new Map<string, PlainSchemaForm>();
  readonly innerLists = new Set<InnerList>();
  private readonly formRefs = new Map<string, (form: PlainSchemaForm | null) => void>();
  /** The data of the document as the server had them last; nothing for documents that it doesn't hold itself. */
  private stored?: FormValues;
  /** What was sent last while nobody knows whether it arrived. */
  private unanswered?: FormValues;
  /** The data whose fields were found right last. */
  private checked?: FormValues;
  private isKnownToOwner = false;
  private isTouched = false;
  private savedEdits = 0;
  private isGone = false;
  private opening = 0;
  private writing: Promise<unknown> = Promise.resolve();

  get wrappedInstance(): this {
    return this;
  }

  get templates(): Props['templates'] {
    return this.props.templates;
  }

  /** Whether closing the page would lose something. What is typed into a search form is nothing to keep. */
  get isUnsaved(): boolean {
    return this.isTouched && this.model.edits !== this.savedEdits && !this.state.refData._rootQueryListComponent;
  }

  /** The user has begun to work here. What rules filled in before is no loss. */
  noteTouch = (): void => {
    if (!this.isTouched) this.savedEdits = this.model.edits;
    this.isTouched = true;
  };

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
    try {
      const state = await this.read();
      if (!isCurrent()) return;
      this.isTouched = false;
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

  private async read(): Promise<Partial<FormPageState> & Pick<FormPageState, 'currentFormData'>> {
    const { props } = this;
    const { code = '', serviceName = 'archive' } = props;
    if (!props.getSchema) await props.dispatch({ type: 'sysTemplate/getTemplateByCode', code, serviceName });
    const schema = this.getSchema();
    if (!schema) throw new Error(trStr(`表单模板“${code}”不存在`, `There is no form template "${code}"`));

    const collectionName = this.template?.content.collectionName;
    const [ownRefData, { document, stored }, relationConfig] = await Promise.all([
      getRefData(schema, props, { schemaCode: code }),
      readDocument(this, schema, { serviceName, collectionName: collectionName ?? '' }),
      this.readRelationConfig(schema),
      loadWidgets(schema),
      props.dispatch({ type: 'params/getSchemaParam', schema }),
    ]);
    const refData = { ...ownRefData, ...props.refData };
    const state = { ...this.state, code, schema, template: this.template, collectionName, refData, relationConfig };

    if (!document) {
      const formData = await this.newFormData(schema, state);
      return { ...state, id: '', currentFormData: formData, auditFormData: undefined, currentContent: undefined };
    }
    this.isKnownToOwner = true;
    this.stored = stored;
    await props.onDataInit?.(document);
    const { content, id, uniqueId } = document;
    const read = { ...state, id: id || uniqueId, auditFormData: document };
    return {
      ...read,
      commitId: document.commitId,
      currentContent: content,
      currentFormData: completeWithDefaults(schema as JsonSchema, content?.formData ?? {}),
      historyDocument: await findHistoryDocument(this, schema, read),
    };
  }

  private async newFormData(schema: DocumentSchema, state: FormPageState): Promise<FormValues> {
    const { initFormData: first, appendData } = this.props;
    const content = { formData: { ...first, ...appendData } };
    const { formData } = await initFormData(schema, content, this.props, state, this.childForms[0]);
    const complete = completeWithDefaults(schema as JsonSchema, formData);
    if (this.props.readonlyPage || state.refData.__preview) return complete;
    return withFieldDefaults({ schema, formData: complete, refData: state.refData, component: this });
  }

  private async readRelationConfig({ relationConfigCode: code }: DocumentSchema): Promise<TemplateRecord | undefined> {
    if (typeof code !== 'string') return undefined;
    const template = await this.props.dispatch({ type: 'sysTemplate/getTemplateByCode', code });
    return isTemplate(template) ? template : undefined;
  }

  getSchema = (): DocumentSchema | undefined => {
    const { getSchema, wrapSchema, templates, code = '' } = this.props;
    if (getSchema) return getSchema();
    const template = templates[code];
    if (!isTemplate(template)) return undefined;
    this.template = typeof wrapSchema === 'function' ? wrapSchema(cloneDeep(template)) : template;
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

  formChangeHandler = (values: FormValues): void => void this.model.change(values);

  /** Draws all fields again from the data. What is half typed, the focus and the open tab stay. */
  refreshFormKey = (): void => this.setState({ formKey: freshKey() });

  getContent = async (): Promise<DocumentContent> => {
    const { props, state } = this;
    const formData = { ...this.getFormData(), ...props.appendData };
    const content = state.id
      ? { ...state.currentContent, formData }
      : await beforeCreate(state.schema ?? {}, { formData }, props, state, this.childForms[0]);
    return props.wrapContent ? props.wrapContent(cloneDeep(content)) : content;
  };

  // ---------------------------------------------------------------- checks

  validateForms = async ({ hideErrorMessage = false } = {}): Promise<boolean> => {
    const { schema, loading, failure } = this.state;
    if (!schema || loading || failure || !(await this.areFieldsRight(hideErrorMessage))) return false;
    try {
      const formData = { ...this.getFormData(), ...this.props.appendData };
      return await beforeSave(schema, formData, this.props, this.state);
    } catch (error) {
      tellWhy(error);
      return false;
    }
  };

  private async areFieldsRight(hideErrorMessage = false): Promise<boolean> {
    const { schema = {} } = this.state;
    await finishPendingWrites();
    await setState<FormPageState>(this, { isAllDrawn: true });
    const formData = this.getFormData();
    for (const { name } of sectionsOf(schema)) {
      const form = this.forms.get(name);
      const failures = (await form?.validateFields()) ?? [];
      const [first] = failures;
      if (!first) continue;
      if (hideErrorMessage) return false;
      tellAll(failures.flatMap(({ messages }) => messages));
      await this.reveal(first.path, name);
      return false;
    }
    const wrong = await this.firstWrongList();
    if (wrong) {
      if (hideErrorMessage) return false;
      tellAll(wrong.messages);
      if (wrong.path) await this.reveal(wrong.path);
      return false;
    }
    const { isValidateListRequiredField } = schema.uiSchema?.validateConfig ?? {};
    if (isValidateListRequiredField !== false && !this.validateInnerListRequiredField(formData, schema)) return false;
    this.checked = formData;
    return this.areStillRight(hideErrorMessage);
  }

  /** What was typed while a check, or a save, waited for the server has to be right as well. */
  private async areStillRight(hideErrorMessage = false): Promise<boolean> {
    const { checked } = this;
    return !checked || isEqual(checked, this.getFormData()) || this.areFieldsRight(hideErrorMessage);
  }

  validateInnerListRequiredField = (formData: FormValues, schema: DocumentSchema): boolean => {
    const missing = missingInRows(formData, schema, this);
    if (!missing) return true;
    say('error', missing.message);
    void this.reveal([missing.list]);
    return false;
  };

  /** Brings a field before the user's eyes: one that can't be seen can't be mended. */
  private async reveal(path: Path, section = this.sectionOf(path)): Promise<void> {
    await setState<FormPageState>(this, { section, isCollapse: false });
    await this.forms.get(section)?.scrollTo(path);
  }

  private sectionOf([field]: Path): string {
    const holds = ({ schema }: Section) => String(field) in (schema.properties ?? {});
    return sectionsOf(this.state.schema ?? {}).find(holds)?.name ?? this.state.section;
  }

  validateList = async (): Promise<string[]> => (await this.firstWrongList())?.messages ?? [];

  private async firstWrongList(): Promise<{ path?: Path; messages: string[] } | undefined> {
    for (const list of this.innerLists) {
      const messages = await list.validateList();
      if (messages?.length) return { path: list.path, messages };
    }
    return undefined;
  }

  private async mayStore(): Promise<boolean> {
    try {
      return (await this.validateForms()) && !stops(await this.props.validate?.(this));
    } catch (error) {
      tellWhy(error);
      return false;
    }
  }

  // ---------------------------------------------------------------- saving

  saveHandler = async (): Promise<boolean> => {
    if (!(await this.mayStore())) return false;
    const isSaved = await this.saveButNotValidHandler(true);
    const { autoCompleteBusinessUnitWhenSave: complete } = this.props;
    if (isSaved && complete) {
      const answer = typeof complete === 'function' ? await complete(this) : true;
      if (answer === true || answer === 1) await taskGuide().completeBusinessUnit(this);
    }
    return isSaved;
  };

  saveButNotValidHandler = async (isValidate = false): Promise<boolean> => {
    await finishPendingWrites();
    const messages = isValidate
      ? { success: trSaveSuccess(), failure: trStr('保存失败!', 'Saving failed!') }
      : {
          success: trStr('暂存成功!', 'Saved for later!'),
          failure: trStr('暂存失败!', 'Saving for later failed!'),
        };
    return this.write(messages.failure, async () => {
      if (!(await this.catchUp()) || (isValidate && !(await this.areStillRight()))) return undefined;
      const { message: own } = await this.send(messages, isValidate);
      if (own !== null) say('success', own ?? messages.success);
      return () => this.tellOwner(this.kindOfSave);
    });
  };

  /** Stores the data and takes over the answer. What the user typed while it travelled stays. */
  private async send(messages: Messages, isValidate: boolean): Promise<Stored> {
    const sent = this.getFormData();
    const { edits } = this.model;
    const isChecked = sent === this.checked;
    const content = await this.getContent();
    const order = { ...content, formData: { ...content.formData, _isValidate: isValidate } };
    this.unanswered = order.formData;
    const stored = await this.store(order, messages);
    this.unanswered = undefined;
    this.savedEdits = edits;
    await this.keep(stored, sent);
    // What the server has added to right data needs no check of its own.
    if (isChecked && this.model.edits === edits) this.checked = this.getFormData();
    return stored;
  }

  private async store(content: DocumentContent, messages: Messages): Promise<Stored> {
    const { props, state } = this;
    const { id } = state;
    // Rows of a list that lives in another form go there; they are saved with it, and not before.
    const asRow = (row = '') => ({
      id: row,
      document: { id: row, uniqueId: row, content },
      formData: content.formData,
      message: null,
    });
    if (!id && props.onCreate) return asRow(await props.onCreate(content));
    if (id && props.onModify) {
      await props.onModify(id, content);
      return asRow(id);
    }
    const { schema = {}, template } = state;
    return store({ page: this, schema, template, serviceName: props.serviceName ?? 'archive', id, content, messages });
  }

  // Older screens name the place that the schema gives to the documents; the page finds it by itself.
  createDataInMySql = this.saveButNotValidHandler;
  modifyDataInMySql = this.saveButNotValidHandler;
  modifyDataInMySqlTable = this.saveButNotValidHandler;

  /**
   * Writes stand in line, so that a second one knows the id that the first one got. A write that fails says so and
   * leaves everything as it was; the owner hears of one that succeeded, after the page has taken the answer.
   */
  private async write(failed: string, run: () => Promise<(() => Promise<void>) | undefined>): Promise<boolean> {
    if (this.state.loading || this.state.failure) return false;
    takeBack();
    const turn = this.writing.then(run);
    this.writing = turn.catch(() => undefined);
    let tell: (() => Promise<void>) | undefined;
    try {
      tell = await turn;
    } catch (error) {
      console.error(error);
      say('error', sentenceOf(failed, error));
      return false;
    }
    await tell?.();
    return Boolean(tell);
  }

  /**
   * Takes over what became of the document on the server since this page had it from there, so that the next write
   * undoes nobody's work. False when the user wants to look into it first.
   */
  private async catchUp(): Promise<boolean> {
    const { stored, state } = this;
    if (!state.id || !stored) return true;
    const document = await strict.getDocumentById({ ...this.address, id: state.id }, STAYS);
    const isSame = document?.status === state.auditFormData?.status && isEqual(document?.content.formData, stored);
    if (!document || isSame) return true;
    const { formData } = document.content;
    const before = this.unanswered ? withArrived(stored, this.unanswered, formData) : stored;
    const { disputed } = mergeChanges(before, this.getFormData(), formData);
    if (disputed.length && !(await mayOverwrite(disputed, state.schema))) return false;
    await this.keep({ id: state.id, document, formData }, before);
    return true;
  }

  /** Takes over the document as the server has it, but for what was changed here since `before`. */
  private async keep({ id, document, formData }: Omit<Stored, 'message'>, before: FormValues): Promise<void> {
    const { data: currentFormData } = mergeChanges(before, this.getFormData(), formData);
    const { props, state } = this;
    const isRow = props.onCreate || props.onModify;
    this.stored = document && !isRow ? cloneDeep(formData) : undefined;
    const content = document?.content ?? { ...state.currentContent, formData };
    await setState<FormPageState>(this, {
      id: id || state.id,
      commitId: document?.commitId,
      currentFormData,
      currentContent: content,
      auditFormData: document ?? { ...state.auditFormData, id, content },
    });
  }

  private get kindOfSave() {
    return this.isKnownToOwner ? 'modify' : 'create';
  }

  private async tellOwner(action: SaveAction, kind?: 'create' | 'modify'): Promise<void> {
    this.isKnownToOwner = true;
    await this.props.onDataCreate?.({ ...this.state }, action, kind);
  }

  // ---------------------------------------------------------------- releases and versions

  release = async (): Promise<false | undefined> => {
    if (!(await this.mayStore())) return false;
    const failed = trStr('发布失败!', 'The release failed!');
    const isReleased = await this.write(failed, async () => {
      const { id, auditFormData: before } = this.state;
      // Stored first, so that a second try after a lost answer releases the same document and not another one.
      if (!id) await this.send({ success: '', failure: failed }, true);
      else if (!(await this.catchUp())) return undefined;
      const { auditFormData: latest, schema = {} } = this.state;
      // The answer to an earlier try was lost, or somebody else was faster.
      const isDone = wasReleased(before, latest) && isEqual(this.getFormData(), latest?.content?.formData);
      if (!isDone) {
        if (!(await this.areStillRight())) return undefined;
        await this.sendRelease(schema);
      }
      return async () => {
        await this.tellOwner('release', this.kindOfSave);
        await this.props.updateReadonlyPage?.(true);
        await this.compare();
      };
    });
    return isReleased ? undefined : false;
  };

  private async sendRelease(schema: DocumentSchema): Promise<void> {
    const { address } = this;
    const { id, auditFormData, relationConfig, code } = this.state;
    const sent = this.getFormData();
    const { edits } = this.model;
    const order = {
      ...address,
      id,
      commitData: await this.releasedContent(schema),
      subObjs: this.subObjs,
      dataProcessors: schema.dataProcessors ?? relationConfig?.content.schema.dataProcessors,
      schemaUniqueCode: code,
    };
    const document = await strict.release(order, STAYS).catch(async (error: unknown) => {
      // The answer may be lost although the work was done.
      const latest = await strict.getDocumentById({ ...address, id }, STAYS).catch(() => undefined);
      if (latest && wasReleased(auditFormData, latest)) return latest;
      throw error;
    });
    this.savedEdits = edits;
    await this.keep({ id: document.id, document, formData: document.content.formData }, sent);
  }

  private async releasedContent(schema: DocumentSchema): Promise<DocumentContent> {
    const content = await this.getContent();
    const appendData = getSchemaValue<FormValues>(this, schema, 'apiConfig.release.appendData');
    const complete = { ...content, formData: { ...merge({}, content.formData, appendData), _isValidate: true } };
    const replaced = (await this.props.beforeCreate?.(complete, 'release')) || complete;
    return this.clearFiledsValueHandler(replaced);
  }

  /** Takes the empty ones among the fields that the schema names out of the content. 0 is a value, and so is a list. */
  clearFiledsValueHandler = (content: DocumentContent): DocumentContent => {
    const { clearFiledsValue: names = [] } = this.state.schema ?? {};
    const isKept = (value: unknown, name: string) => !names.includes(name) || !(isEmptyValue(value) || value === false);
    return { ...content, formData: pickBy(content.formData, isKept) };
  };

  newVersion = async (): Promise<false | undefined> => {
    const isOpened = await this.write(trStr('新建版本失败!', 'The new version failed!'), async () => {
      const { id } = this.state;
      const document = await strict.newVersion({ ...this.address, id, subObjs: this.subObjs }, STAYS);
      await this.keep({ id, document, formData: document.content.formData }, this.stored ?? this.getFormData());
      return async () => {
        await this.props.updateReadonlyPage?.(false);
        await this.tellOwner('newVersion');
        await this.compare();
      };
    });
    return isOpened ? undefined : false;
  };

  /** Each version is compared with the one before it. */
  private async compare(): Promise<void> {
    const { schema = {} } = this.state;
    this.setState({ historyDocument: await findHistoryDocument(this, schema, this.state) });
  }

  private get address() {
    const { props, state } = this;
    return { serviceName: props.serviceName ?? 'archive', collectionName: state.collectionName ?? '' };
  }

  private get subObjs(): SubObject[] {
    return generateSubObjs(this.state.relationConfig?.content.schema.properties?.children?.properties);
  }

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

const connect = connectStore((state) => ({
  templates: state.sysTemplate?.templates ?? NO_TEMPLATES,
  user: signedInUser(),
}));

export const SysDocument = connect(SysDocumentPage) as ComponentType<SysDocumentProps & { ref?: Ref<FormPageHandle> }>;

export default SysDocument;
