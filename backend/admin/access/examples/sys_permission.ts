/** What a role may open and do, by the keys that screens and services ask for. */
import { permissions } from '@backend/exampleData/menus';

/**
 * The first argument of each group is the key that its entries stand under, '' at the top:
 * organization:edit stands under organization:query, so a role granted the first gets the second
 * too. A key used as a parent has to be an entry itself. The lists of codes name roles from
 * sys_role; admin isn't in all of them, as intaxBill:confirm goes to Finance alone. role:resource
 * goes only to admin, and `hasAdministrator` recognises administrators by it, so moving it changes
 * who counts as one. `columns` maps the fields of a list to their titles, and roles can be kept
 * from seeing them.
 */
export const examples = [
  ...permissions('', [
    [
      'user:query',
      ['用户查询', 'Users: see'],
      ['admin'],
      {
        columns: {
          username: '账户名',
          name: '用户名',
          telno: '手机号',
          email: '邮箱',
          valid: '用户状态',
          createdTime: '创建时间',
          sort: '排序',
        },
        hasRowRules: true,
      },
    ],
    [
      'organization:query',
      ['机构查询', 'Organisations: see'],
      ['admin'],
      {
        columns: {
          organizationName: '名称',
          code: '机构编码',
          organizationType: '机构类型',
          valid: '状态',
          sort: '排序',
        },
      },
    ],
    [
      'role:query',
      ['角色查询', 'Roles: see'],
      ['admin'],
      {
        columns: {
          roleName: '角色名称',
          code: '角色编码',
          roleType: '角色类型',
          roleScope: '数据范围',
          description: '描述',
          valid: '状态',
          sort: '排序',
        },
      },
    ],
    [
      'menu:query',
      ['菜单查询', 'Menus: see'],
      ['admin'],
      { columns: { name: '菜单名称', menuPath: '菜单路径', functionString: '权限标识', valid: '状态', sort: '排序' } },
    ],
    [
      'permission:query',
      ['权限查询', 'Permissions: see'],
      ['admin'],
      {
        columns: {
          name: '权限名称',
          functionString: '权限标识',
          functionPath: '权限路径',
          accessType: '访问类型',
          rowFilter: '行授权',
          columnFilter: '列授权',
          valid: '状态',
          sort: '排序',
        },
      },
    ],
    [
      'dict:query',
      ['字典查询', 'Dictionaries: see'],
      ['admin'],
      { columns: { name: '字典名称', code: '字典标识', valid: '字典状态' } },
    ],
    ['passwordStrategy:query', ['密码策略查询', 'Password rules: see'], ['admin']],
    ['param:query', ['参数查询', 'Parameters: see'], ['admin']],
    ['log:query', ['日志查询', 'Logs: see'], ['admin']],
    ['verification:verifConfirm', ['核销确认', 'Confirm write-offs'], ['admin', 'OP', 'OPTL', 'Finance']],
    [
      'verification:manualVerification',
      ['人工认款', 'Assign receipts by hand'],
      ['admin', 'OP', 'OPTL', 'Finance', 'Sales'],
    ],
    ['ContractCancel:queryOP', ['合同撤销（运营）', 'Cancel contracts (operations)'], ['admin', 'OP']],
    ['ContractCancel:queryOPTL', ['合同撤销（运营主管）', 'Cancel contracts (head of operations)'], ['admin', 'OPTL']],
    [
      'bill:query',
      ['票据查看', 'Bills: see'],
      // Whoever has it only looks; Sales, BD and Finance fill bills in.
      ['admin', 'SalesHead', 'BDHead', 'CA', 'CRO', 'OP', 'OPTL', 'CFO', 'CEO', 'Legal', 'Collector'],
    ],
    ['intaxBill:confirm', ['进项票确认', 'Confirm input invoices'], ['Finance']],
    ['postLoanAmendment:querySales', ['贷后变更（客户经理）', 'Amend loans (sales)'], ['Sales', 'SalesHead']],
    [
      'WaiveAndWriteOff:pageEdit',
      ['减免核销编辑', 'Edit waivers and write-offs'],
      ['admin', 'OP', 'Finance', 'Collector'],
    ],
    ['manufacturer:plan:edit', ['厂商计划编辑', 'Edit manufacturer plans'], ['admin', 'OP', 'OPTL']],
  ]),
  ...permissions('user:query', [
    ['user:add', ['用户新增', 'Users: add'], ['admin']],
    ['user:edit', ['用户修改', 'Users: edit'], ['admin']],
  ]),
  ...permissions('organization:query', [
    ['organization:add', ['机构新增', 'Organisations: add'], ['admin']],
    ['organization:edit', ['机构修改', 'Organisations: edit'], ['admin']],
    ['organization:delete', ['机构置无效', 'Organisations: make invalid'], ['admin']],
    ['orgType:add', ['机构类型新增', 'Organisation types: add'], ['admin']],
  ]),
  ...permissions('role:query', [
    ['role:edit', ['角色修改', 'Roles: edit'], ['admin']],
    ['role:delete', ['角色置无效', 'Roles: make invalid'], ['admin']],
    ['role:resource', ['角色资源授权', 'Roles: grant menus and permissions'], ['admin']],
    ['role:data:column', ['角色字段授权', 'Roles: choose columns'], ['admin']],
    ['role:data:row', ['角色规则授权', 'Roles: choose ranges of rows'], ['admin']],
  ]),
  ...permissions('menu:query', [
    ['menu:edit', ['菜单修改', 'Menus: edit'], ['admin']],
    ['menu:delete', ['菜单置无效', 'Menus: make invalid'], ['admin']],
  ]),
  ...permissions('permission:query', [
    ['permission:edit', ['权限修改', 'Permissions: edit'], ['admin']],
    ['permission:delete', ['权限置无效', 'Permissions: make invalid'], ['admin']],
  ]),
  ...permissions('dict:query', [['dict:edit', ['字典修改', 'Dictionaries: edit'], ['admin']]]),
  ...permissions('passwordStrategy:query', [
    ['passwordStrategy:add', ['密码策略新增', 'Password rules: add'], ['admin']],
    ['passwordStrategy:edit', ['密码策略设为默认', 'Password rules: set the default'], ['admin']],
    ['passwordStrategy:delete', ['密码策略删除', 'Password rules: edit and delete'], ['admin']],
  ]),
  ...permissions('param:query', [['param:edit', ['参数修改', 'Parameters: edit'], ['admin']]]),
  ...permissions('log:query', [
    ['log:delete', ['日志删除', 'Logs: delete'], ['admin']],
    ['cache:clear', ['清除缓存', 'Clear the cache'], ['admin']],
  ]),
];
