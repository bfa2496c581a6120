/** The groups on top, and what everybody has. The areas hang their entries below. */
import { menu } from '../../exampleAccess';

/**
 * Order counts: the loader gives an entry without a sort of its own (at + 1) * 10 by its place
 * among the stored menus. Other rows name an id from here as their parent, as the 'menu-system'
 * block does, so an id has to change in both places. Groups have neither path nor roles, and the
 * check for doubles passes over them, while a path that stands twice in the collection stops the
 * loading. A role gets just the entries that list its code: 'menu-users' goes to admin alone, and
 * a code that no role bears is dropped without an error.
 */
export const examples = [
  ...menu('', [
    ['menu-home', ['首页', 'Home'], 'home', '/index', ['staff', 'custAccount']],
    ['menu-workflow', ['流程管理', 'Workflow'], 'apartment'],
    ['menu-customers', ['客户管理', 'Customers'], 'team'],
    ['menu-credit', ['授信管理', 'Credit'], 'safety-certificate'],
    ['menu-projects', ['项目管理', 'Projects'], 'project'],
    ['menu-contracts', ['合同管理', 'Contracts'], 'file-done'],
    ['menu-leases', ['租赁管理', 'Leases'], 'car'],
    ['menu-financing', ['融资管理', 'Financing'], 'bank'],
    ['menu-payments', ['收付款管理', 'Receipts and payments'], 'pay-circle'],
    ['menu-invoices', ['发票管理', 'Invoices'], 'profile'],
    ['menu-assets', ['资产管理', 'Collection and assets'], 'gold'],
    ['menu-reports', ['财务报表', 'Financial reports'], 'table'],
    ['menu-messages', ['消息中心', 'Messages'], 'message'],
    ['menu-statistics', ['统计报表', 'Reports'], 'bar-chart'],
    ['menu-parameters', ['参数管理', 'Parameters'], 'sliders'],
    ['menu-rates', ['利率与税率', 'Rates'], 'percentage'],
    ['menu-accounts', ['账户与科目', 'Accounts'], 'account-book'],
    ['menu-system', ['系统管理', 'System'], 'setting'],
    ['menu-example-documents', ['示例单据', 'Example documents'], 'form'],
    ['menu-example-lists', ['示例列表', 'Example lists'], 'table'],
  ]),
  ...menu('menu-system', [
    ['menu-users', ['用户管理', 'Users'], 'user', '/auth/admin/list', ['admin']],
    ['menu-roles', ['角色管理', 'Roles'], 'solution', '/auth/role', ['admin']],
    ['menu-organizations', ['组织机构', 'Organisations'], 'cluster', '/auth/organization', ['admin']],
    ['menu-organization-types', ['组类型', 'Organisation types'], 'tags', '/auth/organizationType', ['admin']],
    ['menu-passwords', ['密码策略', 'Password rules'], 'lock', '/auth/passwordStrategy', ['admin']],
    ['menu-menus', ['菜单管理', 'Menus'], 'menu', '/auth/menu', ['admin']],
    ['menu-dictionaries', ['数据字典', 'Dictionaries'], 'book', '/auth/dictionary', ['admin']],
    ['menu-permissions', ['权限管理', 'Permissions'], 'key', '/auth/permission', ['admin']],
  ]),
];
