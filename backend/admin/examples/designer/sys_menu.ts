import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-system', [
  // The debugging bar opens the tab of the templates by this id.
  ['1e749c7ab5ec48eb9899e79aac113592', ['表单模板', 'Templates'], 'layout', '/system/SysTemplate', ['admin']],
  ['menu-param-relations', ['参数引用', 'Uses of code tables'], 'link', '/system/SchemaParamRelation', ['admin']],
  ['menu-data-standards', ['数据标准', 'Data standards'], 'file-done', '/system/DataStandard', ['admin']],
]);
