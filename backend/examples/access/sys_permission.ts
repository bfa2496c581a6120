/** What a role may open and do, by the keys that screens and services ask for. */
import { permissions } from '../../exampleAccess';

/**
 * A key may stand only once in the collection, or refuseDoubles throws. What a block hangs below
 * is told by its first argument, not by the prefix of its keys: 'orgType:add' belongs to
 * 'organization:query' and 'cache:clear' to 'log:query', so that argument must repeat the parent's
 * key exactly. Nothing is granted to admin by itself: 'intaxBill:confirm' goes to Finance alone,
 * whereas 'ContractCancel:queryOP' puts its id into the functions of both admin and OP. Columns
 * are listed where a role may see some of them only; 'user:query' is the one row here that also
 * has rules for rows.
 */
export const examples = [
  ...permissions('', [
    [
      'user:query',
      '用户查询',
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
      '机构查询',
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
      '角色查询',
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
      '菜单查询',
      ['admin'],
      { columns: { name: '菜单名称', menuPath: '菜单路径', functionString: '权限标识', valid: '状态', sort: '排序' } },
    ],
    [
      'permission:query',
      '权限查询',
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
    ['dict:query', '字典查询', ['admin'], { columns: { name: '字典名称', code: '字典标识', valid: '字典状态' } }],
    ['passwordStrategy:query', '密码策略查询', ['admin']],
    ['param:query', '参数查询', ['admin']],
    ['log:query', '日志查询', ['admin']],
    ['verification:verifConfirm', '核销确认', ['admin', 'OP', 'OPTL', 'Finance']],
    ['verification:manualVerification', '人工认款', ['admin', 'OP', 'OPTL', 'Finance', 'Sales']],
    ['ContractCancel:queryOP', '合同撤销（运营）', ['admin', 'OP']],
    ['ContractCancel:queryOPTL', '合同撤销（运营主管）', ['admin', 'OPTL']],
    ['bill:query', '票据查看', ['admin', 'staff']],
    ['intaxBill:confirm', '进项票确认', ['Finance']],
    ['postLoanAmendment:querySales', '贷后变更（客户经理）', ['Sales', 'SalesHead']],
    ['WaiveAndWriteOff:pageEdit', '减免核销编辑', ['admin', 'OP', 'Finance', 'Collector']],
    ['manufacturer:plan:edit', '厂商计划编辑', ['admin', 'OP', 'OPTL']],
  ]),
  ...permissions('user:query', [
    ['user:add', '用户新增', ['admin']],
    ['user:edit', '用户修改', ['admin']],
  ]),
  ...permissions('organization:query', [
    ['organization:add', '机构新增', ['admin']],
    ['organization:edit', '机构修改', ['admin']],
    ['organization:delete', '机构置无效', ['admin']],
    ['orgType:add', '机构类型新增', ['admin']],
  ]),
  ...permissions('role:query', [
    ['role:edit', '角色修改', ['admin']],
    ['role:delete', '角色置无效', ['admin']],
    ['role:resource', '角色资源授权', ['admin']],
    ['role:data:column', '角色字段授权', ['admin']],
    ['role:data:row', '角色规则授权', ['admin']],
  ]),
  ...permissions('menu:query', [
    ['menu:edit', '菜单修改', ['admin']],
    ['menu:delete', '菜单置无效', ['admin']],
  ]),
  ...permissions('permission:query', [
    ['permission:edit', '权限修改', ['admin']],
    ['permission:delete', '权限置无效', ['admin']],
  ]),
  ...permissions('dict:query', [['dict:edit', '字典修改', ['admin']]]),
  ...permissions('passwordStrategy:query', [
    ['passwordStrategy:add', '密码策略新增', ['admin']],
    ['passwordStrategy:edit', '密码策略设为默认', ['admin']],
    ['passwordStrategy:delete', '密码策略删除', ['admin']],
  ]),
  ...permissions('param:query', [['param:edit', '参数修改', ['admin']]]),
  ...permissions('log:query', [
    ['log:delete', '日志删除', ['admin']],
    ['cache:clear', '清除缓存', ['admin']],
  ]),
];
