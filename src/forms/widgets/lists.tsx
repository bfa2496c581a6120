/** Fields that hold a whole list screen, or pick a row of one. */
import { Button, Modal, Tabs } from 'antd';
import { isEqual, omitBy } from 'lodash-es';
import { Component, type ReactNode } from 'react';
import { getTemplateByCode } from '@/admin/templates';
import { configOf } from '@/admin/templates/fields';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { onDemand } from '@/components/onDemand';
import type { FormValues } from '@/core/documents';
import { getAction } from '@/core/expressions';
import { findNamespace } from '@/core/namespaces';
import { tellFailure } from '@/core/request';
import { isUrl } from '@/core/utils';
import { trStr } from '@/core/utilsI18n';
import { listIn } from '@/core/values';
import { runOperation } from '@/engine/buttons';
import type { Control, InnerList } from '@/engine/contract';
import { labelOf } from '@/engine/formItem';
import { widget } from '@/engine/frame';
import { Nested } from '@/engine/nested';
import type { Setting } from '@/engine/settings';
import type { ListHandle, ListRow, PageRecord, QueryListHandle, QueryListProps } from '@/lists/contract';
import { DocumentPicker, type Picked, plainDefault } from './documents';
import { pickedDocument, serviceName } from './parts/declared';
import { listOf } from './parts/options';
import { pageOf, registerList } from './parts/page';
import { type FieldProps, isOn, settingWith } from './parts/settings';

// The lists draw forms in their turn, so neither can wait for the other.
const QueryList = onDemand(() => import('@/lists/QueryList'), 'QueryList');
const SysDocument = onDemand(() => import('../SysDocument'), 'SysDocument');

/**
 * Picks the four task guide fields out of a field's props, so that a list inside the form gets
 * these as props of its own beside the whole of `widgetData`.
 */
const taskGuideProps = ({ taskGuideContextId, taskGuideData, taskGuideFlag, onFrush }: FieldProps) => ({
  taskGuideContextId,
  taskGuideData,
  taskGuideFlag,
  onFrush,
});

interface ListInFormProps extends Partial<QueryListProps> {
  queryCode: string;
  widgetData: FieldProps;
  /**
   * Gets the list when it mounts and null when it goes, since it is called from a ref.
   */
  keep?: (list: QueryListHandle | null) => void;
}

/**
 * A list is slow to draw, and the data of the form around it change with each key. It is drawn again when it is set up
 * otherwise, or when other rows belong to it.
 */
class ListInForm extends Component<ListInFormProps> {
  /**
   * Null until the list, which loads on demand, has mounted, and null again once it is gone.
   */
  private list: QueryListHandle | null = null;
  /** What the list knows as the widget that holds it. */
  private readonly widget = { props: this.props.widgetData };

  /**
   * `widgetData` is a fresh copy at each draw of the form, so it is left out of the deep
   * comparison and only its `refData` and `auditFormData` are compared, by identity. Functions
   * among the other props count as changed when they are new objects, so handlers passed in should
   * keep their identity.
   */
  override shouldComponentUpdate({ widgetData, ...next }: ListInFormProps): boolean {
    const { list } = this;
    const { widgetData: before, ...now } = this.props;
    // Done before the decision: when the draw is skipped, this object is the only way by which the
    // list still sees the new props of the field.
    this.widget.props = widgetData;
    const isSetUpAlike =
      isEqual(next, now) && widgetData.refData === before.refData && widgetData.auditFormData === before.auditFormData;
    // With no list mounted yet nobody can be asked, so each update goes through. Otherwise the
    // list judges whether the new field data would make it query for other rows.
    return !isSetUpAlike || !list || list.asksOtherWith({ ...list.props, widgetData } as QueryListProps);
  }

  /**
   * An instance field and not an inline arrow, as React would call a new ref function with null
   * and then the list at each draw.
   */
  private readonly register = (list: QueryListHandle | null): void => {
    this.list = list;
    this.props.keep?.(list);
  };

  /**
   * `keep` is taken out because it is meant for this class alone. The spread comes last, so a
   * `queryListWidget` from the caller replaces the one held here: `FormList` passes itself, the
   * tabs leave the default.
   */
  override render(): ReactNode {
    const { keep: _, ...props } = this.props;
    return (
      <Nested code={props.queryCode}>
        <QueryList ref={this.register} queryListWidget={this.widget} {...props} />
      </Nested>
    );
  }
}

/** What the template gives the list. What it names in vain would stay as a text, which no list can call. */
const listPropsOf = (props: FieldProps): Partial<QueryListProps> =>
  omitBy(
    settingWith<Partial<QueryListProps>>(props, 'queryListProps', { ...props.refData, props }),
    (value) => typeof value === 'string' && value.startsWith('$'),
  );

/** A list screen inside the form. Its rows can be the field's value. */
class FormList extends Component<{ control: Control<unknown> }> implements InnerList {
  readonly path = this.props.control.props.path;
  private list: ListHandle | null = null;

  /**
   * The root component knows the inner lists through this set, and the entry must go again on
   * unmount, or a list that is gone would still be found there. Without a root component both
   * steps do nothing.
   */
  override componentDidMount(): void {
    this.props.control.props.refData._rootComponent?.innerLists.add(this);
  }

  override componentWillUnmount(): void {
    this.props.control.props.refData._rootComponent?.innerLists.delete(this);
  }

  /** Rows that could not be read must not be stored as none. */
  readonly validateList = async (): Promise<string[] | undefined> => {
    const { props, config } = this.props.control;
    const isKept = isOn(config.saveQueryListDataToFormData);
    // Three things must meet for an objection: the rows are the field's value, the last reading
    // failed, and the field holds no rows. With 3 rows stored from before, a failed reading
    // passes, since those rows are still there to be saved.
    if (!isKept || !this.list?.state.failure || listOf(props.value).length) return undefined;
    const label = labelOf({ ...props });
    return [trStr(`${label}读取失败，请重试`, `${label} could not be read, please try again`)];
  };

  /**
   * Worked out anew at each access, so that the settings follow the present props of the field.
   */
  private get settings(): Omit<Partial<QueryListProps>, 'widgetData'> {
    return listPropsOf(this.props.control.props);
  }

  /**
   * The one gate between list and field: unless the setting makes the rows the value, nothing that
   * the list does is reported.
   */
  private readonly keepRows = (rows: readonly ListRow[]): void => {
    const { config, report } = this.props.control;
    if (isOn(config.saveQueryListDataToFormData)) report(rows);
  };

  /**
   * Stands in front of the template's own `afterQuery`, which it calls with the same arguments and
   * whose answer it returns. Rows read for an export still go to that hook, but they are not kept,
   * as they are not what the list shows.
   */
  private readonly afterQuery = (rows: ListRow[], page?: PageRecord) => {
    if (!page?.isExport) this.keepRows(rows);
    return this.settings.afterQuery?.(rows, page);
  };

  /**
   * The wait lets the list finish its own update first; failure and rows are then both read from
   * its state, not from the rows passed in.
   */
  private readonly onChange = (_: ListRow[], list: ListHandle): void => {
    // A list that could not be read shows no rows; the field keeps those it has.
    setTimeout(() => list.state.failure || this.keepRows(list.state.dataSource));
  };

  /**
   * Reads the value when the list asks, not when the form was drawn, so the function can stay the
   * same while the rows change.
   */
  private readonly stored = () => this.props.control.props.value;

  private readonly dropRows = (): void => this.keepRows([]);

  private readonly register = (list: ListHandle | null): void => {
    this.list = list;
    registerList(this.props.control.props, list);
  };

  /**
   * The order of the props matters. The template's settings may replace what stands above them,
   * such as `serviceName` or `readonlyPage`, but not the four handlers below, on which the keeping
   * of rows depends.
   */
  override render(): ReactNode {
    const { props, config, disabled } = this.props.control;
    return (
      <ListInForm
        keep={this.register}
        queryCode={String(config.queryCode ?? '')}
        serviceName="archive"
        widgetData={{ ...props }}
        queryListWidget={this}
        readonlyPage={disabled}
        {...this.settings}
        {...taskGuideProps(props)}
        afterQuery={this.afterQuery}
        queryFromFormData={this.stored}
        onChange={this.onChange}
        onOtherQuestion={this.dropRows}
      />
    );
  }
}

/**
 * Shared by the widgets below; the one with tabs spreads it and changes only `kind`, as it takes
 * several codes.
 */
const queryCode: Setting = {
  kind: 'list',
  label: ['queryCode', 'List'],
  hint: ['要显示的列表模板', 'Template of the list'],
};
const queryListProps: Setting = { kind: 'json', label: ['列表属性', 'Properties of the list'], isComputed: true };

export const QueryListWidget = widget<unknown>({
  title: ['嵌入列表', 'List inside the form'],
  settings: {
    queryCode,
    queryListProps,
    saveQueryListDataToFormData: { kind: 'switch', label: ['把列表数据存入表单', 'The rows are the value'] },
  },
  draw: (control) => <FormList control={control} />,
  // The conditions of the list's own template may mention any field.
  reads: 'all',
  keepsControl: true,
  isWide: true,
  labelAbove: true,
  without: ['default', 'processors'],
});

/** A row as a document; the records of stored queries are flat. */
const asDocument = (row: ListRow): Picked => (row.content ? row : { ...row, content: { formData: row as FormValues } });

/** Picks a row of a list in a dialog and fills the form from it. */
export const QueryListPopupWidget = widget<unknown>({
  title: ['弹窗选择列表记录', 'Record picked from a list'],
  settings: { queryCode, serviceName, queryListProps, ...pickedDocument },
  // The settings may overrule the switches above them, but not `onPopupSelect`, which ends the
  // picking. A flat row such as {name: 'A'} is handed over with content {formData: {name: 'A'}},
  // while a row that has `content` goes as it is. Clearing takes a document whose form data is
  // empty.
  draw: (control) => (
    <DocumentPicker control={control}>
      {(take, close) => (
        <>
          <QueryList
            ref={(list: QueryListHandle | null) => registerList(control.props, list)}
            queryCode={String(control.config.queryCode ?? '')}
            serviceName={control.config.serviceName ?? 'archive'}
            widgetData={{ ...control.props }}
            isQueryListPopup
            single
            noAddButton
            noRemoveButton
            hideOperationColumn
            hideSelection
            {...listPropsOf(control.props)}
            onPopupSelect={(row) => take(asDocument(row))}
          />
          <div className="form-picker-buttons">
            <Button onClick={() => take({ content: { formData: {} } })}>{trStr('清空', 'Clear')}</Button>
            <Button onClick={close}>{trStr('取消', 'Cancel')}</Button>
          </div>
        </>
      )}
    </DocumentPicker>
  ),
  defaultOf: plainDefault,
});

function ListTabs({ control }: { control: Control<unknown> }): ReactNode {
  const { config, props, disabled } = control;
  // Blanks and empty parts fall away: "a, b,," gives a and b, and no setting at all gives no tabs.
  const codes = String(config.queryCode ?? '')
    .split(',')
    .map((code) => code.trim())
    .filter(Boolean);
  // The joined codes are the key of the look-up, and without codes there is none. Titles come back
  // in the order of the codes, so they are matched by position. A single failed template fails the
  // whole look-up, and tabs without a title show their code.
  const { value: titles = [], ...lookUp } = useLookUp(codes.join() || undefined, () =>
    Promise.all(codes.map(async (code) => String((await getTemplateByCode(code)).content?.title ?? code))),
  );
  return (
    <>
      <LookUpFailure {...lookUp} />
      <Tabs
        items={codes.map((code, at) => ({
          key: code,
          label: trStr(titles[at] ?? code),
          children: (
            <ListInForm
              queryCode={code}
              serviceName={config.serviceName ?? 'archive'}
              widgetData={{ ...props }}
              readonlyPage={disabled}
              {...taskGuideProps(props)}
            />
          ),
        }))}
      />
    </>
  );
}

/** List screens side by side under tabs; the setting names their codes, separated by commas. */
export const TabsWidget = widget<unknown>({
  title: ['列表页签', 'Lists under tabs'],
  settings: { queryCode: { ...queryCode, kind: 'lists' }, serviceName },
  draw: (control) => <ListTabs control={control} />,
  reads: 'all',
  keepsControl: true,
  isWide: true,
  // The tabs report no value of their own, so a demand for one could not be met here.
  isRequired: () => false,
  without: ['default', 'processors', 'ownRules'],
});

interface ComponentTab {
  title?: string;
  componentName?: string;
  /**
   * Handed on as props to the form or list in the tab.
   */
  [setting: string]: unknown;
}

/** Forms and lists side by side under tabs. Each is told what stands beside its name: the code of its template, an id. */
export const ComponentTabsWidget = widget<unknown>({
  title: ['页签组件', 'Forms and lists under tabs'],
  settings: {
    tabs: {
      kind: 'json',
      label: ['页签', 'Tabs'],
      hint: [
        '每个页签：title、componentName（SysDocumentEdit 或 QueryList）及其设置，如 code、queryCode',
        'Each with its title, a componentName (SysDocumentEdit or QueryList) and what that is told: code, queryCode',
      ],
    },
  },
  // The title is also the key of its tab, so titles should differ. A tab's own settings come last
  // and win, for instance over `readonlyPage`. A `componentName` other than the two leaves the tab
  // empty.
  draw: ({ config, props, disabled }) => (
    <Tabs
      items={listIn<ComponentTab>(config.tabs).map(({ title = '', componentName, ...settings }) => ({
        key: title,
        label: trStr(title),
        children: (
          <>
            {componentName === 'SysDocumentEdit' && (
              <Nested code={String(settings.code ?? '')}>
                <SysDocument code={String(settings.code ?? '')} readonlyPage={disabled} {...settings} />
              </Nested>
            )}
            {componentName === 'QueryList' && (
              <ListInForm
                queryCode={String(settings.queryCode ?? '')}
                widgetData={{ ...props }}
                readonlyPage={disabled}
                {...settings}
              />
            )}
          </>
        ),
      }))}
    />
  ),
  keepsControl: true,
  isWide: true,
  isRequired: () => false,
  without: ['default', 'processors', 'ownRules'],
});

interface DialogState {
  modalProps: { title: string; visible: boolean };
}

/** A value as a button. Its handler, from the settings, opens the dialog with the form by answering true. */
class ValueButton extends Component<{ control: Control<unknown> }, DialogState> {
  override state: DialogState = { modalProps: { title: '对话框标题', visible: false } };

  /**
   * Closes the dialog by either of its callbacks. The title stays, and the promise resolves once
   * the state has been applied.
   */
  readonly onModalCallback = (): Promise<void> => this.show({ visible: false });

  /**
   * Merges into the state of that moment, so a change of one field leaves the other alone, also
   * when several calls follow each other.
   */
  private show(change: Partial<DialogState['modalProps']>): Promise<void> {
    return new Promise((resolve) =>
      this.setState(({ modalProps }) => ({ modalProps: { ...modalProps, ...change } }), resolve),
    );
  }

  override render(): ReactNode {
    const { props, value } = this.props.control;
    const { title, visible } = this.state.modalProps;
    // What the handler can use: this component as `_this`, the page and the record, the latter two
    // as empty objects where there are none.
    const context = { _this: this, _page: pageOf(props) ?? {}, _record: props.auditFormData ?? {} };
    // The computed `onClick` is thrown away. The handler is taken raw from the schema below and
    // resolved only at the click, with this draw's context.
    const { onClick: _, ...button } = settingWith<{ onClick?: unknown }>(props, 'linkButtonProps', context) ?? {};
    const { onClick } = (configOf(props.schema).linkButtonProps ?? {}) as { onClick?: unknown };
    const press = () => {
      try {
        // Only a plain true opens the dialog; a promise, as an async handler returns, does not.
        // `text` is declared further down, which works because this runs at a click, after the
        // draw has ended.
        if (getAction(onClick, context)?.() === true) void this.show({ title: text, visible: true });
      } catch (error) {
        tellFailure(error);
      }
    };
    const text = String(value ?? '');
    return (
      <>
        <Button type="link" className="form-link" {...button} onClick={press}>
          {text}
        </Button>
        <Modal
          open={visible}
          title={title}
          width="100%"
          footer={null}
          destroyOnHidden
          onOk={this.onModalCallback}
          onCancel={this.onModalCallback}
        >
          <SysDocument code="tab-test" />
        </Modal>
      </>
    );
  }
}

export const LinkButtonWidget = widget<unknown>({
  title: ['链接按钮', 'Link that runs something'],
  settings: { linkButtonProps: { kind: 'json', label: ['按钮属性', 'Properties of the button'], isComputed: true } },
  draw: (control) => <ValueButton control={control} />,
  keepsControl: true,
  without: ['processors', 'ownRules'],
});

/**
 * Both names of a kind lead to the same scheme; a `type` not listed here falls through to the
 * later cases of `linkOf`.
 */
const SCHEMES: Record<string, string> = { email: 'mailto:', mail: 'mailto:', tel: 'tel:', phone: 'tel:' };

/**
 * A value that leads somewhere: `type` says whether it is an address of the web, a route of this system, a mailbox or a
 * telephone. With a `function` it runs the page's operation of that name, as the page's buttons do.
 */
function linkOf(value: unknown, props: FieldProps): ReactNode {
  const { type, function: operation } = configOf(props.schema);
  const text = String(value ?? '');
  // Comes before the check for an empty value, because an operation can run without one: the
  // button then shows the field's label.
  if (typeof operation === 'string' && operation) {
    // Outside a root component the operation gets an object that has only the field's props.
    const page = props.refData._rootComponent ?? { props };
    return (
      <Button type="link" size="small" onClick={() => runOperation({ onClick: operation, btnName: props.label }, page)}>
        {text || labelOf({ ...props })}
      </Button>
    );
  }
  if (!text) return '';
  const scheme = SCHEMES[String(type)];
  // Blanks and the like are escaped: "010 123" becomes "tel:010%20123".
  if (scheme) return <a href={`${scheme}${encodeURI(text)}`}>{text}</a>;
  // "/orders" opens as a screen of the system whatever the type says. "//host/x" does not, since a
  // browser takes that for another host.
  if (type === 'route' || (text.startsWith('/') && !text.startsWith('//'))) {
    // The text serves as both id and url of the menu tab. Without the `menuTab` namespace the
    // click does nothing.
    const open = () => findNamespace('menuTab')?.openMenu({ id: text, name: labelOf({ ...props }), url: text });
    return (
      <Button type="link" className="form-link" size="small" onClick={open}>
        {text}
      </Button>
    );
  }
  // Other schemes could run something in the page.
  if (!isUrl(text)) return text;
  return (
    <a href={text} target="_blank" rel="noreferrer">
      {text}
    </a>
  );
}

export const LinkWidget = widget<unknown>({
  title: ['链接', 'Link'],
  settings: {
    type: {
      kind: 'choice',
      label: ['type', 'Kind of address'],
      choices: [
        ['url', '网址', 'Web'],
        ['route', '系统页面', 'Screen of this system'],
        ['email', '邮箱', 'Mailbox'],
        ['tel', '电话', 'Telephone'],
      ],
    },
    function: {
      kind: 'text',
      label: ['function', 'Operation of the page'],
      hint: ['点击时执行的页面操作；留空则打开地址', 'Runs at a click; the address opens if empty'],
    },
  },
  draw: () => null,
  isText: () => true,
  asText: linkOf,
  // The bare text, without the link that `asText` builds; null and undefined become empty.
  plainText: (value) => String(value ?? ''),
});
