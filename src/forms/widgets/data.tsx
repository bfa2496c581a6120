/** Fields that choose from data which they load themselves: from a service, or from the documents of a collection. */
import { Select } from 'antd';
import { debounce, isNil, uniqBy } from 'lodash-es';
import { Component, type ReactNode, useMemo, useState } from 'react';
import { configOf } from '@/admin/templates/fields';
import { clearable } from '@/components/clearable';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { strict } from '@/core/documents';
import { findPropValue } from '@/core/expressions';
import { nameSeparator } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { Control } from '@/engine/contract';
import { widget } from '@/engine/frame';
import { ValueDisplay } from './displays';
import { askDataSource, type DataSource } from './parts/dataSource';
import { dataSource, documents, treeRecordMap } from './parts/declared';
import { documentNames } from './parts/documentNames';
import {
  Checks,
  type ChoiceProps,
  choiceOf,
  emptyNote,
  listOf,
  type Option,
  type OptionSource,
  type OptionValue,
  optionTexts,
  pleaseSelect,
  TreeDropDown,
} from './parts/options';
import { readsAs } from './parts/readsAs';
import { type FieldProps, functionOf, isOn, settingOf } from './parts/settings';
import { initTree, type TreeNode, type TreeRecord } from './parts/trees';

/**
 * Both locations are paths within a record. Without settings, uniqueId identifies a record and
 * name is its label.
 */
interface SearchSource extends DataSource {
  idLocation?: string;
  displayFieldLocation?: string;
  /** Leaves the records as the service gives them. */
  withOutSync?: boolean;
}

/**
 * The id's path comes first, then the name's. Both withTyped and searchRecords take the pair from
 * here, so a typed entry is read back by the same paths under which it was made.
 */
const placesOf = ({ idLocation = 'uniqueId', displayFieldLocation = 'name' }: SearchSource) => [
  idLocation,
  displayFieldLocation,
];

/** What is typed can be chosen too, unless a record has that very text; then the text stands for the record. */
export function withTyped(records: unknown, text: unknown, source: SearchSource): unknown {
  // Take one record with the id 7 and the name Ann. The text "An" gives the typed entry and then
  // Ann; the text "Ann" gives the typed entry alone, with "Ann" as both id and name. An answer
  // that isn't a list also leaves the typed entry alone.
  if (source.withOutSync) return records;
  const [id = '', display = ''] = placesOf(source);
  const typed = { [id]: text, [display]: text };
  const isKnown = !Array.isArray(records) || records.some((record) => isLike(findPropValue(record, display), text));
  return isKnown ? [typed] : [typed, ...(records as unknown[])];
}

/** A record without a name is no match for a search without a text. */
const isLike = (one: unknown, other: unknown) => !isNil(one) && String(one) === String(other ?? '');

/**
 * Of options with the same value the last one wins, hence the two reversals around uniqBy. For the
 * text "7" and a record 7 named Ann, the options are 7 "7" and 7 "Ann"; the second is kept, and
 * the order of the rest is unchanged. The filter drops options with an empty value, such as the
 * typed entry of a search without text.
 */
async function searchRecords(text: unknown, props: FieldProps): Promise<Option[]> {
  const source = configOf(props.schema).apiConfig as SearchSource | undefined;
  const records = withTyped(await askDataSource(source, props, { value: text }), text, source ?? {});
  const [id = '', display = ''] = placesOf(source ?? {});
  const options = (Array.isArray(records) ? records : []).map((record) => ({
    value: findPropValue(record, id) as string,
    label: String(findPropValue(record, display) ?? ''),
  }));
  // The typed text stands first; where it is also the identity of a record, that record knows the name.
  return uniqBy([...options].reverse(), 'value')
    .reverse()
    .filter(({ value }) => value);
}

/**
 * The state typed follows each keystroke and sought follows 300 ms after the last one. Only sought
 * leads to a new request, and while the two differ the field counts as loading.
 */
function SearchSelect({ control }: { control: Control<unknown> }): ReactNode {
  const { value, disabled, change, input, props } = control;
  const [typed, setTyped] = useState('');
  const [sought, setSought] = useState('');
  // One debounced function must live through all drawings; a new one each time would have its own
  // timer, and every keystroke would start a search.
  const search = useMemo(() => debounce(setSought, 300), []);
  // Without a search the stored value itself is looked up, which brings the option with its label.
  const text = sought || String(value ?? '');
  // The source may be asked for what belongs to another field's value.
  const question = `${text} ${JSON.stringify(settingOf(props, 'apiConfig'))}`;
  // A disabled field without a text has nothing to look up, so it passes no question.
  const found = useLookUp(disabled && !text ? undefined : question, () => searchRecords(text, props));
  // What was found for the former text must not be chosen.
  const isLoading = found.isLoading || typed !== sought;
  const options = (!isLoading && found.value) || [];
  // Both steps belong together: typed marks the present options as outdated at once, and search
  // brings sought after it later.
  const type = (next: string) => {
    setTyped(next);
    search(next);
  };
  return (
    <>
      <Select
        {...input}
        value={(value as string) || undefined}
        disabled={disabled}
        {...clearable}
        showSearch={{ filterOption: false, onSearch: type }}
        // A quick Enter would close the list, and the typed text would be gone.
        onInputKeyDown={(event) => {
          // Once the options fit the text, Enter goes through and picks as usual.
          if (!isLoading || event.key !== 'Enter') return;
          event.preventDefault();
          event.stopPropagation();
        }}
        loading={isLoading}
        placeholder={disabled ? undefined : pleaseSelect()}
        notFoundContent={emptyNote({ ...found, isLoading, options })}
        options={options}
        onChange={(chosen) => {
          // A choice ends the search. The flush carries the empty text into sought at once;
          // without it the field would count as loading for another 300 ms. A cleared field gets
          // the emptyValue of its options.
          type('');
          search.flush();
          change(chosen ?? props.options?.emptyValue);
        }}
      />
      <LookUpFailure {...found} />
    </>
  );
}

export const SelectDataWidget = widget<unknown>({
  title: ['下拉选择服务数据', 'Options from a service'],
  settings: {
    ...dataSource('apiConfig'),
    'apiConfig.idLocation': { kind: 'text', label: ['编号位置', 'Path of the id'], default: 'uniqueId' },
    'apiConfig.displayFieldLocation': { kind: 'text', label: ['名称位置', 'Path of the name'], default: 'name' },
    'apiConfig.withOutSync': { kind: 'switch', label: ['不能选输入的文字', 'What is typed is no choice'] },
  },
  // The search is drawn as an element of its own, so its hooks belong to that component and not to
  // the caller of draw.
  draw: (control) => <SearchSelect control={control} />,
  ...readsAs<unknown, FieldProps>(async (value, props) => {
    // The stored value serves as the search text, and the option with that very id gives the
    // label. Values are compared as texts, so a stored 7 finds the id "7". If no option has the
    // id, the value is shown itself.
    const options = await searchRecords(value, props);
    return options.find((option) => isLike(option.value, value))?.label ?? String(value);
  }),
});

/** A node with the members that the settings take from other places of the record. */
function nodeOf(record: TreeRecord, map: Record<string, string>): TreeRecord {
  // The settings are applied last, so a map such as {title: "content.title"} replaces the default
  // title, and likewise an id or a parentId. The members go into a new node; the record stays as
  // it was.
  const { uniqueId, name, parentId } = record;
  const node: TreeRecord = { key: uniqueId, value: uniqueId, id: uniqueId, title: name, parentId };
  for (const [member, path] of Object.entries(map)) node[member] = findPropValue(record, path);
  return node;
}

/**
 * Works down the whole tree. A node without a title is labelled with its value.
 */
const optionOf = ({ value, title, children }: TreeNode): Option => ({
  value: value as OptionValue,
  label: String(title ?? value ?? ''),
  children: children.map(optionOf),
});

/**
 * A function in the settings takes precedence over the configured service. Whatever isn't a list
 * counts as no records, so the callers can map the result without a check.
 */
async function treeRecords(props: FieldProps): Promise<TreeRecord[]> {
  const own = functionOf(props, 'getDataSource');
  const { getDataSource } = (configOf(props.schema).apiConfig ?? {}) as { getDataSource?: DataSource };
  const records = own ? await own({ props }) : await askDataSource(getDataSource, props);
  return Array.isArray(records) ? (records as TreeRecord[]) : [];
}

/**
 * Check boxes take a flat list: the records must already have value and label, and neither
 * treeRecordMap nor a parentId plays a part. Otherwise the records become nodes and are nested by
 * initTree.
 */
function treeOptions(records: readonly TreeRecord[], props: FieldProps): Option[] {
  if (isOn(configOf(props.schema).showCheckBox)) {
    const isEnglish = isOn(settingOf(props, 'isAlwaysEn'));
    return records.map(({ value, label, enName }) => ({
      value: value as OptionValue,
      label: String((isEnglish ? enName : label) ?? ''),
    }));
  }
  const map = settingOf<Record<string, string>>(props, 'treeRecordMap') ?? {};
  return initTree(records, null, (record) => nodeOf(record, map)).map(optionOf);
}

const serviceTree: OptionSource = {
  // The key stands for what the records depend on. With either switch on it is the form's data
  // without the field's own entry: for the field b in {a: 1, b: 2} it is {"a":1}, so choosing in b
  // doesn't change the key, but a new value of a does. With both off it stays the same.
  key(props) {
    const { isRefreshDataSourceWhenRootFormDataChange, isAlwaysGetDataSource } = configOf(props.schema);
    const follows = isOn(isRefreshDataSourceWhenRootFormDataChange) || isOn(isAlwaysGetDataSource);
    const { [props.label]: _, ...others } = props.rootFormData;
    return follows ? JSON.stringify(others) : '';
  },
  load: async (props) => treeOptions(await treeRecords(props), props),
};

/**
 * StartsWithFirst draws nothing; it stands beside the control to be told when options arrive, and
 * works for the check boxes and the drop-down alike.
 */
function TreeChoice(props: ChoiceProps<unknown>): ReactNode {
  const { control, offered } = props;
  const { config } = control;
  return (
    <>
      {isOn(config.isSelectFirst) && <StartsWithFirst {...props} />}
      {isOn(config.showCheckBox) ? (
        <Checks {...props} />
      ) : (
        <TreeDropDown
          control={control}
          offered={offered}
          isMultiple={isOn(config.isCheck)}
          hidesSwitcher={isOn(config.isHideSwitcher)}
        />
      )}
    </>
  );
}

/** The documents behind ids, by the field that the settings name; an id without a document stands for itself. */
async function documentTexts(value: unknown, props: FieldProps): Promise<string> {
  // Without a collection there is nowhere to look up names, so the ids are joined as they are.
  const { collectionName, serviceName, displayFiledName = '' } = configOf(props.schema);
  const ids = listOf(value).map(String);
  if (!collectionName) return ids.join(nameSeparator());
  return (await documentNames(ids, displayFiledName, { collectionName, serviceName })).join(nameSeparator());
}

/** Lets an empty field start with the first option, once the options have arrived. */
class StartsWithFirst extends Component<ChoiceProps<unknown>> {
  /**
   * Set as soon as there are options, even if the field had a value then. A user who empties the
   * field later therefore doesn't get the first option again.
   */
  private isDone = false;

  /**
   * The options may be there from the start or come with a later update, so both moments try.
   */
  override componentDidMount(): void {
    this.choose();
  }

  override componentDidUpdate(): void {
    this.choose();
  }

  private choose(): void {
    const { control, offered } = this.props;
    const [first] = offered.options;
    if (this.isDone || !first) return;
    // This must be set before the change is reported: the change can lead to another update, which
    // comes back to choose.
    this.isDone = true;
    if (isEmptyValue(control.value)) control.change(first.value);
  }

  override render(): ReactNode {
    return null;
  }
}

/**
 * Reads a value by the labels of the service's options, for fields without a collection.
 */
const servicesText = optionTexts(serviceTree);

/**
 * With a collection in the settings the stored ids are read as documents, even though the options
 * to choose from still come from serviceTree.
 */
const treeTexts = readsAs<unknown, FieldProps>(async (value, props) =>
  configOf(props.schema).collectionName ? documentTexts(value, props) : servicesText.plainText(value, props),
);

export const SelectDataTreeWidget = widget<unknown>({
  title: ['树形选择数据', 'Options from a tree of data'],
  settings: {
    ...documents,
    ...dataSource('apiConfig.getDataSource'),
    getDataSource: { kind: 'function', label: ['取数函数', 'Gives the records'] },
    treeRecordMap,
    isCheck: { kind: 'switch', label: ['可多选', 'Several can be chosen'] },
    showCheckBox: { kind: 'switch', label: ['显示为复选框', 'Drawn as check boxes'] },
    isAlwaysEn: { kind: 'switch', label: ['总显示英文名称', 'Always named in English'], isComputed: true },
    isHideSwitcher: { kind: 'switch', label: ['隐藏展开图标', 'Branches stay open'] },
    isSelectFirst: { kind: 'switch', label: ['默认选第一项', 'Starts with the first'] },
    isRefreshDataSourceWhenRootFormDataChange: {
      kind: 'switch',
      label: ['随表单刷新', 'Asks anew when the form changes'],
    },
    isAlwaysGetDataSource: { kind: 'switch', label: ['每次重新取数', 'Asks anew whenever it is drawn'] },
    readonly: { kind: 'switch', label: ['只读', 'Read-only'] },
  },
  draw: choiceOf(serviceTree, TreeChoice),
  // A displayFun in the settings takes over the drawn text only; plainText still gives the names.
  asText: (value, props) =>
    configOf(props.schema).displayFun ? <ValueDisplay {...props} value={value} /> : treeTexts.asText(value, props),
  plainText: treeTexts.plainText,
  isText: (props) => isOn(configOf(props.schema).readonly),
  // With this switch the key of serviceTree contains the data of the other fields, so the widget
  // declares that it reads all of them. Otherwise it names none.
  reads: ({ uiSchema }) => (isOn(uiSchema?.uiWidget?.uiConfig?.isRefreshDataSourceWhenRootFormDataChange) ? 'all' : []),
  without: ['ownRules'],
});

/** The documents of a collection as a tree; the settings may take the members of a node from other fields. */
const documentTree: OptionSource = {
  // The key never changes, so the options don't follow the form's data.
  key: () => '',
  async load(props) {
    // Here the name field falls back to "name", whereas documentTexts passes an empty field name
    // on to documentNames.
    const { collectionName = '', serviceName, displayFiledName = 'name' } = configOf(props.schema);
    const documents = await strict.getDocuments({ condition: {}, collectionName, serviceName });
    const map = settingOf<Record<string, string>>(props, 'treeRecordMap') ?? {};
    // The id and uniqueId of the document are set after its form data, so fields of the same names
    // can't hide them. Entries of treeRecordMap come last and replace the defaults. They name
    // fields directly and not by path; "__index__" gives the position counted from one, so the
    // record at index 0 gets 1.
    const nodes = initTree(
      documents.map(({ id, uniqueId, content }) => ({ ...content.formData, id, uniqueId })),
      null,
      (record, index) => ({
        id: record.uniqueId,
        value: record.uniqueId,
        parentId: record.parentId,
        title: record[displayFiledName],
        ...Object.fromEntries(
          Object.entries(map).map(([member, key]) => [member, key === '__index__' ? index + 1 : record[key]]),
        ),
      }),
    );
    // Only value, title and children pass into an option, so a mapped member under another name
    // doesn't reach the control.
    return nodes.map(optionOf);
  },
};

/**
 * Called once for each widget while the module loads, so the component handed to choiceOf keeps
 * its identity between drawings. One created anew at each drawing would be mounted afresh and lose
 * its state.
 */
const documentTreeWidget = (isMultiple: boolean) =>
  widget<unknown>({
    title: isMultiple ? ['树形选择多个单据', 'Several documents of a tree'] : ['树形选择单据', 'Document of a tree'],
    settings: { ...documents, treeRecordMap },
    draw: choiceOf(documentTree, (props) => <TreeDropDown {...props} isMultiple={isMultiple} />),
    ...readsAs<unknown, FieldProps>(documentTexts),
  });

export const SelectDocumentTreeWidget = documentTreeWidget(false);
/**
 * Differs from the single choice in title and isMultiple; source, settings and reading are shared.
 */
export const SelectDocumentsTreeWidget = documentTreeWidget(true);
