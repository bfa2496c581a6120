/**
 * Builds two parameter records, rating templates and rating methods, from one list of kinds, so
 * their codes stay equal. The first element of a tuple becomes the item's name and the Chinese
 * text its shortName: '1' comes with '公立医院'.
 */
type Item = readonly [name: string, chinese: string, english: string];

const type = (typeName: string, name: string, items: readonly Item[]) => ({
  id: `param-${typeName}`,
  typeName,
  name,
  function: '授信管理',
  items: items.map(([code, shortName, enName]) => ({ name: code, shortName, enName })),
});

const KINDS: readonly Item[] = [
  ['0', '评级复核', 'Review of the rating'],
  ['1', '公立医院', 'Public hospital'],
  ['2', '民营医院', 'Private hospital'],
  ['3', '经销商', 'Distributor'],
  ['4', '快速评级', 'Express rating'],
  ['5', '制造商', 'Manufacturer'],
  ['6', '集团评级', 'Rating of the group'],
  ['7', '集团评级（简易）', 'Rating of the group (short)'],
];

export const examples = [type('ratingTemplate', '评级模板', KINDS), type('ratingMethod', '评级方法', KINDS)];
