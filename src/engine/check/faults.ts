/**
 * What a stored template names that doesn't exist: widgets and their settings, rules, other templates, parameter types,
 * fields, names in expressions, English texts. When a form or list is drawn, most of these only leave something out.
 */
import { cloneDeep, isEqual, isPlainObject, omit, uniqWith } from 'lodash-es';
import { configOf, widgetNameOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema, PluginCall, RuleRecord, TemplateRecord } from '@/admin/templates/types';
import { type ChartNode, textsIn, unknownIn } from '@/components/charts/elements';
import { callsIn, isHelper, mentionsIn, replaceTexts } from '@/core/expressions';
import { trStr } from '@/core/utilsI18n';
import type { Family } from '../rules/pluginContract';
import type { Setting, Settings } from '../settings';
import type { Vocabulary } from '../vocabulary';

/** What there is to be named. */
export interface World {
  vocabulary: Vocabulary;
  templates: readonly CheckedTemplate[];
  isParamType: (name: string) => boolean;
  hasEnglish: (chinese: string) => boolean;
  /** Names by which screens offer something to their templates. */
  offered: ReadonlySet<string>;
  /** Names of the reference data of the screen on show; without one, nothing is said of them. */
  handed?: ReadonlySet<string>;
  /** What only the sources tell. Where they aren't at hand, nothing is said of it. */
  sources?: {
    isDashboard: (name: string) => boolean;
    /** Whether the screens of a template have what one of its buttons calls. */
    isOperation: (name: string, template: string) => boolean;
    /** Whether expressions may call a function of this name. */
    isOffered: (name: string) => boolean;
    /** Whether the documents of a collection hold a field that no form shows, such as the id of what they belong to. */
    isStored: (field: string, collection: string) => boolean;
  };
}

export type CheckedTemplate = Pick<TemplateRecord, 'uniqueCode' | 'content'>;

const KINDS = {
  widget: ['没有这个控件', 'there is no widget'],
  setting: ['控件没有这个设置', 'its widget has no setting'],
  choice: ['没有这个选项', 'the setting has no choice'],
  rule: ['没有这个函数', 'there is no rule'],
  template: ['没有这个模板', 'there is no template'],
  paramType: ['没有这个参数类型', 'there is no parameter type'],
  field: ['没有这个字段', 'there is no field'],
  name: ['表达式中没有这个名称', 'expressions find no'],
  call: ['表达式不能调用', 'expressions may not call'],
  expression: ['表达式有误', 'this is no expression:'],
  dashboard: ['没有这个看板', 'there is no dashboard'],
  operation: ['没有这个操作', 'no screen has the operation'],
  chart: ['图表不支持', 'charts have no'],
  english: ['没有英文', 'there is no English for'],
} satisfies Record<string, readonly [chinese: string, english: string]>;

export interface Fault {
  /** The path of what names it, such as "rows.amount". */
  place: string;
  kind: keyof typeof KINDS;
  name: string;
}

export const faultText = (fault: Fault): string => `${fault.place}: ${reasonOf(fault)}`;

export function reasonOf({ kind, name }: Fault): string {
  const [chinese, english] = KINDS[kind];
  return `${trStr(chinese, english)} "${name}"`;
}

export function faultsIn({ uniqueCode, content }: CheckedTemplate, world: World): Fault[] {
  const { collectionName, schema = {} } = content;
  const faults: Fault[] = [];
  const say = (place: string, kind: Fault['kind'], name: string) => void faults.push({ place, kind, name });
  // Other forms over the same documents fill further entries.
  const relatives = world.templates.filter((one) => collectionName && one.content.collectionName === collectionName);
  const known = [schema, ...relatives.map((one) => one.content.schema)].flatMap(fieldsOf);
  const entries = new Set([...ALWAYS, ...known]);
  const check: Checking = { template: uniqueCode, entries, whole: entries, world, say };
  const { mainCode, children } = schema.properties ?? {};
  if (mainCode && children) checkRelation(check, mainCode, children);
  else checkRecord(check, schema, '');
  if (schema.bizchartSchema) checkChart(check, schema.bizchartSchema);
  return uniqWith(faults, isEqual);
}

/** What a single setting names in vain. `entries` are the fields of its record, `whole` those of the document. */
export function faultsInSetting(value: unknown, setting: Setting, around: Omit<Checking, 'say' | 'template'>): Fault[] {
  const faults: Fault[] = [];
  const say: Checking['say'] = (place, kind, name) => void faults.push({ place, kind, name });
  checkSetting({ ...around, template: '', say }, value, setting, '');
  return uniqWith(faults, isEqual);
}

interface Checking {
  /** The code of the template. */
  template: string;
  /** The fields of the record in hand, and those of the whole document. */
  entries: ReadonlySet<string>;
  whole: ReadonlySet<string>;
  world: World;
  say: (place: string, kind: Fault['kind'], name: string) => void;
}

/** Every document has these. */
const ALWAYS = ['id', 'uniqueId', 'status'];

const fieldsOf = (schema?: Pick<FieldSchema, 'properties'>): string[] => Object.keys(schema?.properties ?? {});

/** A relation template names the form of a record and the templates of what belongs to it. */
function checkRelation(check: Checking, main: FieldSchema, children: FieldSchema): void {
  const { world, say } = check;
  const codes = [...fieldsOf(children), ...(main.properties?.code?.description ?? '').split(',')];
  for (const code of codes) if (code && !templateOf(world, code)) say('properties', 'template', code);
  for (const [code, { description, properties }] of Object.entries(children.properties ?? {})) {
    checkEnglish(check, description, undefined, 'properties.children');
    const link = properties?.relatedFieldName?.description?.replace(/^content\.formData\./, '');
    const { collectionName = '' } = templateOf(world, code)?.content ?? {};
    const forms = world.templates.filter(({ content }) => content.collectionName === collectionName);
    const isShown = forms.some(({ content }) => link && content.schema.properties?.[link]);
    if (link && !isShown && world.sources?.isStored(link, collectionName) === false) say(code, 'field', link);
  }
}

function checkChart(check: Checking, root: ChartNode): void {
  for (const name of unknownIn(root)) check.say('bizchartSchema', 'chart', name);
  for (const text of textsIn(root)) checkEnglish(check, text, undefined, 'bizchartSchema');
}

const CALLS = ['beforeSave', 'beforeCreate', 'initFormData'] as const;

/** A form, a list, or the rows of a list inside a form: the settings of the whole, and the fields. */
function checkRecord(check: Checking, schema: DocumentSchema, above: string): void {
  const { properties = {}, listSchema = {}, globalConfig, refData, items: _, ...rest } = schema;
  const settings = omit(rest, CALLS);
  const buttons = [...(schema.buttons ?? []), ...(listSchema.buttons ?? [])];
  checkTexts(check, { ...settings, listSchema }, `${above}settings`);

  for (const family of CALLS) {
    checkCalls(check, family, schema[family], above + family);
  }
  checkCalls(check, 'refData', Object.values(refData ?? {}), `${above}refData`);
  checkCalls(check, 'afterQuery', listSchema.afterQuery, `${above}listSchema.afterQuery`);

  const { displayColumns = {}, totalUpFields, userDefineQuery } = listSchema;
  const named = {
    required: schema.required,
    'uiSchema.facts': schema.uiSchema?.facts,
    'listSchema.displayColumns': Object.keys(displayColumns).filter((name) => !displayColumns[name]?.description),
    'listSchema.totalUpFields': totalUpFields,
    'listSchema.userDefineQuery.freeQueryFields': userDefineQuery?.freeQueryFields,
  };
  for (const [place, names = []] of Object.entries(named)) {
    for (const name of names) if (!check.entries.has(name)) check.say(above + place, 'field', name);
  }

  const rules = {
    buttons: buttons.map(({ showExpression }) => showExpression),
    listSchema: [listSchema.noAddButtonAdv, listSchema.noRemoveButtonAdv],
    globalConfig: globalConfig?.readonlyFields?.map(({ condition }) => condition),
  };
  for (const [place, texts = []] of Object.entries(rules)) {
    for (const text of texts) if (text) checkExpression(check, text, above + place);
  }

  for (const { btnName, enName, onClick } of buttons) {
    checkEnglish(check, btnName, enName, `${above}buttons`);
    const isKnown = !onClick || check.world.sources?.isOperation(onClick, check.template) !== false;
    if (!isKnown) check.say(`${above}buttons`, 'operation', onClick);
  }
  const { component } = listSchema;
  if (component && check.world.sources?.isDashboard(component) === false) {
    check.say(`${above}listSchema`, 'dashboard', component);
  }
  for (const [name, field] of Object.entries(properties)) checkField(check, field, `${above}${name}`);
  for (const [name, column] of Object.entries(displayColumns)) {
    checkField(check, column, `${above}listSchema.displayColumns.${name}`, properties[name]);
  }
}

/** A column is laid over the field of its name. */
function checkField(check: Checking, field: FieldSchema, place: string, below?: FieldSchema): void {
  const { world, say, entries } = check;
  const { description, title, enName, section, group, enumNames = [], refSchema, refField } = field;
  if (description?.startsWith('eval:')) checkExpression(check, description.slice('eval:'.length), place);
  else checkEnglish(check, description ?? title, enName, place);
  for (const text of [section, group, ...enumNames]) checkEnglish(check, text, undefined, place);

  const source = refSchema ? templateOf(world, refSchema) : undefined;
  if (refSchema && !source) say(place, 'template', refSchema);
  if (source && refField && !source.content.schema.properties?.[refField]) say(place, 'field', refField);

  const widgetName = widgetNameOf(field) ?? widgetNameOf(below);
  const widget = world.vocabulary.widgets.get(widgetName ?? '');
  if (widgetName && !widget) say(place, 'widget', widgetName);
  const config = configOf(field);
  // A display getter reads settings of the field, too.
  const getter = world.vocabulary.rules.displayFun.get(config.displayFun ?? configOf(below).displayFun ?? '');
  checkSettings(check, config, { ...world.vocabulary.common, ...widget?.settings, ...getter?.settings }, place);
  checkRules(check, field.uiSchema?.rules, place);
  checkCalls(check, 'linkCalc', config.linkCalc, place);
  for (const { target } of config.linkCalc ?? []) {
    // With "_" before it, it is a flag of the data that no form shows.
    const isMissing = (name: string) => !entries.has(name) && !name.startsWith('_');
    for (const name of listIn(target).filter(isMissing)) say(`${place}.linkCalc`, 'field', name);
  }

  const inner = field.items ?? field;
  if (inner.properties) {
    checkRecord({ ...check, entries: new Set([...ALWAYS, ...fieldsOf(inner)]) }, inner as DocumentSchema, `${place}.`);
  }
}

function checkRules(check: Checking, rules: readonly RuleRecord[] = [], place: string): void {
  for (const { validator, message, ...settings } of rules) {
    checkEnglish(check, message, undefined, place);
    if (!validator) continue;
    const rule = check.world.vocabulary.rules.validators.get(validator);
    if (!rule) check.say(place, 'rule', validator);
    const own = Object.fromEntries(
      Object.entries(settings).filter(([key]) => !RULE_KEYS.has(key) || rule?.settings[key]),
    );
    if (rule) checkSettings(check, own, rule.settings, `${place}.${validator}`);
  }
}

type Call = Pick<PluginCall, 'function'> & { target?: string };

function checkCalls(check: Checking, family: Family, calls: readonly Call[] | undefined, place: string): void {
  for (const { function: name, target: _, ...settings } of calls ?? []) {
    const rule = check.world.vocabulary.rules[family].get(name);
    if (!rule) check.say(place, 'rule', name);
    else checkSettings(check, settings, rule.settings, `${place}.${name}`);
  }
}

/** A record of settings against what its widget or rule declares. */
function checkSettings(check: Checking, given: object, declared: Settings, place: string, above = ''): void {
  for (const [key, value] of Object.entries(given)) {
    const path = `${above}${key}`;
    const setting = declared[path];
    const isAbove = Object.keys(declared).some((one) => one.startsWith(`${path}.`));
    if (setting) checkSetting(check, value, setting, `${place}.${path}`);
    else if (isAbove && isPlainObject(value)) checkSettings(check, value as object, declared, place, `${path}.`);
    else if (!isAbove) check.say(place, 'setting', path);
  }
}

function listIn(value: unknown): string[] {
  const list = isPlainObject(value) ? Object.keys(value as object) : value;
  return (Array.isArray(list) ? list : String(list ?? '').split(',')).map((one) => String(one).trim()).filter(Boolean);
}

function checkSetting(check: Checking, value: unknown, setting: Setting, place: string): void {
  const { world, say, entries } = check;
  const { kind, family, choices, takesField } = setting;
  if (takesField && /^\$\w+$/.test(String(value))) return;
  if (kind === 'expression') {
    if (typeof value === 'string') checkExpression(check, value, place);
    return;
  }
  checkTexts(check, value, place);
  // What is computed can't be looked up.
  if (JSON.stringify(value)?.includes('$')) return;
  if (kind === 'choice' && !choices?.some(([one]) => one === value)) say(place, 'choice', String(value));
  const lookUp: Partial<Record<typeof kind, readonly [Fault['kind'], (name: string) => boolean]>> = {
    paramType: ['paramType', world.isParamType],
    paramTypes: ['paramType', world.isParamType],
    form: ['template', (code) => Boolean(templateOf(world, code))],
    chart: ['template', (code) => Boolean(templateOf(world, code)?.content.schema.bizchartSchema)],
    list: ['template', (code) => Boolean(templateOf(world, code))],
    lists: ['template', (code) => Boolean(templateOf(world, code))],
    field: ['field', (name) => entries.has(name)],
    fields: ['field', (name) => entries.has(name)],
    fieldNames: ['field', (name) => entries.has(name)],
    columns: ['field', (name) => entries.has(name)],
    widget: ['widget', (name) => world.vocabulary.widgets.has(name)],
    rule: ['rule', (name) => !family || world.vocabulary.rules[family].has(name)],
    displayFun: ['rule', (name) => world.vocabulary.rules.displayFun.has(name)],
  };
  const [fault, isKnown] = lookUp[kind] ?? [];
  if (fault) for (const name of listIn(value)) if (!isKnown?.(name)) say(place, fault, name);
}

const templateOf = ({ templates }: World, code: string): CheckedTemplate | undefined =>
  templates.find(({ uniqueCode }) => uniqueCode === code);

function checkEnglish({ world, say }: Checking, text: unknown, english: unknown, place: string): void {
  if (typeof text !== 'string' || english || !/[\u4E00-\u9FA5]/.test(text) || /[$`]/.test(text)) return;
  if (!world.hasEnglish(text)) say(place, 'english', text);
}

/** The texts of a record that are marked as expressions. Inside of a query "$" stands before a field of the data. */
function checkTexts(check: Checking, value: unknown, place: string): void {
  replaceTexts({ value: cloneDeep(value) }, (text, isInQuery) => {
    const isMarked = /^\$(:|func:)/.test(text) || (!isInQuery && /^\$[a-z_!(]/i.test(text));
    if (isMarked) checkExpression(check, text, place);
    return text;
  });
}

function checkExpression(check: Checking, text: string, place: string): void {
  const { world, say } = check;
  const expression = text.replace(/^\$(:|func:)?/, '');
  try {
    for (const name of callsIn(expression)) {
      if (!isHelper(name) && world.sources?.isOffered(name) === false) say(place, 'call', name);
    }
    for (const mention of mentionsIn(expression)) {
      const [name = '', member] = withoutOwners(mention);
      const known = DATA[name]?.(check);
      if (known) {
        const isOfEngines = name === 'refData' && member?.startsWith('_');
        if (member && !isOfEngines && !known.has(member)) say(place, 'field', `${name}.${member}`);
      } else if (!NAMES.has(name) && !world.offered.has(name) && !isHelper(name)) say(place, 'name', name);
    }
  } catch {
    say(place, 'expression', text);
  }
}

/** The same data are there with and without these before them. */
function withoutOwners([first = '', ...members]: readonly string[]): readonly string[] {
  return members.length && OWNERS.has(first) ? withoutOwners(members) : [first, ...members];
}
const OWNERS = new Set(['context', 'component', 'props', 'widgetData', 'widget']);

const DATA: Record<string, ((check: Checking) => ReadonlySet<string> | undefined) | undefined> = {
  rootFormData: ({ whole }) => whole,
  formData: ({ entries }) => entries,
  refData: ({ world }) => world.handed,
};
const wordsOf = (text: string): ReadonlySet<string> => new Set(text.split(/\s+/));

/** What the settings of fields, lists, charts and rules see beside the data. */
const NAMES = wordsOf(
  `undefined state schema rootSchema id label path value required disabled readonly readonlyPage options refData
  parentFormData auditFormData historyDocument taskGuideData taskGuideContextId taskGuideFlag user currentUser code
  serviceName utilFunctions row column changedValue params args arg0 arg1 arg2 colors paramItemObj totalNum`,
);

/** The kit's own keys of a rule. */
const RULE_KEYS = wordsOf('required message min max len pattern type validator whitespace enum warningOnly');
