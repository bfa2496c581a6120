/** Fields that pick other business documents. */
import { isEqual, pickBy } from 'lodash-es';
import { Component, type ReactNode } from 'react';
import { namedTemplate } from '@/admin/templates';
import { configOf, inOrder } from '@/admin/templates/fields';
import type { DocumentSchema, UiConfig } from '@/admin/templates/types';
import { onDemand } from '@/components/onDemand';
import { type BusinessDocument, type FormValues, type SearchFactor, strict } from '@/core/documents';
import { findPropToValue, findPropValue, scopeOf } from '@/core/expressions';
import { readCustomerNames } from '@/core/lookups';
import { getCondition, getDefaultValue, getFlexibleCondition } from '@/core/utils';
import { englishNameIn, nameSeparator } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { Control } from '@/engine/contract';
import { valueIn, widget } from '@/engine/frame';
import { doMapValues, fillRecord } from '@/engine/mapping';
import type { WidgetSettings } from '@/engine/settings';
import { condition, displayFiledName, pickedDocument, serviceName } from './parts/declared';
import { documentNames } from './parts/documentNames';
import { listOf } from './parts/options';
import { NamedPickerBox, PickerBox } from './parts/PickerBox';
import type { PopupListProps } from './parts/PopupList';
import { readsAs } from './parts/readsAs';
import { type FieldProps, isOn, settingOf } from './parts/settings';

export { doMapValues };

const PopupList = onDemand(() => import('./parts/PopupList'), 'PopupList');

export type Picked = Partial<BusinessDocument> & { content?: { formData?: FormValues } };

interface RefreshConfig {
  /** The collection to read. */
  tableName?: string;
  /** The field of its documents that must match … */
  conditionKeyName?: string;
  /** … and the place of the value in the form's data. */
  valueFieldName?: string;
}

interface DocumentPickerProps {
  control: Control<unknown>;
  /** What there is to pick from. */
  children: (take: (picked: Picked) => void, close: () => void) => ReactNode;
}

/**
 * A box that a picked document fills, together with other fields. When the form opens, an empty field may start from a
 * default document, and a filled one may ask for its document's newest data.
 */
export class DocumentPicker extends Component<DocumentPickerProps> {
  override componentDidMount(): void {
    const { props, config } = this.props.control;
    if (!isEmptyValue(props.value)) void this.refresh();
    // The rows of a list were made elsewhere.
    else if (props.isCell) return;
    else if (config.defaultRecord) this.start(getDefaultValue(config.defaultRecord, props) as Picked | undefined);
    else if (config.defaultRecordFormData) {
      const formData = getDefaultValue(config.defaultRecordFormData, props) as FormValues;
      this.start({ content: { formData } });
    }
  }

  /** In a stored document the default would replace what was typed into the fields that it fills, or left empty there. */
  private start(item: Picked | undefined): void {
    // The screen that the form was opened from may have none.
    if (!item) return;
    const { auditFormData, path = [], label } = this.props.control.props;
    const isStored = (name: string) =>
      valueIn(auditFormData, { path: [...path.slice(0, -1), name], label }) !== undefined;
    if (!Object.keys(this.valuesOf(item)).some(isStored)) this.take(item, false);
  }

  private async refresh(): Promise<void> {
    const { props, config } = this.props.control;
    const { tableName, conditionKeyName, valueFieldName } = settingOf<RefreshConfig>(props, 'refreshDataConfig') ?? {};
    if (!isOn(config.refreshDataFlag) || !tableName || props.value === 0 || props.readonlyPage !== false) return;
    const value = findPropValue(props.rootFormData, valueFieldName ?? '');
    if (isEmptyValue(value)) return;
    // The other fields begin with their defaults in the same drawing.
    await Promise.resolve();
    const before = props.formData;
    try {
      const [newest] = await (typeof config.command === 'string'
        ? this.askStoredQuery(config.command, tableName, { [`content.formData.${conditionKeyName}`]: { $eq: value } })
        : strict.getDocuments<Picked>({
            condition: { [String(conditionKeyName)]: value },
            collectionName: tableName,
          }));
      // Somebody may have picked another document meanwhile, or typed into the fields that this one fills.
      const isAsBefore = (name: string) => isEqual(props.formData[name], before[name]);
      if (!newest || !isAsBefore(props.label)) return;
      fillRecord(
        props,
        pickBy(this.valuesOf(newest), (_, name) => isAsBefore(name)),
      );
    } catch (error) {
      console.error('SelectSchemaWidget刷新值报错', error);
    }
  }

  private async askStoredQuery(command: string, collectionName: string, $match: object): Promise<Picked[]> {
    const { props, config } = this.props.control;
    const kvMap = {};
    findPropToValue(JSON.parse(command), scopeOf(props), kvMap);
    return strict.getDocumentsByFieldAndNotPage<Picked>({
      serviceName: config.serviceName,
      collectionName,
      schemaCode: props.refData._rootComponent?.state.code ?? '',
      field: props.label,
      bodyObject: { kvMap, appendWhereCondition: [{ $match }] },
    });
  }

  private valuesOf(item: Picked): FormValues {
    const { mapValues, excludeKeys, keyMapping } = this.props.control.config;
    return doMapValues({ item, mapValues: mapValues as Record<string, string>, excludeKeys, keyMapping });
  }

  /** Lays the document's values over the record. */
  private readonly take = (item: Picked, isByUser = true): void => {
    const { props, config, report, process } = this.props.control;
    const isCleared = !item.id && !Object.keys(item.content?.formData ?? {}).length;
    // An entry without a value would be gone from the stored document, and begin with the default once more.
    const found = this.valuesOf(item);
    const emptied = Object.fromEntries(Object.keys(found).map((name) => [name, null]));
    const values = isCleared && hasDefault(config) ? emptied : found;
    if (isCleared && isByUser) report(undefined);
    fillRecord(props, values);
    if (!isByUser) return;
    void readCustomerNames(values).then(() => this.forceUpdate());
    process({ ...props.formData, ...values }[props.label]);
    if (isOn(config.refreshFormKey)) props.refData.refreshFormKey?.();
  };

  override render(): ReactNode {
    const { control, children } = this.props;
    const { value, props } = control;
    return (
      <PickerBox
        control={control}
        text={isEmptyValue(value) ? '' : (englishNameIn(props.formData ?? {}, props.label) ?? String(value))}
      >
        {(close) =>
          children((picked) => {
            this.take(picked);
            close();
          }, close)
        }
      </PickerBox>
    );
  }
}

const hasDefault = ({ defaultRecord, defaultRecordFormData }: UiConfig): boolean =>
  Boolean(defaultRecord || defaultRecordFormData);

/** A default document stands in for a default value. */
export const plainDefault = (props: FieldProps): unknown => {
  const config = configOf(props.schema);
  return hasDefault(config) ? undefined : getDefaultValue(config.defaultValue, props);
};

/** Settings that reach the selector as they are. */
const PASSED_ON = [
  'code',
  'codes',
  'serviceName',
  'collectionName',
  'onlyRelease',
  'url',
  'fieldFactors',
  'hierarchicalFactors',
  'requiresPermission',
  'sortFactors',
  'querySecondOrg',
  'shareMG',
  'unwinds',
] as const;

function selectorOf(props: FieldProps): Partial<PopupListProps> {
  const settings = Object.fromEntries(PASSED_ON.map((name) => [name, settingOf(props, name)]));
  const given = props as FieldProps & Pick<PopupListProps, 'getSchema' | 'initListData'>;
  return {
    ...settings,
    condition: getCondition(props),
    flexibleCondition: getFlexibleCondition(props) as SearchFactor[] | undefined,
    widgetData: { ...props, props },
    refData: props.refData,
    getSchema: given.getSchema,
    initListData: given.initListData,
  };
}

const NOTE = ['仅供维护模板的人参考', 'A note for whoever works on the template'] as const;

const selection: WidgetSettings = {
  code: { kind: 'form', label: ['模板名称', 'Template'], isComputed: true },
  codes: { kind: 'json', label: ['可切换的模板', 'Templates to switch between'], isComputed: true },
  serviceName,
  collectionName: { kind: 'collection', label: ['集合名称', 'Collection'], isComputed: true },
  onlyRelease: { kind: 'switch', label: ['只选已发布', 'Released ones only'], isComputed: true },
  condition,
  flexibleCondition: { kind: 'json', label: ['灵活查询条件', 'Tree of conditions'], isComputed: true },
  url: { kind: 'text', label: ['查询地址', 'Address of the query'], isComputed: true },
  fieldFactors: { kind: 'json', label: ['返回字段', 'Fields that are read'], isComputed: true },
  hierarchicalFactors: { kind: 'json', label: ['层级条件', 'Conditions on the hierarchy'], isComputed: true },
  requiresPermission: { kind: 'switch', label: ['按数据权限过滤', 'Keeps to data permissions'], isComputed: true },
  sortFactors: { kind: 'json', label: ['排序', 'Order'], isComputed: true },
  querySecondOrg: { kind: 'switch', label: ['查询二级机构', 'With the branches below'], isComputed: true },
  shareMG: { kind: 'switch', label: ['查询共享项目经理', 'With shared managers'], isComputed: true },
  unwinds: { kind: 'json', label: ['展开的数组', 'Lists that give a row each'], isComputed: true },
  showData: { kind: 'text', label: ['展示信息', 'What is shown'], hint: NOTE },
  dataRoot: { kind: 'text', label: ['数据源', 'Where the data come from'], hint: NOTE },
};

/** Picks one document and copies values of it into the form. */
export const SelectSchemaWidget = widget<unknown>({
  title: ['选择一个单据', 'Another document'],
  settings: { ...selection, ...pickedDocument },
  draw: (control) => (
    <DocumentPicker control={control}>
      {(take, close) => (
        <PopupList
          {...selectorOf(control.props)}
          single
          onSelect={(picked) => take(picked as Picked)}
          onCancel={close}
        />
      )}
    </DocumentPicker>
  ),
  defaultOf: plainDefault,
  aliases: ['SelectRentPbAccWidget'],
});

/** The field of the documents that names them: the configured one, else the first column. */
function titleFieldOf({ displayFiledName }: { displayFiledName?: string }, schema?: DocumentSchema): string {
  if (displayFiledName) return displayFiledName;
  const { properties = {}, listSchema } = schema ?? {};
  const names = Object.keys(listSchema?.displayColumns ?? properties);
  return inOrder(names, (name) => properties[name])[0] ?? '';
}

const codeOf = (props: FieldProps): string =>
  String(props.rootFormData[`${props.label}SchemaCode`] || configOf(props.schema).code || '');

/** The names of the documents with these ids; one that isn't there stands for itself. */
async function titlesOf(value: unknown, props: FieldProps): Promise<string> {
  const config = configOf(props.schema);
  const { serviceName } = config;
  const ids = listOf(value).map(String);
  const template = await namedTemplate(codeOf(props), serviceName);
  if (!template) return ids.join(nameSeparator());
  const { collectionName = '', schema } = template.content;
  return (await documentNames(ids, titleFieldOf(config, schema), { collectionName, serviceName })).join(
    nameSeparator(),
  );
}

function ManyDocuments({ control }: { control: Control<unknown> }): ReactNode {
  const { value, props, change } = control;
  const ids = listOf(value).map(String);
  return (
    <NamedPickerBox control={control} ids={ids} namesOf={() => titlesOf(ids, props)}>
      {(close) => (
        <PopupList
          {...selectorOf(props)}
          code={codeOf(props)}
          rowKey={({ uniqueId, id }) => uniqueId ?? id ?? ''}
          value={ids}
          onCancel={close}
          onSelect={(_, keys) => {
            change(keys.map(String));
            close();
          }}
        />
      )}
    </NamedPickerBox>
  );
}

/** Keeps the ids of several documents. */
export const SelectMultiSchemaWidget = widget<unknown>({
  title: ['选择多个单据', 'Several documents'],
  settings: { ...selection, displayFiledName },
  draw: (control) => <ManyDocuments control={control} />,
  ...readsAs<unknown, FieldProps>(titlesOf),
});
