/*
 * Checks which form of a text, name, width or message is shown in each language. Each test first
 * sets the language through `speak`, which works because `isEnglish` reads the storage at every
 * call. The dictionary is module state, so it is emptied after each test; customer names are only
 * ever added and stay for the tests that follow.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import {
  englishNameIn,
  getColumnWidth,
  keepCustomerNames,
  keepLangs,
  langs,
  ownWords,
  partedIn,
  trBusinessUnit,
  trNotEmpty,
  trNotEmptyDefault,
  trParam,
  trStr,
} from './utilsI18n';

/**
 * Answers every key alike. It is heard only while no language is kept for the window, which no
 * test here does.
 */
const speak = (language: string) => vi.stubGlobal('localStorage', { getItem: () => language });

afterEach(() => {
  vi.unstubAllGlobals();
  keepLangs([]);
});

describe('in English', () => {
  // The caller's English goes before the dictionary, and of the two entries for 客户 the later wins.
  // Only texts that hold Chinese get the marker, and 默认分组 stays as it is even with an English form
  // at hand.
  test.each([
    ['dictionary', '合同', undefined, 'Contract'],
    ['the caller before the dictionary', '合同', 'Agreement', 'Agreement'],
    ['marker', '金额', undefined, '无金额英文'],
    ['marker again', '金额', undefined, '无金额英文'],
    ['later entry', '客户', undefined, 'Customer'],
    ['no Chinese', 'ABC', undefined, 'ABC'],
    ['never translated', '默认分组', 'Default group', '默认分组'],
    ['nothing', undefined, undefined, undefined],
  ])('%s', (_, text, english, shown) => {
    speak('en-US');
    keepLangs([
      { Chinese: '合同', English: 'Contract' },
      { Chinese: '客户', English: 'Client' },
      { Chinese: '客户', English: 'Customer' },
    ]);
    expect(trStr(text, english)).toBe(shown);
  });

  test('without a dictionary', () => {
    speak('en-US');
    // With an empty dictionary `langs` gives an empty text rather than a marker, and
    // `trBusinessUnit` turns that into undefined.
    expect([langs('合同'), langs(''), trBusinessUnit({}, '合同')]).toEqual(['', '', undefined]);
    // With no English label the whole phrase 金额不能为空 is looked up and marked as one. A label
    // without Chinese counts as its own English form.
    expect(trNotEmptyDefault('金额')).toBe('无金额不能为空英文!');
    expect(trNotEmptyDefault('Amount')).toBe('Amount cannot be empty!');
    expect(trNotEmpty('金额', 'Amount')).toBe('Amount cannot be empty！');
    expect(trParam({ shortName: '有效', typeName: 'state' })).toBe('state');
  });
});

// In the third case the name is known, but its field already stands on the page, so it isn't
// repeated.
test.each([
  ['en-US', { custName: '安和', custEnglishName: 'Anhe' }, {}, 'Anhe'],
  ['en-US', { custName: '安和', custEnName: 'Anhe' }, {}, 'Anhe'],
  ['en-US', { custName: '安和', custEnName: 'Anhe' }, { custEnName: {} }, undefined],
  ['en-US', { custName: '安和' }, {}, undefined],
  ['zh-CN', { custName: '安和', custEnName: 'Anhe' }, {}, undefined],
])('%s: the name beside that of %o, where %o stand on the page, is %s', (language, record, shown, name) => {
  speak(language);
  expect(englishNameIn(record, 'custName', shown)).toBe(name);
});

test('customers without an English name beside them are called as in their own records, all of them or none', () => {
  speak('en-US');
  keepCustomerNames([
    ['拓研', 'Tuoyan'],
    ['澄明', 'Chengming'],
  ]);
  // One unknown name, here 无名, drops the whole text, so that no list comes out half translated.
  const names = ['拓研、澄明', '拓研、无名', ''].map((custName) => englishNameIn({ custName }, 'custName'));
  expect(names).toEqual(['Tuoyan, Chengming', undefined, undefined]);
});

// The comma before "Ltd" belongs to the name, while the one after "Ltd." parts two names. "01,02"
// has neither Chinese nor a space and doesn't begin with a letter, so it stays a list of codes; a
// remark is neither name nor number.
test.each([
  ['custName', '拓研,澄明', '拓研、澄明', '拓研, 澄明'],
  ['custName', 'Tuoyan Co.,Ltd.,澄明', 'Tuoyan Co.,Ltd.、澄明', 'Tuoyan Co.,Ltd., 澄明'],
  ['contractNo', 'F00080005,F00080015', 'F00080005、F00080015', 'F00080005, F00080015'],
  ['contractNo', 'F0001G01、F0001M01', 'F0001G01、F0001M01', 'F0001G01, F0001M01'],
  ['traderDisplay', '沈国华，顾兰', '沈国华、顾兰', '沈国华, 顾兰'],
  ['kindDisplay', '01,02', '01,02', '01,02'],
  ['remark', '同意,请付款', '同意,请付款', '同意,请付款'],
])('several values in the text of %s: %s', (field, value, ...shown) => {
  const read = ['zh-CN', 'en-US'].map((language) => {
    speak(language);
    return partedIn(field, value);
  });
  expect(read).toEqual(shown);
});

test('in Chinese the English forms are never shown', () => {
  speak('zh-CN');
  keepLangs([{ Chinese: '金额', English: 'Amount' }]);
  expect([trStr('金额', 'Amount'), trNotEmpty('金额', 'Amount')]).toEqual(['金额', '金额 不能为空！']);
  // `langs` doesn't ask for the language, so it gives English even on a Chinese page; its marker
  // has quotes, unlike that of `trStr`.
  expect([langs('金额'), langs('合同')]).toEqual(['Amount', "无'合同'英文"]);
});

// "Amount" has 6 letters at 9 each, so 54, unless `enWidth` is set. A title that is no text has no
// length and falls to the default. In Chinese `enWidth` is ignored, which leaves 100.
test.each([
  ['en-US', { title: 'Amount' }, 54],
  ['en-US', { title: 'Amount', uiConfig: { enWidth: 80 } }, 80],
  ['en-US', { title: {}, defaultWidth: 70 }, 70],
  ['zh-CN', { title: 'Amount', uiConfig: { enWidth: 80 } }, 100],
  ['zh-CN', { uiConfig: { width: '12%' }, defaultWidth: 70 }, '12%'],
])('column width in %s of %j is %s', (language, column, width) => {
  speak(language);
  expect(getColumnWidth(column)).toBe(width);
});

// The English half may hold Chinese only between straight quotes. In the second text 期限有误 stands
// unquoted after the slash, so nothing is split.
test.each([
  ['第3行缺少“名称” / Row 3: "名称" is missing', 'Row 3: "名称" is missing'],
  ['利率 / 期限有误', '利率 / 期限有误'],
])('%s, in English: %s', (said, own) => {
  speak('en-US');
  expect(ownWords(said)).toBe(own);
});
