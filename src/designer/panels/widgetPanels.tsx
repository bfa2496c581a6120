/** The settings that belong to a widget, under the names by which fields and lists ask for their panel. */
import { Input, Select } from 'antd';
import { mapValues, omit, pick } from 'lodash-es';
import type { ReactNode } from 'react';
import { configOf, widgetNameOf } from '@/admin/templates/fields';
import { Field } from '@/components/Fields';
import { listSettings } from '@/engine/schemaSettings';
import type { Setting, Settings } from '@/engine/settings';
import type { Vocabulary } from '@/engine/vocabulary';
import type { Panel, PanelProps, SchemaNode } from '../contract';
import { inLang, onChange, onChangeListSchema } from '../editor/schemaEditorUtils';
import { Group } from './Group';
import { useKnown } from './known';
import styles from './panels.module.css';
import { SettingFields } from './SettingFields';
import { said } from './said';

/** Keys of the widget's settings in their order; all that it declares where there is no list. */
type Rows = readonly string[] | 'all';

/**
 * These lists are shared by several widgets of ROWS, so a key added to one appears in the panel of
 * each widget that uses it.
 */
const PARAM_CODE = ['paramCode', 'moreParamCodes', 'defaultValue'];
const TEMPLATE = ['serviceName', 'code'];
const DATA_TREE = ['displayFiledName', 'serviceName', 'collectionName'];
const CHART = ['bizchartsSchemaCode'];
const DOCUMENT = ['code', 'serviceName', 'condition', 'onlyRelease', 'mapValues', 'refreshFormKey'];

/**
 * Keys are widget names as they stand in the schema. A list fixes both the choice and the order of
 * the settings; an empty one means that the widget has no panel of its own. What a widget declares
 * beyond its list is not lost: furtherSettings hands it out.
 */
const ROWS: Readonly<Record<string, Rows>> = {
  ShowFileListWidget: ['catalogId', 'identification', 'allowType'],
  ShowFileListWithCatalogWidget: [],
  RbacGroupSelectWidget: 'all',
  FileListWidget: PARAM_CODE,
  RbacUserSelectWidget: 'all',
  SelectParamWidget: PARAM_CODE,
  RadioParamWidget: PARAM_CODE,
  InputPopupWidget: ['paramCode', 'filterId', 'showAllName', 'linkMark', 'onlyLeaf'],
  DateWidget: ['defaultDate', 'disableValues', 'operator'],
  TimeWidget: 'all',
  PasswordWidget: 'all',
  ArrayDisplayWidget: ['separator'],
  JsonEditorWidget: 'all',
  KeyValueMapWidget: 'all',
  DisplayWidget: ['paramCode', 'defaultValue'],
  CheckboxesParamWidget: ['paramCode', 'moreParamCodes', 'changeDisabled'],
  InputNumberWidget: 'all',
  InputWidget: ['maxLength', 'defaultValue'],
  TextAreaWidget: ['maxLength'],
  LinkWidget: ['type', 'function'],
  QueryListWidget: ['queryCode'],
  TabsWidget: ['queryCode'],
  TableRefDocumentWidget: TEMPLATE,
  SysDocumentListWidget: [],
  SelectSchemaWidget: DOCUMENT,
  TimeQuantumWidget: 'all',
  AuditDisplayWidget: ['target'],
  BizChartsWidget: CHART,
  BizChartsMapWidget: CHART,
  DateRangeWidget: CHART,
  RefDisplayWidget: ['refData', 'paramCode'],
  LeasePackageTableRefWidget: TEMPLATE,
  CustIndustryAccessWidget: TEMPLATE,
  TableRefDocumentRefValueWidget: TEMPLATE,
  RbacMultiUserSelectWidget: 'all',
  SelectRentPbAccWidget: DOCUMENT,
  SelectUserFromRoleWidget: ['roleCode'],
  SelectDocumentTreeWidget: 'all',
  SelectMultiSchemaWidget: ['code', 'serviceName', 'displayFiledName', 'condition', 'onlyRelease'],
  QueryListPopupWidget: ['queryCode', 'serviceName', 'mapValues', 'refreshFormKey'],
  SelectDataTreeWidget: DATA_TREE,
  SelectDocumentsTreeWidget: DATA_TREE,
  LaundermoneyRiskGradeWidget: TEMPLATE,
  AfterRentCheckWidget: TEMPLATE,
};

/** What panels set although no widget declares it. */
const FURTHER: Settings = { bizchartsSchemaCode: { kind: 'chart', label: ['图表Code', 'Chart template'] } };

/**
 * With 'all' only what the widget itself declares counts. With a list, the widget's declaration
 * wins over the common one, and that over FURTHER. The result of pick follows the order of rows
 * and skips keys that none of the three has, so a listed key may well be missing from the panel.
 */
function settingsOfRows(rows: Rows, name: string, { widgets, common }: Vocabulary): Settings {
  // A widget that the vocabulary doesn't know declares nothing; a list of rows can then still be
  // filled from the common settings and FURTHER.
  const declared = widgets.get(name)?.settings ?? {};
  return rows === 'all' ? declared : pick({ ...FURTHER, ...common, ...declared }, rows);
}

/** The keys that the panel of a field shows. */
export function panelKeys(node: SchemaNode, vocabulary: Vocabulary): readonly string[] {
  // A widget that ROWS doesn't name gets no keys. As furtherSettings omits just these keys from
  // the declared ones, a declared setting is offered either in the panel or beside it, not in
  // both.
  const name = widgetNameOf(node) ?? '';
  return Object.keys(settingsOfRows(ROWS[name] ?? [], name, vocabulary));
}

/** What the widget of a field can be told beside the rows of its panel. */
export const furtherSettings = (node: SchemaNode, vocabulary: Vocabulary): Settings =>
  omit(vocabulary.widgets.get(widgetNameOf(node) ?? '')?.settings ?? {}, panelKeys(node, vocabulary));

/**
 * Called once for each entry of ROWS while the module loads, so each panel remains the same
 * component between drawings; made anew while drawing, it would be mounted again and its inputs
 * would lose their state.
 */
const panelOf =
  (rows: Rows, name: string): Panel =>
  (panel) => {
    // The vocabulary is read at drawing, since it comes from the context and isn't there yet when
    // the panels are made.
    const { vocabulary } = useKnown();
    return (
      <SettingFields
        settings={settingsOfRows(rows, name, vocabulary)}
        record={configOf(panel.data)}
        change={(key, value) => onChange(panel, [key], value)}
      />
    );
  };

/** Reads as a sentence about each day of the calendar, so its signs stand for their opposites. */
const COMPARISONS = [
  ['>', '小于', 'is before'],
  ['>=', '小于等于', 'is not after'],
  ['=', '等于', 'is'],
  ['<', '大于', 'is after'],
  ['<=', '大于等于', 'is not before'],
] as const;

/**
 * Takes the place of the plain rows for DateWidget, because two of its keys only make sense
 * together. If the 10th is given and "is before" chosen, the sentence reads "the 10th is before
 * the day" and '>' is stored: the days from the 11th on can't be chosen. The three keys drawn here
 * are those that ROWS lists for the widget, and the two have to agree, since panelKeys goes by
 * ROWS.
 */
function DefaultDatePanel(panel: PanelProps): ReactNode {
  const { vocabulary } = useKnown();
  const { disableValues, operator } = configOf(panel.data);
  const { defaultDate } = vocabulary.widgets.get('DateWidget')?.settings ?? {};
  // All three controls write through this, one key at a time, so changing the sign leaves the date
  // as it is. Clearing either half of the sentence passes undefined, not an empty text.
  const write = (key: string, value: unknown) => onChange(panel, [key], value);
  return (
    <>
      <SettingFields settings={{ defaultDate: defaultDate as Setting }} record={configOf(panel.data)} change={write} />
      <Field
        label={inLang('不可选的日期', "Days that can't be chosen")}
        size="wide"
        extra={inLang('日历中符合此条件的日期不可选', 'Those of the calendar for which this holds')}
      >
        <div className={styles.sentence}>
          <Input
            aria-label={inLang('指定日期', 'Given date')}
            placeholder={inLang('指定日期', 'Given date')}
            value={disableValues}
            onChange={({ target }) => write('disableValues', target.value || undefined)}
          />
          <Select
            aria-label={inLang('比较', 'Comparison')}
            value={operator}
            options={COMPARISONS.map(([value, ...words]) => ({ value, label: said(words) }))}
            allowClear
            onChange={(sign) => write('operator', sign)}
          />
          <span>{inLang('当前日期', 'the day')}</span>
        </div>
      </Field>
    </>
  );
}

/**
 * Unlike panelOf, this reads and writes the listSchema of the node rather than the configuration
 * of its widget, and it needs no vocabulary, as the settings are fixed when the panel is made.
 */
const listPanelOf =
  (settings: Settings): Panel =>
  (panel) => (
    <SettingFields
      settings={settings}
      record={panel.data.listSchema}
      change={(key, value) => onChangeListSchema(panel, [key], value)}
    />
  );

const PAGE_BUTTONS: Settings = { buttons: { kind: 'buttons', label: ['表单按钮', 'Form buttons'] } };

/**
 * The prop is renamed because onChange in this module is the imported helper for widget settings,
 * which isn't what the buttons of a page need: they stand directly in the node.
 */
const FormButtonsPanel: Panel = ({ data, onChange: report }) => (
  <SettingFields
    settings={PAGE_BUTTONS}
    record={data}
    change={(key, value) => {
      // The node is changed in place before the report, so that whoever is told finds the new
      // value in data already.
      data.buttons = value as SchemaNode['buttons'];
      report(value, key, data);
    }}
  />
);

/**
 * Two sorts of names share this map: widgets from ROWS, and the names by which the settings of
 * pages and lists look up their parts. Order matters, as DateWidget has to come after the spread
 * to replace the panel made from its rows. mapValues passes value and key, which are just the rows
 * and name that panelOf takes.
 */
export const WidgetPanelMap: Readonly<Record<string, Panel>> = {
  ...mapValues(ROWS, panelOf),
  DateWidget: DefaultDatePanel,
  Buttons: FormButtonsPanel,
  ListItem: listPanelOf(pick(listSettings, 'displayColumns')),
  List: listPanelOf(listSettings),
  ListButtonsConfig: listPanelOf(pick(listSettings, 'buttons')),
};

/** The panel of a field's widget, if it has one with something to set. */
export function WidgetPanel(panel: PanelProps): ReactNode {
  // Read before the early return below, to keep the order of hooks.
  const { vocabulary } = useKnown();
  const WidgetsOwn = WidgetPanelMap[widgetNameOf(panel.data) ?? ''];
  // A panel alone isn't enough: SysDocumentListWidget has one made from an empty list and would
  // show a title with nothing under it. Names such as Buttons or List have no entry in ROWS, so
  // they yield no keys and aren't drawn here either.
  if (!WidgetsOwn || !panelKeys(panel.data, vocabulary).length) return null;
  return (
    <Group title={['组件设置', 'Widget']}>
      <WidgetsOwn {...panel} />
    </Group>
  );
}
