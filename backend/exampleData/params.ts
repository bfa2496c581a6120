/**
 * Short forms for parameter types of the example data: `const type = typesOf('客户管理')`, then
 * `type('blackStatus', '黑名单状态', [['in', '有效', 'In force'], …])`.
 */
export type ParamItem = readonly [code: string, chinese: string, english: string];

/** For one module, which administrators find them by. */
export const typesOf = (module: string) => (typeName: string, name: string, items: readonly ParamItem[]) => ({
  id: `param-${typeName}`,
  typeName,
  name,
  function: module,
  items: items.map(([code, shortName, enName]) => ({ name: code, shortName, enName })),
});

/** Items without a code of their own are counted from 1. */
export const counted = (items: readonly (readonly [chinese: string, english: string])[]): ParamItem[] =>
  items.map(([chinese, english], at) => [String(at + 1), chinese, english]);
