/**
 * Names that stand in texts: of templates, screens, roles, processes, fields. Most of them only leave something out when
 * they are wrong, so everything that names something is asked here, and what names in vain is told with its file.
 */

import { TemplateCheck } from '@backend/office/check';
import { ruleOf, rules } from '@backend/server/collectionRules';
import type { ServiceModule } from '@backend/server/contract';
import { refusedTexts } from '@backend/server/texts';
import { readExamples } from '@backend/story/loading';
import type { Pages } from '@backend/workflow/definition';
import { definitions, documentsOf, findDefinition } from '@backend/workflow/definitions';
import type { StartPage } from '@backend/workflow/startPages';
import { fieldOf } from '@backend/workflow/subjects';
import { partition, uniq } from 'lodash-es';
import { beforeAll, expect, test, vi } from 'vitest';
import type { FieldSchema, UiConfig } from '@/admin/templates/types';
import { findRoute } from '@/core/routing/match';
import { routes } from '@/core/routing/routes';
import { keepLanguage } from '@/core/utilsI18n';
import { type CheckedTemplate, type Fault, faultsIn, faultText, type World } from '@/engine/check/faults';
import { loadVocabulary } from '@/engine/vocabulary';
import type { ListRoute, RecordRoute } from '@/lists/contract';
import { isDashboard } from '@/lists/dashboards';
import { workflowRights } from '@/workflow/constants';
import type { StartRoute } from '@/workflow/start/config';
import type { FormUnit, ListUnit, UnitPage } from '@/workflow/unitPage';

// Nobody serves the dictionary here: its texts are looked up in the example data.
vi.mock('@/core/dictionary', async (original) => ({ ...(await original<object>()), init: async () => {} }));

/**
 * Raw text by path; nothing is run to get it. Test files are left out, since a name misspelt on
 * purpose in a test would otherwise count as a mention of it. The keys begin with "/src/" or
 * "/backend/", and the filters below tell client and server apart by that.
 */
const sources = import.meta.glob<string>(['/src/**/*.{ts,tsx}', '/backend/**/*.{ts,json}', '!/**/*.test.*'], {
  eager: true,
  query: '?raw',
  import: 'default',
});
/**
 * Pairs each row with the file it came from, so that a fault can say where to look. A module
 * without the export gives undefined, which counts as no rows.
 */
const rowsOf = <T>(files: Record<string, T[] | undefined>) =>
  Object.entries(files).flatMap(([file, rows = []]) => rows.map((row) => ({ file, row })));
const areas = import.meta.glob<{ lists?: ListRoute[]; records?: RecordRoute[] }>('/src/**/lists.ts', { eager: true });
const lists = rowsOf(Object.fromEntries(Object.entries(areas).map(([file, { lists }]) => [file, lists])));
const records = rowsOf(Object.fromEntries(Object.entries(areas).map(([file, { records }]) => [file, records])));

/**
 * Taking the named export makes the values of this map the arrays themselves, not modules that
 * hold them.
 */
const onPhones = import.meta.glob<readonly string[]>('/src/**/phoneProcesses.ts', {
  eager: true,
  import: 'phoneProcesses',
});

/**
 * A service area keeps either one "services.ts" or a folder of them. The last pattern is needed
 * because the second also matches "x.test.ts", and importing such a file would register its tests
 * here.
 */
const services = import.meta.glob<ServiceModule>(
  ['/backend/**/services.ts', '/backend/**/services/*.ts', '!/backend/**/*.test.ts'],
  { eager: true },
);

/**
 * Months count from 0, so this is 31 January 2026 in local time. With a constant day the reader is
 * handed the same date in each run.
 */
const examples = readExamples(new Date(2026, 0, 31));
/**
 * A collection without examples gives an empty set, so that a name looked up in it is reported as
 * missing instead of passing.
 */
const valuesOf = (collection: string, field: string) =>
  new Set(examples.get(collection)?.map(({ content }) => content.formData[field]));
const templates = (examples.get('sys_template') ?? []) as unknown as CheckedTemplate[];
/**
 * The first template with the code wins. An unknown code gives undefined, which callers follow
 * with "?.", leaving the complaint to the check of template names.
 */
const templateOf = (code: string | undefined) => templates.find(({ uniqueCode }) => uniqueCode === code);

/** What screens hand to their templates as `offered={{ … }}`. */
const offered = Object.values(sources).flatMap((source) =>
  [...source.matchAll(/\boffered(?:=\{|: )\{([^}]*)\}/g)].flatMap(([, members = '']) => members.match(/\w+/g) ?? []),
);

/** Functions of screens that expressions may call: `const importRows = offer(…)`. */
const callable = new Set(
  Object.values(sources).flatMap((source) => [...source.matchAll(/\b(\w+)(?: =|:) offer\(/g)].map(([, name]) => name)),
);

/**
 * Splits files into whole words, so that "save" isn't found inside "saveHandler". Any mention
 * counts, be it a definition, a call or a comment; files that aren't among the sources add
 * nothing.
 */
const wordsIn = (files: readonly string[]) => new Set(files.flatMap((file) => sources[file]?.match(/\w+/g) ?? []));
const screens = Object.keys(sources).filter((file) => file.startsWith('/src/'));
const ofEngines = wordsIn(screens.filter((file) => /^\/src\/(engine|forms|lists)\//.test(file)));

/** A button calls what the engines have, or what stands in a file that names its template, or the relation of that one. */
function isOperation(name: string, template: string): boolean {
  // Words from the engine, forms and lists folders are accepted for any template, before the
  // costlier search through the screens begins.
  if (ofEngines.has(name)) return true;
  // A relation lists its main templates in one description, separated by commas. Entries are
  // compared whole: "custA,custB" has "custB" but not "cust".
  const relations = templates.filter(({ content }) =>
    content.schema.properties?.mainCode?.properties?.code?.description?.split(',').includes(template),
  );
  const codes = [template, ...relations.map(({ uniqueCode }) => uniqueCode)];
  // The quotes around the code keep a short code from matching inside a longer one. Codes of
  // relations count as well, because a button of a form may be served by the screen that draws its
  // relation.
  const naming = screens.filter((file) =>
    codes.some((code) => new RegExp(`['"]${code}['"]`).test(sources[file] ?? '')),
  );
  // Where no screen names the template or its relations, the name may stand anywhere in the
  // client's sources; otherwise only the files found count.
  return wordsIn(naming.length ? naming : screens).has(name);
}

/** Whether an area says in `Records` that the documents of a collection hold this. */
function isDeclared(field: string, collection: string): boolean {
  // Takes the first match of each file and strings them together, whole match first and then its
  // groups. The "m" flag lets "^" stand for the beginning of any line.
  const found = (text: string) => screens.flatMap((file) => new RegExp(text, 'm').exec(sources[file] ?? '') ?? []);
  // The second element is the type captured in the first file that matches: "    credit:
  // CreditRecord;" gives "CreditRecord" for the collection "credit". The four spaces are part of
  // the pattern, so the indentation of such members matters.
  const [, type] = found(`^    ${collection}: (\\w+);`);
  // Looks for the field, optional or not, between the head of the interface and its first closing
  // brace. Without a type there is nothing to search in, and the answer is false.
  return Boolean(type) && found(`^(?:export )?interface ${type}\\b[^}]*\\b${field}\\??:`).length > 0;
}

/** Fields of a collection: of its forms, its example documents, and those that lead to what a document belongs to. */
function isStored(field: string, collection: string): boolean {
  // Templates name a collection as its service does.
  const name = collection.replace(/^\w+:|_res$/g, '');
  // Both sides drop "_res" before they are compared, so a template on "credit_res" also speaks for
  // "credit". The argument has lost a prefix too: "manufacturer:order_res" has become "order".
  const inForms = templates.some(
    ({ content }) => content.collectionName?.replace(/_res$/, '') === name && content.schema.properties?.[field],
  );
  const { customer = [] } = ruleOf(name) ?? {};
  // A link is a string or an object whose keys are the fields, alone or in a list: "customerId"
  // gives one name, and ["a", { b: … }] gives "a" and "b".
  const links = [customer].flat().flatMap((link) => (typeof link === 'string' ? link : Object.keys(link)));
  // Examples of one collection may be kept under its plain name, with "_res", or with the prefix
  // "manufacturer:", so all three are joined before a field is looked for.
  const documents = [name, `${name}_res`, `manufacturer:${name}`].flatMap((one) => examples.get(one) ?? []);
  const isFound = inForms || links.includes(field) || documents.some(({ content }) => field in content.formData);
  // The declared types come last because that search runs patterns over all client sources; it is
  // skipped when a form, a link or an example already has the field.
  return isFound || isDeclared(field, name);
}

/**
 * Both are filled in before the first test runs, so only code inside test bodies may read them.
 * Tables and constants at the top level are evaluated earlier and would find undefined.
 */
let world: World;
let units: { file: string; row: UnitPage }[];
beforeAll(async () => {
  // The language is set before the vocabulary is loaded and the unit files are imported below.
  // What is imported eagerly at the top has been evaluated by then.
  keepLanguage('en-US');
  // The two sets are built once here, since the functions below ask them for one name after
  // another.
  const [paramTypes, texts] = [valuesOf('pm_param', 'typeName'), valuesOf('langs', 'Chinese')];
  // Through this object faultsIn learns what exists outside a template. "offered" holds the
  // members that screens hand over, while "isOffered" asks for functions wrapped in offer(…); the
  // two come from different patterns in the sources.
  world = {
    vocabulary: await loadVocabulary(),
    templates,
    isParamType: (name) => paramTypes.has(name),
    hasEnglish: (text) => texts.has(text),
    offered: new Set(offered),
    sources: { isDashboard, isOperation, isOffered: (name) => callable.has(name), isStored },
  };
  // Not eager, unlike the globs above: each entry is a function that imports its file when called,
  // which happens here after the language is set. An import that fails makes this hook fail, and
  // the tests with it.
  const files = import.meta.glob<{ units?: UnitPage[] }>('/src/**/units.{ts,tsx}');
  units = rowsOf(
    Object.fromEntries(
      await Promise.all(Object.entries(files).map(async ([file, load]) => [file, (await load()).units] as const)),
    ),
  );
});

/** Where a document of the example data, a rule or a definition stands. */
const filesWith = (name: string, folder: string) =>
  Object.keys(sources)
    .filter((file) => file.includes(folder) && [`'${name}'`, ` ${name}:`].some((text) => sources[file]?.includes(text)))
    .join(' or ');

/** How often each word stands in the sources. */
const counts = new Map<string, number>();
// Counts each occurrence, also several in one file, and the example data of the server too. A
// count of exactly 1 means that only the place which uses the name says it, and isSaidAgain
// refuses that. A name that isn't a word by this pattern has no count and is accepted.
for (const source of Object.values(sources)) {
  for (const word of source.match(/[a-zA-Z_]\w*/g) ?? []) counts.set(word, (counts.get(word) ?? 0) + 1);
}
/** A name that has to lead somewhere is wrong when nobody else says it. */
const isSaidAgain = (name: string) => counts.get(name) !== 1;

// Like most tests here, this one collects messages and compares them with an empty list, so that a
// failure prints all faults with their files at once instead of stopping at the first.
test('what the example templates name exists', () => {
  const faults = templates.flatMap((template) =>
    faultsIn(template, world).map(
      (fault) => `${filesWith(template.uniqueCode, '/sys_template')}: ${template.uniqueCode}: ${faultText(fault)}`,
    ),
  );
  expect(faults).toEqual([]);
});

test('a text has one English, which fits all places where it stands', () => {
  // What stands between the first two double quotes of a message is the text to look for: from
  // 'the text "A" has …' comes A. The folder "/" lets filesWith search all sources.
  const faults = refusedTexts().map((fault) => `${filesWith(fault.split('"')[1] ?? '', '/')}: ${fault}`);
  expect(faults).toEqual([]);
});

/** The settings of all fields below a template that take values over from a chosen record. */
function takingOver(node: unknown): UiConfig[] {
  // Ends the recursion at strings, numbers and undefined; the second condition is for null, whose
  // type is "object" as well.
  if (typeof node !== 'object' || !node) return [];
  const own = 'mapValues' in node && typeof node.mapValues === 'object' ? [node as UiConfig] : [];
  // Goes on below a node that has been taken, because a field with "mapValues" may hold further
  // fields. Object.values treats arrays and objects alike.
  return [...own, ...Object.values(node).flatMap(takingOver)];
}

test('what takes over a value of a chosen record is read by somebody', () => {
  const faults = templates.flatMap(({ uniqueCode, content }) => {
    // The keys are the names under which values arrive in this template, the values are the paths
    // they come from. With { customerName: 'content.formData.name' } this test asks for another
    // mention of "customerName", and the next one asks whether the chosen record has "name".
    const names = takingOver(content.schema).flatMap(({ mapValues }) => Object.keys(mapValues ?? {}));
    // English names are found beside the others by how they are called.
    return unknown(
      `${filesWith(uniqueCode, '/sys_template')}: ${uniqueCode}`,
      'other mention of',
      names,
      (name) => isSaidAgain(name) || name.endsWith('EnglishName'),
    );
  });
  // Two fields that take over the same name give the same message, which is told once.
  expect(uniq(faults)).toEqual([]);
});

test('what a chosen record hands over is there in records of its kind', () => {
  // A stored query, kept in a file such as "x.custList.ts", makes up its own rows. They needn't
  // hold the fields of any document, so choices from it are skipped below.
  const hasOwnQuery = (code: string) => Object.keys(sources).some((file) => file.endsWith(`.${code}.ts`));
  const faults = templates.flatMap(({ uniqueCode, content }) =>
    takingOver(content.schema).flatMap(({ mapValues, code, queryCode, codes }) => {
      // The three settings hold a code, lists of codes or deeper lists. They are flattened
      // together, and the type check drops what isn't set.
      const chosen = [code, queryCode, codes].flat(3).filter((one) => typeof one === 'string');
      const places = chosen.flatMap((one) => templateOf(one)?.content.collectionName ?? []);
      // Without a collection there is nothing to look a field up in. A code that leads to no
      // template is left to the check of templates, which has the fault kind "template" for it.
      if (!places.length || chosen.some(hasOwnQuery)) return [];
      // Only paths of exactly one field below "content.formData" are asked for:
      // "content.formData.name" gives "name", while deeper or computed ones give undefined, which
      // is passed over. With several places, one that stores the field is enough.
      const names = Object.values(mapValues ?? {}).map((from) => /^content\.formData\.(\w+)$/.exec(String(from))?.[1]);
      return unknown(`${filesWith(uniqueCode, '/sys_template')}: ${uniqueCode}`, `field in ${chosen}`, names, (name) =>
        places.some((place) => isStored(name, place)),
      );
    }),
  );
  expect(faults).toEqual([]);
});

test('what the server reads and writes by name is a collection that somebody has stated a rule for', () => {
  // Two ways to name a collection, each with its own group, of which one is filled per match.
  // store.find('customer' fills the first; a store handed on as in (store, 'sys_menu' fills the
  // second, where an underscore is required so that other strings after a store aren't taken for
  // collections.
  const named = /(?:\bstore\s*\.(?:all|find|put|remove)|\breleasedOf)\('([a-zA-Z]\w+)'|\b[sS]tore,\s*'(\w+_\w+)'/g;
  const faults = Object.entries(sources).flatMap(([file, source]) =>
    file.startsWith('/backend/')
      ? unknown(
          file,
          'collection',
          [...source.matchAll(named)].map(([, called, given]) => called ?? given),
          isCollection,
        )
      : [],
  );
  expect(faults).toEqual([]);
});

test('what the texts of documents name exists, and their tags are closed', () => {
  const check = new TemplateCheck(examples);
  const texts = templates.filter(({ content }) => content.text !== undefined);
  // Keeps the test from passing for want of anything to check, should the filter above find no
  // texts.
  expect(texts).not.toEqual([]);
  const faults = texts.flatMap(({ uniqueCode }) =>
    check.faultsIn(uniqueCode).map((fault) => `${uniqueCode}: ${fault}`),
  );
  expect(faults).toEqual([]);
});

/**
 * Names may be undefined, so that optional properties can be handed over as they are; the function
 * below skips them. With "() => false" as its last argument it reports all names it gets, which is
 * how things that must not be there at all are told.
 */
type Named = string | undefined;
/** Says which of these names nobody knows. */
const unknown = (by: string, kind: string, names: readonly Named[], isKnown: (name: string) => boolean): string[] =>
  names.flatMap((name) => (name && !isKnown(name) ? `${by}: there is no ${kind} "${name}"` : []));

/** The documents of a template are kept by its service, whatever a row says. */
const outside = (by: string, service = 'archive', codes: readonly Named[]): string[] =>
  unknown(by, `template of the service "${service}"`, codes, (code) => {
    // Both sides take "archive" when no service is given. A template without a collection keeps no
    // documents and passes, and so does an unknown code, which the check for "template" reports
    // already.
    const { serviceName = 'archive', collectionName } = templateOf(code)?.content ?? {};
    return !collectionName || serviceName === service;
  });

const isTemplate = (code: string) => Boolean(templateOf(code));
/**
 * A stated rule or example documents are enough, so a collection that has only examples counts as
 * known.
 */
const isCollection = (name: string) => Boolean(ruleOf(name)) || examples.has(name);
/**
 * Routes are matched without the query: "/customer/list?type=1" is looked up as "/customer/list".
 */
const isRoute = (path: string) => Boolean(findRoute(routes, path.split('?')[0] ?? ''));
const isRole = (code: string) => valuesOf('sys_role', 'code').has(code);
/** The platform's services that keep documents. */
const isService = (name: string) =>
  'archive assets contract credit customer financing manufacturer param/account rent sys webfs'
    .split(' ')
    .includes(name);

/** What a setting gives for an empty address. */
function givenBy<T extends object>(setting: T | ((query: Record<string, string>) => T) | undefined): Partial<T> {
  // A setting is a plain object or a function of the query. A function is called with an empty
  // query, so only keys that it gives regardless of the address are checked, and one that throws
  // contributes none.
  try {
    return (typeof setting === 'function' ? setting({}) : setting) ?? {};
  } catch {
    // It needs more than that.
    return {};
  }
}
const keysFrom = (setting: Parameters<typeof givenBy>[0]): string[] => Object.keys(givenBy(setting));

test('the documents that templates draw are kept by a service that exists', () => {
  // Settings without documents are stored as templates, too.
  const faults = templates.flatMap(({ uniqueCode, content: { serviceName, collectionName } }) =>
    collectionName
      ? unknown(`${filesWith(uniqueCode, '/sys_template')}: ${uniqueCode}`, 'service', [serviceName], isService)
      : [],
  );
  expect(faults).toEqual([]);
});

test('rows of lists and records name templates, fields, screens and operations that exist', () => {
  const faults = lists.flatMap(({ file, row }) => {
    const by = `${file}: ${row.path}`;
    // When the code of the list is wrong, no fields are known either. The fault about the template
    // is then followed by others about its columns and fields, which go away with it.
    const { collectionName = '', schema } = templateOf(row.list)?.content ?? {};
    // A list may search by a field of the form or by a column it only displays, so both count.
    const columns = { ...schema?.properties, ...schema?.listSchema?.displayColumns };
    const { column, opens } = row.link ?? {};
    // Columns that a screen adds by "appendColumns" stand in no template, yet a link may sit on
    // one of them.
    const { appendColumns: added = [] } = givenBy(row.props);
    return [
      ...unknown(by, 'template', [row.list, row.form], isTemplate),
      ...unknown(by, 'service', [row.service], isService),
      ...outside(by, row.service, [row.list, row.form]),
      ...unknown(by, 'screen', [row.record, typeof opens === 'string' ? opens : undefined], isRoute),
      ...unknown(by, 'searched field', keysFrom(row.search), (name) => name in columns),
      ...unknown(by, 'column', [column], (name) => name in columns || added.some(({ key }) => key === name)),
      ...unknown(by, 'field', [...keysFrom(row.condition), ...keysFrom(row.values)], (name) =>
        isStored(name, collectionName),
      ),
      ...unknown(
        by,
        'button that calls',
        Object.keys(row.handlers ?? {}),
        (name) => ofEngines.has(name) || JSON.stringify(schema ?? '').includes(`"${name}"`),
      ),
      ...unknown(by, 'English title beside', row.title[1] ? [] : [row.title[0]], () => false),
    ];
  });
  for (const { file, row } of records) {
    const by = `${file}: ${row.path}`;
    // A row has either a form or a relation. Only a form has a screen to go back to and documents
    // of its own, hence the same question again in the checks below.
    const code = 'form' in row ? row.form : row.relation;
    faults.push(
      ...unknown(by, 'template', [code], isTemplate),
      ...unknown(by, 'service', [row.service], isService),
      ...('form' in row ? [...unknown(by, 'screen', [row.back], isRoute), ...outside(by, row.service, [code])] : []),
    );
    // The parts of a relation stand below "children" by their codes. A template without them gives
    // an empty object, and the checks on parts find nothing to say.
    const children = templateOf(code)?.content.schema.properties?.children?.properties ?? {};
    // Each part has to state "relatedFieldName". Those that don't are collected here and reported
    // without a further question.
    const untied = Object.keys(children).filter((code) => !children[code]?.properties?.relatedFieldName);
    const collections = Object.values(children).map(({ properties }) => properties?.collectionName?.description);
    faults.push(
      ...unknown(by, '"relatedFieldName" for', untied, () => false),
      ...unknown(by, 'collection', collections, isCollection),
      ...unknown(by, 'other mention of', 'relation' in row ? keysFrom(row.values as never) : [], isSaidAgain),
    );
  }
  expect(faults).toEqual([]);
});

/** Where a call or a panel leads, or a constant that holds such a path. */
const LEADING =
  /(?:\b(?:navigate|openTab|replaceRoute|withQuery)\(\s*|\bmore=)['"`](\/[^'"`?$]+)(?=['"`?])|^const (\w+) = '(\/[^'?]+)/gm;

test('screens are led to by paths that exist, and the home page names panels that do', () => {
  const faults = screens.flatMap((file) => {
    const source = sources[file] ?? '';
    // The pattern has one group for a path in a call and two for a constant.
    // openTab('/customer/list') fills "led"; const base = '/customer' fills the others, and is
    // skipped when the file also holds "${base}/", being then only the beginning of paths.
    const paths = [...source.matchAll(LEADING)].map(([, led, constant, path]) =>
      // What several paths begin with is none itself.
      constant && source.includes(`\${${constant}}/`) ? undefined : (led ?? path),
    );
    // Addresses of servers can stand in such constants too. They aren't screens, and a later test
    // asks whether somebody answers them.
    return unknown(file, 'screen', paths, (path) => path.startsWith('/api/') || isRoute(path));
  });
  const table = '/src/home/panels/table.ts';
  // Takes the quoted words inside "panels: […]": from panels: ['news', 'tasks'] come "news" and
  // "tasks". Each needs a file of that name in a folder "homePanels".
  const panels = sources[table]?.match(/(?<=panels: \[[^\]]*')\w+(?=')/g) ?? [];
  const isPanel = (name: string) => screens.some((file) => file.endsWith(`/homePanels/${name}.tsx`));
  expect([...faults, ...unknown(table, 'panel', panels, isPanel)]).toEqual([]);
});

test('what new documents begin with doesn’t narrow their list', () => {
  const faults = lists.flatMap(({ file, row }) => {
    // The template of the list provides the fields to search by, that of the form the fields of a
    // new document. A default meant for the second would, in the first, act as a search from the
    // start.
    const [searched, filledIn] = [row.list, row.form].map((code) => templateOf(code)?.content.schema.properties ?? {});
    const defaultOf = (field?: FieldSchema) => field?.uiSchema?.uiWidget?.uiConfig ?? {};
    return Object.entries(searched ?? {}).flatMap(([name, field]) => {
      const { defaultValue, showExpression } = defaultOf(field);
      // The first condition matters because two fields without a default would otherwise be equal,
      // both being undefined. With "CNY" as the default on both sides the field is reported,
      // unless list and form are one template or the search field is hidden by "false".
      const isTaken = defaultValue !== undefined && defaultValue === defaultOf(filledIn?.[name]).defaultValue;
      return isTaken && row.list !== row.form && showExpression !== 'false' ? `${file}: ${row.path} by ${name}` : [];
    });
  });
  expect(faults).toEqual([]);
});

test('pages of steps name templates and fields that exist', () => {
  const faults = units.flatMap(({ file, row }) => {
    const by = `${file}: ${[row.key].flat()[0]}`;
    // A unit that brings its own page has none of these settings, so it is read as empty and only
    // the others are checked.
    const { form, list, service, from, rowsOf, tells, reopens }: Partial<FormUnit & ListUnit> =
      'page' in row ? {} : row;
    const { collectionName = '' } = templateOf(form)?.content ?? {};
    // A field that is called like its key needs to stand in no form.
    const filled = Object.entries({ ...from, ...rowsOf }).flatMap(([field, key]) => (field === key ? [] : field));
    // Values that aren't strings are computed and name no field that could be looked up.
    const told = Object.values(tells ?? {}).filter((one) => typeof one === 'string');
    // Steps of all stations of all processes, because a page isn't tied to one process and may
    // reopen a step of any that uses it.
    const steps = [...definitions.values()].flatMap(({ stations }) => stations.flatMap((station) => station.units));
    return [
      ...unknown(by, 'template', [form, list], isTemplate),
      ...unknown(by, 'service', [service], isService),
      ...unknown(by, 'field', [...filled, ...told], (name) => isStored(name, collectionName)),
      ...unknown(by, 'step', reopens ?? [], (id) => steps.some((step) => step.id === id)),
    ];
  });
  expect(faults).toEqual([]);
});

/** Pages whose forms a process doesn't name, or that have another one; what they show is all that they may write. */
function wrongForms(by: string, pages: Pages): string[] {
  return Object.entries(pages).flatMap(([page, written]) => {
    // A page is given as the code of one form or as an object with "forms", which is a list or the
    // word "own". After this line and the next, "forms" is a list.
    const forms = typeof written === 'string' ? [written] : written.forms;
    if (forms === 'own') return [];
    // A page may be registered under several keys, so the key is made a list before it is
    // searched.
    const unit = units.find(({ row }) => [row.key].flat().includes(page))?.row;
    // The form the page draws is compared only if it keeps its documents in the same collection as
    // the first form named by the process. A page that draws a form of another collection isn't
    // held to the list.
    const drawn = unit && 'form' in unit ? unit.form : undefined;
    return [
      ...unknown(by, 'template', forms, isTemplate),
      ...(drawn && templateOf(drawn)?.content.collectionName === templateOf(forms[0])?.content.collectionName
        ? unknown(by, `form of "${page}" that is called`, [drawn], (form) => forms.includes(form))
        : []),
    ];
  });
}

test('processes name pages and roles that exist, and have English names', () => {
  const pages = new Set(units.flatMap(({ row }) => row.key));
  const ofDocuments = [...definitions.values()].flatMap((definition) =>
    documentsOf(definition).flatMap(({ key, collection, pages: filledIn, immaterial = [], amount, parts = {} }) => {
      const by = `${filesWith(definition.key, '/processes')}: ${definition.key}, ${key}`;
      // A part written as a plain string has no pages of its own; the others are checked like the
      // pages of the document itself.
      const ofParts = Object.values(parts).flatMap((part) => (typeof part === 'string' ? [] : [part.pages]));
      return [
        ...[filledIn, ...ofParts].flatMap((one) => wrongForms(by, one)),
        ...unknown(by, 'page', Object.keys(filledIn), (page) => pages.has(page)),
        ...unknown(by, 'collection', [collection, ...Object.keys(parts)], isCollection),
        ...unknown(by, 'field', [...immaterial, amount], (field) => isStored(field, collection)),
        // As above, one that is called like its key needs to stand in no form.
        ...Object.entries(parts).flatMap(([part, as]) =>
          unknown(by, 'field', [fieldOf(as)], (one) => one === key || isStored(one, part)),
        ),
      ];
    }),
  );
  const faults = [...definitions.values()].flatMap(({ key, name, stations }) =>
    stations.flatMap((station) => {
      const by = `${filesWith(key, '/processes')}: ${key}, station ${station.act}`;
      const steps = [...station.units, ...(station.associated ?? [])];
      const operations = station.operations.map((one) => one.name);
      const named = [name, ...[station, ...steps].map((one) => one.name), ...operations];
      // The message after an operation is its name with "成功" behind it: "提交" becomes "提交成功". That
      // is a text of its own and needs its own English.
      const told = operations.map((one) => `${one}成功`);
      return [
        ...unknown(
          by,
          'page',
          steps.flatMap(({ page, queryPage }) => [page, queryPage]),
          (page) => pages.has(page),
        ),
        ...unknown(by, 'role', station.roles ?? [], isRole),
        ...unknown(by, 'English name for', [...named, ...told], world.hasEnglish),
      ];
    }),
  );
  // The key of a process is what follows "/taskguide/start/" in a route; other routes give
  // nothing.
  const starts = routes.flatMap(({ path }) => path?.match(/^\/taskguide\/start\/(.+)/)?.[1] ?? []);
  // Definitions are kept under a plain key or under the key doubled, so "rent" is found as
  // "rent:rent" or as "rent".
  const isProcess = (key: string) => definitions.has(`${key}:${key}`) || definitions.has(key);
  const pagesOfStarts = valuesOf('flow_data_config', 'flowDefId');
  expect([
    ...ofDocuments,
    ...faults,
    ...unknown('routes.ts', 'process', starts, isProcess),
    ...Object.entries(onPhones).flatMap(([file, keys]) => unknown(file, 'process', [...keys], isProcess)),
    ...unknown('flow_data_config', 'process', [...pagesOfStarts].map(String), (id) =>
      isProcess(id.split(':')[0] ?? ''),
    ),
  ]).toEqual([]);
});

/** What can be read of a row of a list: the fields of its document. The rows of stored queries hold what these make. */
function isInRow(path: string, code: string): boolean {
  const { collectionName = '', schema } = templateOf(code)?.content ?? {};
  // Of "content.formData.amount" the first piece is "content" and the third, "amount", is the
  // field; pieces after that aren't looked at. For short paths such as "id" only the first piece
  // counts.
  const [first = '', , name = ''] = path.split('.');
  // The rows of a template with its own stored query are made by that query, so any path is
  // accepted for it.
  if (Object.keys(sources).some((file) => file.endsWith(`.${code}.ts`))) return true;
  if (!path.startsWith('content.formData.')) return ['id', 'uniqueId', 'commitId', 'modalFormData'].includes(first);
  return name in { ...schema?.properties } || isStored(name, collectionName);
}

test('start pages draw templates of their service, and find there what the process gets', () => {
  const stored = (examples.get('flow_data_config') ?? []).map(({ content: { formData } }) => ({
    by: `${filesWith(String(formData.flowDefId).split(':')[0] ?? '', 'flow_data_config')}: ${formData.flowDefId}`,
    process: String(formData.flowDefId),
    page: formData.flowCreatePageConfig as StartPage,
  }));
  // Some start routes bring their page along instead of having it stored. The last piece of the
  // path is the process: "/taskguide/start/rent" gives "rent".
  const usual = routes.flatMap(({ path = '', usual: page }: StartRoute) =>
    page ? { by: `routes.ts: ${path}`, process: path.replace(/.*\//, ''), page: page as unknown as StartPage } : [],
  );
  // If the routes called this property something else, the list would be empty and half of the
  // test would check nothing; this line makes that fail.
  expect(usual).not.toEqual([]);
  const faults = [...stored, ...usual].flatMap(({ by, process, page }) => {
    const { queryCode, code = queryCode ?? '', serviceName, contextMap, conditionArray = [] } = page;
    const template = templateOf(code);
    // A value of "contextMap" is one path or a list of them. These and the paths of the conditions
    // are all read from the chosen row, so they are checked together.
    const read = [...Object.values(contextMap).flat(), ...conditionArray.map(({ path }) => path)];
    const { keeps = {}, onStart } = findDefinition(process) ?? {};
    // A process that lists a name in "keeps" and has no "onStart" doesn't take over what the start
    // page puts there. Each such name is reported.
    const thrownAway = Object.keys(contextMap).filter((name) => name in keeps && !onStart);
    return [
      ...unknown(by, 'template', [code], isTemplate),
      ...unknown(
        by,
        `template "${code}" in the service`,
        [serviceName],
        (name) => name === template?.content.serviceName,
      ),
      ...unknown(by, 'field', read, (path) => isInRow(path, code)),
      ...unknown(by, '"onStart" of the process that takes over', thrownAway, () => false),
    ];
  });
  expect(faults).toEqual([]);
});

test('rules of collections and services name roles, permissions and fields that exist', () => {
  const permissions = valuesOf('sys_permission', 'functionString');
  const isWho = (name: string) =>
    ['everybody', 'staff', 'nobody'].includes(name) || isRole(name) || permissions.has(name);
  // Rights are given as a string or a list. Anything else in them, such as a function, names
  // nobody and is dropped.
  const who = (...several: unknown[]) => several.flat().filter((one) => typeof one === 'string');
  expect([
    ...Object.entries(rules).flatMap(([collection, { read, write, remove, customer = [] }]) => {
      const by = `${filesWith(collection, '/rules')}: ${collection}`;
      // Links are taken apart as in isStored. Of a dotted path only the first piece is asked for,
      // "customer.id" being looked up as "customer".
      const links = [customer].flat().flatMap((link) => (typeof link === 'string' ? link : Object.keys(link)));
      return [
        ...unknown(by, 'role or permission', who(read, write, remove), isWho),
        ...unknown(
          by,
          'other mention of',
          links.map((link) => link.split('.')[0]),
          isSaidAgain,
        ),
      ];
    }),
    ...Object.entries(services).flatMap(([file, { callers }]) =>
      unknown(
        file,
        'role or permission',
        who(typeof callers === 'string' ? callers : Object.values(callers ?? {}).flat()),
        isWho,
      ),
    ),
  ]).toEqual([]);
});

test('menu entries and permissions lead to screens, and stand below others that exist', () => {
  const faults = ['sys_menu', 'sys_permission'].flatMap((collection) => {
    const entries = examples.get(collection) ?? [];
    // An entry stands below another by the id of that one, within the same collection. Entries
    // without a path or without a parent are fine, because undefined names are passed over.
    return entries.flatMap(({ id = '', content: { formData } }) => {
      const { menuPath, parentId } = formData as { menuPath?: string; parentId?: string };
      const by = `${filesWith(menuPath || id, `/${collection}`)}: ${id}`;
      return [
        ...unknown(by, 'screen', [menuPath], isRoute),
        ...unknown(by, 'entry above', [parentId], (above) => entries.some((one) => one.id === above)),
      ];
    });
  });
  expect(faults).toEqual([]);
});

/** What members are called, by their types, and the file, or on the server also the folder, in which they are found. */
const MEMBERS: Record<string, [name: string, place: string]> = {
  ListRoute: ['lists', 'lists'],
  RecordRoute: ['records', 'lists'],
  UnitPage: ['units', 'units'],
  ProcessRecord: ['records', 'units'],
  Rules: ['rules', 'rules'],
  Routes: ['routes', 'services'],
  Jobs: ['jobs', 'jobs'],
  Case: ['cases', 'cases'],
  Documents: ['documents', 'documentValues'],
  StoredQuery: ['query', 'queries'],
  Trials: ['trials', 'trials'],
};

test('members have the names, and stand in the files, by which they are found', () => {
  // Matches declarations such as "export const lists: ListRoute[] = [", where the value begins at
  // once with a bracket. Types that aren't in MEMBERS have no place and pass.
  const faults = Object.entries(sources).flatMap(([file, source]) =>
    [...source.matchAll(/^export const (\w+): (\w+)(?:\[\])? = [[({]/gm)].flatMap(([, name, type = '']) => {
      const [wanted, place] = MEMBERS[type] ?? [];
      // For "rules", "/backend/x/rules.ts" fits, and so does "/backend/x/rules/customer.ts". In
      // the client only the first form is accepted, matching the patterns by which the files are
      // loaded.
      const isFound = new RegExp(`/${place}${file.startsWith('/src/') ? '' : '(/[^/]+)?'}\\.tsx?$`).test(file);
      return !place || (name === wanted && isFound) ? [] : `${file}: ${type} are found as "${wanted}" in "${place}"`;
    }),
  );
  expect(faults).toEqual([]);
});

test('what the client calls is answered by the local back end, or by every installation', () => {
  // Brings the routes of the services into the form of addresses: "GET /api/files/:path+" becomes
  // "/api/files/:" and "/api/files/:/:". A route without "+" comes out twice unchanged, which does
  // no harm.
  const answered = Object.values(services).flatMap(({ routes: own = {} }) =>
    // A service can have two pieces.
    Object.keys(own).flatMap((route) =>
      [':', ':/:'].map((piece) => route.replace(/^\w+ /, '').replace(/:\w+\+/, piece)),
    ),
  );
  const known = [...answered, ...platformNames];
  const faults = screens.flatMap((file) => {
    // Brings a path from a literal into the same form: "/api/customers/${id}/files?all=1" becomes
    // "/api/customers/:/files". An insertion right after a slash is a piece; one without a slash
    // before it is dropped, and so is the query.
    const called = [...(sources[file]?.matchAll(/(?<=['`])\/api\/[^'`\n]*(?=['`])/g) ?? [])].map(([path]) =>
      path.replaceAll(/(\/?)\$\{[^}]*\}+/g, (_, slash) => slash && '/:').replace(/\/?\$\{.*|\?.*/, ''),
    );
    // Some are only the beginning of others.
    return unknown(
      file,
      'service that answers',
      called,
      (path) => isAddress(path, known) || known.some((one) => one.startsWith(path)),
    );
  });
  expect(faults).toEqual([]);
});

test('stored queries are asked for by their names, and ask for fields that others know', () => {
  const all = Object.values(sources).join('\n');
  const faults = Object.entries(sources).flatMap(([file, source]) => {
    // The code is what stands between the first dot and ".ts": "queries/customer.custList.ts"
    // gives "custList". For files that aren't stored queries it is undefined, and their fields
    // aren't asked for either.
    const code = /\/queries\/[^/]*?\.([^/]+)\.ts$/.exec(file)?.[1];
    const fields = [...source.matchAll(/content\.formData\.(\w+)/g)].map(([, name]) => name);
    return [
      ...unknown(file, 'list, form or call with the code', [code], (name) => {
        // A query may be asked for by its whole code or by the part before the first hyphen, as
        // when "custList-export" belongs to "custList". Codes that stand among the platform's
        // names need no mention here.
        return platformNames.includes(name) || [name, name.split('-')[0]].some((one) => all.includes(`'${one}'`));
      }),
      ...unknown(file, 'other mention of', code ? fields : [], isSaidAgain),
    ];
  });
  expect(faults).toEqual([]);
});

const documents = import.meta.glob<string>(['/docs/servers.md', '/docs/platform-names.txt'], {
  eager: true,
  query: '?raw',
  import: 'default',
});
const { '/docs/servers.md': added = '', '/docs/platform-names.txt': had = '' } = documents;
/**
 * One name or address per line; lines with "#" are remarks. As both kinds stand in one list,
 * isAddress passes over entries that don't begin with a slash.
 */
const platformNames = had.split('\n').filter((line) => !line.startsWith('#'));

/** "business/credit", "workflow" … */
const areaOf = (file: string) => /^\/(?:src|backend)\/(business\/[^/]+|[^/]+)/.exec(file)?.[1] ?? '';

/** ":" stands for any piece, also one that is written out. */
function isAddress(path: string, addresses: readonly string[] = platformNames): boolean {
  const pieces = path.split('/');
  return addresses.some((known) => {
    if (!known.startsWith('/')) return false;
    const wanted = known.replace(/\/$/, '').split('/');
    // A known address with a slash at its end covers everything below it: "/api/files/" fits
    // "/api/files/a/b". Without that slash the number of pieces has to be equal.
    const isOpen = known.endsWith('/');
    const isLong = isOpen ? pieces.length >= wanted.length : pieces.length === wanted.length;
    return (
      isLong && wanted.every((one, at) => one === pieces[at] || one.startsWith(':') || pieces[at]?.startsWith(':'))
    );
  });
}

interface Asked {
  kind: string;
  name: string;
  file: string;
}

/** What the client asks servers and definitions for, and the platform doesn't have. */
function lacking(): Asked[] {
  // When several screens quote a name, the last one stays in the map and decides to which area the
  // name belongs.
  const quoted = new Map(
    screens.flatMap((file) => (sources[file]?.match(/(?<=')[\w-]+(?=')/g) ?? []).map((name) => [name, file] as const)),
  );
  const isLacking = ({ name }: Asked) => !platformNames.includes(name);
  // A template that no screen quotes gets no file here and is dropped further down, since the
  // client doesn't ask for it by name.
  const codes = templates.map(({ uniqueCode: name }) => ({ kind: 'Templates', name, file: quoted.get(name) ?? '' }));
  const queries = Object.keys(sources).flatMap((file): Asked[] => {
    const name = /\/queries\/[^/]*?\.([^/]+)\.ts$/.exec(file)?.[1];
    return name ? [{ kind: 'Stored queries', name, file }] : [];
  });
  // Here each parameter becomes a bare ":", and one path with several methods is listed once.
  // Addresses are compared piece by piece, so they are filtered at this point and not by
  // isLacking.
  const addresses = Object.entries(services).flatMap(([file, { routes: answered = {} }]) =>
    uniq(Object.keys(answered).map((route) => route.replace(/^\w+ /, '').replaceAll(/:\w+\+?/g, ':')))
      .filter((path) => !isAddress(path))
      .map((name): Asked => ({ kind: 'Addresses', name, file })),
  );
  const pages = units.flatMap(({ file, row }) =>
    [row.key].flat().map((name): Asked => ({ kind: 'Pages of steps', name, file })),
  );
  const inScreens = Object.entries(sources).filter(([file]) => file.startsWith('/src/'));
  const rights = inScreens.flatMap(([file, text]) => {
    // Takes the rest of the lines in which a right is asked for, then the quoted names with a
    // colon in them, such as 'credit:edit'. Other strings in those lines have no colon and are
    // left.
    const asked = text.match(/(?:handleShow\(|authority[:=]).*/g)?.join() ?? '';
    return uniq(asked.match(/(?<=')\w+:[\w:]+(?=')/g)).map((name): Asked => ({ kind: 'Permissions', name, file }));
  });
  const params = inScreens.flatMap(([file, text]) =>
    uniq(text.match(/(?<=(?:demandItems\(|paramUtil\.get\(|paramCode: )')[\w.]+/g)).map(
      (name): Asked => ({ kind: 'Parameter types', name, file }),
    ),
  );
  const named = [...codes.filter(({ file }) => file), ...queries, ...rights, ...rightsOfEngine, ...params];
  // Only names of the first group are compared with the platform's list. The addresses have been
  // through their own comparison, and pages of steps are listed in any case.
  return [...named.filter(isLacking), ...addresses, ...pages];
}

/**
 * These rights are kept as values of an object, where the pattern for calls doesn't find them, so
 * they are added by hand with their file.
 */
const rightsOfEngine = Object.values(workflowRights).map(
  (name): Asked => ({ kind: 'Permissions', name, file: '/src/workflow/constants.ts' }),
);

test('what the client asks an installation for is there, or is listed for its servers', () => {
  const missing = lacking().filter(({ name }) => !added.includes(`\`${name}\``));
  // The area stands first and holds no colon, so the next step gets it back by splitting:
  // "business/credit: Templates: `x`" belongs to the heading "### business/credit".
  const lines = missing.map(({ kind, name, file }) => `${areaOf(file)}: ${kind}: \`${name}\``);
  // An area without a heading there enters its names when it is ready.
  const [refused, begun] = partition(lines, (line) => added.includes(`\n### ${line.split(':')[0]}\n`));
  // Names of areas without a heading are only told in the console; the test fails for the others
  // alone.
  if (begun.length) console.warn(`to be listed in docs/servers.md:\n${begun.join('\n')}`);
  expect(refused, 'call it as the platform does (docs/platform-names.txt), or list it in docs/servers.md').toEqual([]);
});

/**
 * Has to stand above the table that follows, which is evaluated while the file is loaded. Helpers
 * used only inside test bodies may stand below them.
 */
const field = (widgetName: string, uiConfig: object = {}, more: FieldSchema['uiSchema'] = {}): FieldSchema => ({
  uiSchema: { uiWidget: { widgetName, uiConfig: uiConfig as UiConfig }, ...more },
});

test.each<[Fault['kind'], string, FieldSchema]>([
  ['widget', 'InputWidgt', field('InputWidgt')],
  ['setting', 'maxLenght', field('InputWidget', { maxLenght: 5 })],
  ['setting', 'refreshDataConfig.table', field('SelectSchemaWidget', { refreshDataConfig: { table: 'x' } })],
  ['choice', 'weekly', field('DateWidget', { timeType: 'weekly' })],
  ['paramType', 'Curency', field('SelectParamWidget', { paramCode: 'Curency' })],
  ['template', 'nowhere', field('QueryListWidget', { queryCode: 'nowhere' })],
  ['rule', 'compair', field('InputWidget', {}, { rules: [{ validator: 'compair' }] })],
  ['setting', 'compareWith', field('InputWidget', {}, { rules: [{ validator: 'compare', compareWith: 'amount' }] })],
  ['rule', 'multiply', field('InputWidget', { linkCalc: [{ function: 'multiply' }] })],
  [
    'field',
    'amuont',
    field('InputWidget', { linkCalc: [{ function: 'clearValueProcessor', target: 'amount, amuont' }] }),
  ],
  ['field', 'rootFormData.amuont', field('InputWidget', { showExpression: 'props.rootFormData.amuont > 1' })],
  ['name', 'rootFormDta', field('InputWidget', { isMust: '$:context.rootFormDta.amount' })],
  [
    'call',
    'importRows',
    field('SheetImportLinkWidget', { doImportExcel: '$func:context.props.refData.importRows(arg1)' }),
  ],
  ['expression', 'amount +* 2', field('InputWidget', { showExpression: 'amount +* 2' })],
  ['english', '没有英文的标签', { description: '没有英文的标签' }],
])('a template is told of its %s "%s"', (kind, name, wrong) => {
  // "amount" is a proper field beside the wrong one, so expressions and targets that name it are
  // fine and only the misspelt part is left to report.
  const content = { collectionName: '', schema: { properties: { amount: field('InputNumberWidget'), wrong } } };
  // The list has to match in length as well, so each wrong field must give exactly one fault, of
  // this kind and with this name.
  expect(faultsIn({ uniqueCode: 'x', content }, world)).toMatchObject([{ kind, name }]);
});

test('a template is told of buttons that call nothing, and of a dashboard that nobody draws', () => {
  // One name that exists and one misspelt: only the second may be reported. The template's code
  // below matters too, because isOperation looks for the name in files that mention that code.
  const buttons = ['saveHandler', 'saveHandlr'].map((onClick) => ({ btnName: 'Save', onClick }));
  const content = { collectionName: '', schema: { buttons, listSchema: { component: 'CustomersByRoll' } } };
  const found = faultsIn({ uniqueCode: 'custBasicInfo', content }, world).map(({ kind, name }) => `${kind} ${name}`);
  expect(found).toEqual(['operation saveHandlr', 'dashboard CustomersByRoll']);
});
