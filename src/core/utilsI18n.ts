/**
 * Picks the Chinese or the English form of a text. English forms come from the caller when it has one, else from the
 * translation dictionary, which `dictionary.ts` reads from the server and hands over here.
 */

type Maybe<T> = T | null | undefined;

/**
 * What the setting was before another window changed it. This one keeps to it until it is loaded anew: drawn bit by bit
 * in the new language, its screens would hold both.
 */
let keptSetting: string | null | undefined;
globalThis.window?.addEventListener('storage', ({ key, oldValue }) => {
  if (key === 'language' && keptSetting === undefined) keptSetting = oldValue;
});

/** Read at every call, so a change of the setting shows at the next drawing. */
export const isEnglish = (): boolean =>
  (keptSetting === undefined ? globalThis.localStorage?.getItem('language') : keptSetting) === 'en-US';

/** Gives this window alone another language than the others have. */
export function keepLanguage(language: string): void {
  keptSetting = language;
}

export function storeLanguage(language: string): void {
  localStorage.setItem('language', language);
  keptSetting = undefined;
}

export interface LangEntry {
  Chinese?: string;
  English?: string;
}

let english = new Map<string, string>();

/** Replaces the dictionary; of two entries for the same Chinese text the later one counts. */
export function keepLangs(entries: readonly LangEntry[]): void {
  english = new Map(entries.map(({ Chinese = '', English = '' }) => [Chinese, English]));
}

/** The phrases of this module itself read well even before, or without, a dictionary. */
const STOCK_PHRASES = new Map([
  ['请输入', 'Please enter'],
  ['请选择', 'Please select'],
  ['不能为空', 'cannot be empty'],
  ['保存成功!', 'Saved successfully!'],
]);

const holdsChinese = (text: string) => /[\u4E00-\u9FA5]/.test(text);

/** A text in the current language. One that holds Chinese and has no English form comes back visibly marked. */
export function trStr<T extends Maybe<string>>(text: T, englishText?: Maybe<string>): T | string {
  if (text === '默认分组' || !isEnglish()) return text;
  if (englishText) return englishText;
  if (!text) return text;
  return english.get(text) || STOCK_PHRASES.get(text) || (holdsChinese(text) ? `无${text}英文` : text);
}

/** For what users have named themselves, where Chinese is better than a mark that English is missing. */
export const englishIfKnown = (text: string): string => (isEnglish() && english.get(text)) || text;

/** Whether a Chinese text reads in English. */
export const hasEnglish = (text: string): boolean =>
  !english.size || Boolean(english.get(text) || STOCK_PHRASES.get(text));

/** The dictionary's English for a text, whatever the current language; nothing while there is no dictionary. */
export function langs<T extends Maybe<string>>(text: T): T | string {
  if (!text) return text;
  if (!english.size) return '';
  return english.get(text) || `无'${text}'英文`;
}

export const trField = <T extends Maybe<string>>(title: T, schema?: Maybe<{ enName?: string }>): T | string =>
  trStr(title, schema?.enName);

interface NamedItem {
  shortName?: string;
  enName?: string;
  typeName?: string;
}

export const trParam = (item: NamedItem): string | undefined =>
  isEnglish() ? item.enName || langs(item.shortName) || item.typeName : item.shortName;

export const trParamName = <T extends Maybe<string>>(name: T, englishName?: Maybe<string>): T | string =>
  isEnglish() ? englishName || langs(name) : name;

/** The first argument is not read; callers pass the unit that the name belongs to. */
export const trBusinessUnit = <T extends Maybe<string>>(_unit: unknown, name: T): T | string | undefined =>
  isEnglish() ? langs(name) || undefined : name;

export const trSaveSuccess = (): string => trStr('保存成功!');

const labelText = (label: string, englishLabel?: Maybe<string>) => (isEnglish() ? englishLabel || langs(label) : label);

export const trPleaseInput = (label: string, englishLabel?: Maybe<string>): string =>
  `${trStr('请输入')} ${labelText(label, englishLabel)}`;

export const trPleaseSelect = (label: string, englishLabel?: Maybe<string>): string =>
  `${trStr('请选择')} ${labelText(label, englishLabel)}`;

export const trNotEmpty = (label: string, englishLabel?: Maybe<string>): string =>
  `${labelText(label, englishLabel)} ${trStr('不能为空')}！`;

export function trNotEmptyDefault(label: string): string {
  if (!isEnglish()) return `${label}不能为空！`;
  // Labels of fields come with an English form of their own.
  const englishLabel = english.get(label) ?? (holdsChinese(label) ? undefined : label);
  return englishLabel ? `${englishLabel} ${trStr('不能为空')}!` : `${trStr(`${label}不能为空`)}!`;
}
trStr.trNotEmptyDefault = trNotEmptyDefault;

/** What customers are called in English, by their Chinese names: as far as pages have asked, see `readCustomerNames`. */
const customers = new Map<string, string>();

export function keepCustomerNames(names: Iterable<readonly [chinese: string, english: string]>): void {
  for (const [chinese, english] of names) customers.set(chinese, english);
}

/** The English name of a customer on English pages; several may share a field. */
export function customerInEnglish(name: unknown): string | undefined {
  if (!isEnglish() || typeof name !== 'string' || !name) return undefined;
  const names = name.split(/[,，、]/).map((one) => customers.get(one));
  return names.every(Boolean) ? names.join(', ') : undefined;
}

/**
 * Where the page is in English, the English form of a name that a record holds beside it: next to "custName" it is called
 * "custEnglishName", "custEnName" or "custEngName", next to "custNameCn" it is "custNameEn", next to "traderDisplay"
 * "traderEnDisplay"; next to a field called otherwise, such as "issuer", "issuerInEnglish". Those in `shown` stand on the page
 * already. A customer of whom the record holds the Chinese name only is called as in the customer's own record.
 */
export function englishNameIn(record: object, field: string, shown: object = {}): string | undefined {
  if (!isEnglish()) return undefined;
  const [, stem, kind, isPair] = /^(.+)(Name|Display)(Cn)?$/.exec(field) ?? [];
  const names = record as Readonly<Record<string, unknown>>;
  const forms = isPair ? [`${stem}${kind}En`] : ['English', 'En', 'Eng'].map((form) => `${stem}${form}${kind}`);
  const known = (stem ? forms : [`${field}InEnglish`]).find((name) => names[name]);
  if (!known) return customerInEnglish(names[field]);
  return known in shown ? undefined : String(names[known]);
}

/** Some services say a sentence in both languages: "中文 / English". What they quote can be Chinese in both. */
export function halvesOf(said: string | undefined): readonly [chinese?: string, english?: string] {
  const [, chinese, english] = said?.match(/^(.*\p{Script=Han}.*?) \/ ((?:"[^"]*"|[^"\p{Script=Han}])+)$/su) ?? [];
  return chinese ? [chinese, english] : [said, said];
}

/** What a service said, in the language of the page. */
export const ownWords = (said: string | undefined): string | undefined => halvesOf(said)[isEnglish() ? 1 : 0];

/** The members of a message record that hold its title and its text in the current language. */
export const messageTitleField = (): 'title' | 'subTitle' => (isEnglish() ? 'subTitle' : 'title');
export const messageContentField = (): 'content' | 'description' => (isEnglish() ? 'description' : 'content');

interface ColumnWidth {
  uiConfig?: Maybe<{ width?: number | string; enWidth?: number | string }>;
  title?: unknown;
  defaultWidth?: number | string;
}

/** English titles are longer than Chinese ones: without a width of their own they get one by their length. */
export function getColumnWidth({ uiConfig, title, defaultWidth }: ColumnWidth): number | string {
  if (!isEnglish()) return uiConfig?.width || defaultWidth || 100;
  return uiConfig?.enWidth || (typeof title === 'string' && title.length * 9) || defaultWidth || 100;
}

/** Stands between names in one text. */
export const nameSeparator = (): string => trStr('、', ', ');

/** In the name of a company, "Ltd" has a comma before it. */
const BETWEEN = /[，、]|,(?!\s|$|(?:Ltd|Inc|LLC)\b)/gi;
/** Contracts, customers and receipts have such ones. */
const NUMBERS = /^[A-Z]+\d{3}\w*([,、][A-Z]+\d{3}\w*)+$/;

/**
 * What a field holds, as a page reads it: several names or numbers in one text have commas between them there, names also
 * Chinese ones. Lists of codes stay, since names are looked up by them, and so does what people have written.
 */
export function partedIn<T>(field: string, value: T): T | string {
  if (typeof value !== 'string' || !/[,，、]/.test(value)) return value;
  const areNames = /(Name|Display)$/.test(field) && /[\p{Script=Han}\s]/u.test(value);
  return areNames || NUMBERS.test(value) ? value.replace(BETWEEN, nameSeparator()) : value;
}
