/** What the operation log calls that which was done. The server notes nothing that isn't told here. */
export const OPERATIONS = {
  'user:add': ['新建用户', 'User created'],
  'user:edit': ['编辑用户', 'User changed'],
  'user:own': ['修改个人资料', 'Own details changed'],
  'user:valid': ['用户置有效', 'User made valid'],
  'user:invalid': ['用户置无效', 'User made invalid'],
  'user:unlock': ['解锁用户', 'User unlocked'],
  'user:passwordReset': ['重置用户密码', 'Password of user reset'],
  'user:roles': ['分配角色', 'Roles assigned'],
  'user:changeOrganization': ['更换机构', 'User moved'],
  'organization:add': ['新建组织机构', 'Organisation created'],
  'organization:edit': ['编辑组织机构', 'Organisation changed'],
  'organization:delete': ['组织机构置无效', 'Organisation made invalid'],
  'orgType:add': ['新建机构类型', 'Organisation type created'],
  'role:add': ['新建角色', 'Role created'],
  'role:edit': ['编辑角色', 'Role changed'],
  'role:delete': ['角色置无效', 'Role made invalid'],
  'role:resource': ['角色授权', 'Rights of role changed'],
  'role:data:column': ['角色列权限', 'Columns of role changed'],
  'role:data:row': ['角色数据范围', 'Range of role changed'],
  'menu:add': ['新建菜单', 'Menu entry created'],
  'menu:edit': ['编辑菜单', 'Menu entry changed'],
  'menu:delete': ['菜单置无效', 'Menu entry made invalid'],
  'permission:add': ['新建权限', 'Permission created'],
  'permission:edit': ['编辑权限', 'Permission changed'],
  'permission:delete': ['权限置无效', 'Permission made invalid'],
  'dict:save': ['保存字典', 'Dictionary saved'],
  'paramType:add': ['新建参数', 'Code table created'],
  'bank:add': ['新建银行', 'Bank created'],
  'account:add': ['新建账户', 'Account created'],
  'productPlan:add': ['新建产品方案', 'Product plan created'],
  'fileType:add': ['新建文件类型', 'File type created'],
  'job:run': ['运行批处理作业', 'Batch job run'],
  'passwordStrategy:save': ['保存密码策略', 'Password rules saved'],
  'passwordStrategy:delete': ['删除密码策略', 'Password rules deleted'],
  'systemAccount:add': ['新建客户账户', 'Partner account created'],
  'systemAccount:edit': ['编辑客户账户', 'Partner account changed'],
  'systemAccount:valid': ['激活客户账户', 'Partner account opened'],
  'systemAccount:lock': ['冻结客户账户', 'Partner account frozen'],
  'systemAccount:passwordReset': ['重置客户账户密码', 'Password of partner account reset'],
} as const satisfies Record<string, readonly [chinese: string, english: string]>;

/**
 * Follows the table by itself: `satisfies` checks that each entry is a pair of texts, but keeps
 * the exact keys, which an annotation as a Record would widen to string. The helper below splits
 * these codes after the given kind. `OperationOn<'bank'>` is 'add', and `OperationOn<'role:data'>`
 * is 'column' | 'row', while for 'role' the same two codes yield 'data:column' and 'data:row'. Its
 * `infer O` is needed to test the codes one by one; the union tested as a whole would match no
 * kind and give never, as a kind without codes does.
 */
export type Operation = keyof typeof OPERATIONS;

/** What can be done with the records of one kind. */
export type OperationOn<Kind extends string> = Operation extends infer O
  ? O extends `${Kind}:${infer A}`
    ? A
    : never
  : never;
