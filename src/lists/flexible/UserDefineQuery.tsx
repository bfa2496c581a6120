/** The flexible query: each user's own sets of conditions for a list, in place of the fixed search fields. */
import { cloneDeep } from 'lodash-es';
import { Component, type ReactNode } from 'react';
import type { TemplateRecord } from '@/admin/templates/types';
import type { BusinessDocument } from '@/core/documents';
import { freshKey } from '@/core/ids';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { SysDocument } from '@/forms/SysDocument';
import type { ListRow, RowKey } from '../contract';
import { LeaseItemPackageList } from '../LeaseItemPackageList';
import type { QueryListController } from '../QueryListController';
import type { ConditionRow } from '../query/search';
import { emptied, fixedRows, ofUser, rowsOfSet, withConditions } from './conditions';

interface Props {
  list: QueryListController;
}

/**
 * Ties the list of sets to the form that shows the chosen one. `formKey` is the React key of that
 * form, so a fresh key discards the form with everything typed into it and mounts a new one for
 * the current `selectId`.
 */
export class UserDefineQuery extends Component<Props, { selectId?: RowKey; formKey: string; isReady: boolean }> {
  /**
   * `isReady` holds the form back until the first set is known; otherwise it would mount without
   * an id and load a form that belongs to no set.
   */
  override state = { selectId: undefined as RowKey | undefined, formKey: freshKey(), isReady: false };
  userDefineQueryFormRef: UserDefineQueryForm | null = null;

  /** The list searches by the first set already, which is chosen here in its turn. */
  override async componentDidMount(): Promise<void> {
    // A failed lookup counts as having no set, so `isReady` still becomes true and the form
    // appears.
    const first = await this.props.list.firstKeptSet().catch(() => undefined);
    this.setState({ selectId: first?.uniqueId, isReady: true });
  }

  /**
   * An empty selection keeps the current set. Choosing the same id again is ignored as well, since
   * a new key would throw away the values being typed.
   */
  private readonly choose = ([id]: RowKey[]): void => {
    if (id !== undefined && id !== this.state.selectId) this.setState({ selectId: id, formKey: freshKey() });
  };

  /** The chosen set may be another one now, or gone. */
  private readonly onSetsChange = (sets: ListRow[]): void =>
    this.setState(({ selectId }) => ({
      selectId: sets.some(({ uniqueId }) => uniqueId === selectId) ? selectId : undefined,
      formKey: freshKey(),
    }));

  /** The rows with the values that the user has entered. */
  conditionRows(): readonly ConditionRow[] | undefined {
    // Goes through two refs, this form and the document form inside it. Either is null before
    // mounting and while a new key replaces the form, and the answer is then undefined rather than
    // an empty list.
    const { currentFormData } = this.userDefineQueryFormRef?.userDefineQueryForm?.state ?? {};
    return currentFormData?.conditionList as ConditionRow[] | undefined;
  }

  override render(): ReactNode {
    const { list } = this.props;
    const { selectId, formKey, isReady } = this.state;
    // Fixed rows need no stored set, so the form has conditions to show even when the user keeps
    // none.
    const hasFixedRows = Boolean(list.state.schema?.listSchema?.userDefineQuery?.fixedQueryFields?.length);
    return (
      <>
        <div className="user-define-sets">
          <span>{trStr('灵活查询', 'Flexible query')}:</span>
          <UserDefineQueryFormList list={list} onSelectChange={this.choose} onChange={this.onSetsChange} />
        </div>
        {isReady && (
          <UserDefineQueryForm
            key={formKey}
            id={selectId}
            list={list}
            noQueryCondition={selectId === undefined && !hasFixedRows}
            ref={(form) => {
              this.userDefineQueryFormRef = form;
            }}
          />
        )}
      </>
    );
  }
}

interface SetListProps extends Props {
  onSelectChange: (keys: RowKey[], rows: ListRow[]) => void;
  onChange: (sets: ListRow[]) => void;
}

/** The sets that the user keeps for this list. The first one is chosen when the panel opens. */
export class UserDefineQueryFormList extends Component<SetListProps> {
  override render(): ReactNode {
    const { list, onSelectChange, onChange } = this.props;
    // One pair of user id and query code serves as both `condition` and `appendData`, so the two
    // cannot drift apart.
    const own = ofUser(list.props);
    return (
      <LeaseItemPackageList
        code="userDefineQueryConditionQuery"
        serviceName="archive"
        condition={own}
        appendData={own}
        refData={{ _rootQueryListComponent: list }}
        wrapFormSchema={(template) => withConditions(template, true)}
        isDisableFirstCardNotRemovable
        isDisableRemovableOnlyInTaskguide
        choosesFirst
        onSelectChange={onSelectChange}
        onChange={onChange}
      />
    );
  }
}

interface FormProps extends Props {
  /** The chosen set. */
  id?: RowKey;
  /**
   * True when there is neither a chosen set nor a fixed row. The form then loses its fields and
   * the first two buttons of the list.
   */
  noQueryCondition?: boolean;
}

/** The rows of the chosen set, their values, and the buttons of the list template. */
export class UserDefineQueryForm extends Component<FormProps> {
  userDefineQueryForm: FormPageHandle | null = null;
  /** The fixed rows as they were at first. */
  private readonly initConditionList = fixedRows(this.props.list.state.schema ?? {});

  /**
   * Empties the form before the list resets itself, and waits for the update in between. A fixed
   * row that began with 1 and now holds 5 returns to 1, while a row of the user's own ends up
   * undefined.
   */
  onReset = async (): Promise<void> => {
    const form = this.userDefineQueryForm;
    const rows = (form?.state.currentFormData.conditionList ?? []) as ConditionRow[];
    await form?.updateFormData({ conditionList: emptied(rows, this.initConditionList) });
    await this.props.list.onReset();
  };

  /**
   * Changes the loaded document in place. The fixed rows are cloned because `initConditionList`
   * must keep the first values for a later reset.
   */
  private readonly appendFixedQueryFields = (set: BusinessDocument): void => {
    set.content.formData.conditionList = rowsOfSet(set, cloneDeep(this.initConditionList));
  };

  /**
   * Changes the template's schema in place. The buttons of the list come first; those of the set's
   * template follow only when a set is chosen, as they have nothing to act on otherwise.
   */
  private readonly wrapSchema = (template: TemplateRecord): TemplateRecord => {
    const { list, noQueryCondition } = this.props;
    const { schema } = template.content;
    const buttons = list.state.schema?.buttons ?? [];
    schema.buttons = noQueryCondition
      ? buttons.slice(2)
      : [...buttons, ...(this.props.id ? (schema.buttons ?? []) : [])];
    // Must come before `withConditions`, which then finds no `conditionList` and returns the
    // template as it is.
    if (noQueryCondition) schema.properties = {};
    return withConditions(template, false);
  };

  override render(): ReactNode {
    const { id, list } = this.props;
    const { autoQueryOnDimMount } = list.state.schema?.listSchema?.userDefineQuery ?? {};
    // The form's own reset replaces that of the list, so that a reset button clears the typed
    // values too. In `buttonOnClick` these operations win over props of the same name, whereas in
    // `refData` the entries of the list win over them.
    const operations = { ...list.operations, onReset: this.onReset };
    return (
      <SysDocument
        buttonOnClick={{ ...list.props, ...operations }}
        code="userDefineQueryConditionForm"
        serviceName="archive"
        id={id === undefined ? undefined : String(id)}
        refData={{
          ...operations,
          ...list.props.refData,
          queryCode: list.props.queryCode,
          _rootQueryListComponent: list,
        }}
        initFormData={{ conditionList: cloneDeep(this.initConditionList) }}
        onDataInit={this.appendFixedQueryFields}
        wrapSchema={this.wrapSchema}
        onLoaded={() => {
          // Runs for each newly mounted form, hence again after another set is chosen, because the
          // new key loads the form afresh.
          if (!autoQueryOnDimMount) return undefined;
          // Another set finds other rows, which begin with their first page.
          list.queryFormDataChanged = true;
          return list.onQuery();
        }}
        ref={(form) => {
          this.userDefineQueryForm = form;
        }}
      />
    );
  }
}

export default UserDefineQuery;
