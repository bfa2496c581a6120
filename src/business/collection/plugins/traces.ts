/** What a collection record is called, and which fields it has, by how the customer was approached. */
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field } from '@/engine/settings';

/** How customers are approached. */
const LETTER = '2';
/**
 * For these methods the kind is looked up in EVENTS, for LETTER in LETTERS.
 */
const IN_PERSON: readonly string[] = ['1', '5'];
const WITHOUT_TITLE: readonly string[] = ['3', '4'];

/**
 * kindOfTrace gives its pairs in this order. The pairs in BEGINNINGS share the type but hold the
 * kind first and the title second, so the two must not be mixed.
 */
type Kind = readonly [title: string, code: string];
/**
 * A key may be absent, and the undefined in the type makes callers provide a fallback.
 */
type Kinds = Readonly<Record<string, Kind | undefined>>;

/**
 * The key is the kind chosen in the form, the second text the code of the record. They differ:
 * kind 1 has code 6. Letters use 1 to 4, and 0 and 5 belong to the fallbacks, so no code occurs
 * twice.
 */
const EVENTS: Kinds = {
  1: ['立案', '6'],
  2: ['开庭', '7'],
  3: ['会议', '8'],
  4: ['设备回收', '9'],
  5: ['其他', '10'],
};
const LETTERS: Kinds = {
  1: ['逾期警告函', '1'],
  2: ['启动诉讼通知函', '2'],
  3: ['内部律师函', '3'],
  4: ['外部律师函', '4'],
};
/**
 * Stands in when the kind is not in EVENTS. Method 1 begins with kind '0', which is not there, so
 * a fresh record gets this title; a letter gets REMINDED in the same way.
 */
const CALLED: Kind = ['催收', '5'];
const REMINDED: Kind = ['逾期利息催收函', '0'];

/**
 * The method picks the table and the kind picks the entry. Method 1 with kind 2 gives 开庭 and 7;
 * method 2 with kind 9 gives the reminder and 0.
 */
export function kindOfTrace(method: string, type: string): Kind {
  if (IN_PERSON.includes(method)) return EVENTS[type] ?? CALLED;
  if (method === LETTER) return LETTERS[type] ?? REMINDED;
  // Methods 3 and 4 have no title but share the code 11. An unknown or empty method has neither
  // title nor code.
  return ['', WITHOUT_TITLE.includes(method) ? '11' : ''];
}

/** What a method begins with: the kind of event and its title, and the three fields of which a form shows one. */
const BEGINNINGS: Readonly<Record<string, { type: Kind; fields: readonly string[] } | undefined>> = {
  1: { type: ['0', '催收'], fields: ['0', ' ', ' '] },
  2: { type: ['0', '逾期利息催收函'], fields: [' ', ' ', '0'] },
  3: { type: ['', ''], fields: [' ', ' ', ' '] },
  4: { type: ['', ''], fields: [' ', ' ', ' '] },
  5: { type: ['5', '其他'], fields: ['5', ' ', ' '] },
};

type Names = Readonly<Record<string, string>>;
/**
 * Reads in two steps: params says which form field plays the role of name, and that field's value
 * is then taken from the form. A field that is missing or null gives '', so the lookups by text go
 * on to their fallbacks.
 */
const read = ({ params, formData }: { params: unknown; formData: Names | object }, name: string): string =>
  String((formData as Names)[(params as Names)[name] ?? ''] ?? '');

/** The user who says these is noted beside them. */
const CATEGORIES: readonly unknown[] = [
  'CollectionCategorization',
  'Descriptionof1stDigit',
  'Descriptionof2nd3rdDigit',
];

export const linkCalc: Rules['linkCalc'] = {
  // Title and code come from the same call of kindOfTrace, one from each place of the pair, and so
  // cannot disagree for the same input.
  collectionRecordTitle: (call) => kindOfTrace(read(call, 'collectionMethod'), read(call, 'traceType'))[0],
  collectionRecordCode: (call) => kindOfTrace(read(call, 'collectionMethod'), read(call, 'traceType'))[1],
  // Gives the kind and then its title. For an unknown method both are emptied.
  collectionLetterType: (call) => BEGINNINGS[read(call, 'collectionMethod')]?.type ?? ['', ''],
  // The places stand for three form fields, and a blank in one hides that field. Method 2 gives ['
  // ', ' ', '0'], so the third stays open with '0' in it. An unknown method hides none.
  collectionTypeFields: (call) => BEGINNINGS[read(call, 'collectionMethod')]?.fields ?? ['', '', ''],
  categorizedByUser({ params }, { user }) {
    const { currentKey, currentKey1 } = params as Names;
    // Two parameters can mark a category: currentKey by being in the list, currentKey1 by
    // equalling one fixed name. Otherwise the result is undefined and no name is given.
    const isCategory = CATEGORIES.includes(currentKey) || currentKey1 === 'LegalStatusDigit';
    return isCategory ? user().currentUser?.name : undefined;
  },
};

const method = { 'params.collectionMethod': field('催收方式字段', 'Field with the method') };
/**
 * Extends the setting for the method, since title and code depend on both fields, while the two
 * rules on what a method begins with read the method alone.
 */
const trace = { ...method, 'params.traceType': field('事件类型字段', 'Field with the kind of event') };

/**
 * The keys match the parameter names that the rules read; renaming one side alone would leave read
 * without its field.
 */
export const settings: RuleSettings = {
  linkCalc: {
    collectionRecordTitle: trace,
    collectionRecordCode: trace,
    collectionLetterType: method,
    collectionTypeFields: method,
    categorizedByUser: {
      'params.currentKey': { kind: 'text', label: ['分类字段', 'Category'] },
      'params.currentKey1': { kind: 'text', label: ['法律状态字段', 'Legal state'] },
    },
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    collectionRecordTitle: ['催收记录标题', 'Title of a collection record'],
    collectionRecordCode: ['催收记录编号', 'Code of a collection record'],
    collectionLetterType: ['催收方式对应的类型', 'Kind that a method begins with'],
    collectionTypeFields: ['催收方式对应的类型字段', 'Fields that a method begins with'],
    categorizedByUser: ['分类人', 'Who categorised it'],
  },
};
