/**
 * Addresses that client and back end agree on between themselves, below the server's base address. Addresses that a
 * service publishes stand with its calls.
 */
export const paths = {
  // The session and the user who holds it.
  queryCurrent: '/api/rbac/user/current',
  getUserRole: '/api/rbac/user/roles',
  getMenuTreeByUser: '/api/rbac/user/menuTree',
  getPermissionTreeByUser: '/api/rbac/user/permissionTree',
  logout: '/user/logout',
  getPIN: '/user/pin',
  getCaptcha: '/user/captcha',

  // People ask for an account, and administrators open it.
  register: '/user/register',
  registrations: '/api/rbac/registration',

  // Users: look-ups and administration.
  getUserInfo: '/api/rbac/user/info',
  getAllUserIdAndName: '/api/rbac/user/names',
  userChoices: '/api/rbac/user/choices',
  initUserEdit: '/api/rbac/user/edit',
  existUser: '/api/rbac/user/existUser',
  existTelephone: '/api/rbac/user/existTelephone',
  valid: '/api/rbac/user/valid',
  invalid: '/api/rbac/user/invalid',
  unlock: '/api/rbac/user/unlock',
  passwordReset: '/api/rbac/user/passwordReset',
  changeOrganization: '/api/rbac/user/changeOrganization',

  ownAccount: '/api/rbac/user/own',
  // Accounts of business partners.
  accounts: '/api/rbac/systemAccount',
  accountCustomer: '/api/rbac/systemAccount/customer',
  accountLock: '/api/rbac/systemAccount/lock',
  accountValid: '/api/rbac/systemAccount/valid',
  accountPassword: '/api/rbac/systemAccount/password',

  // Attributes that the server defines for users and organisations.
  initialextends: '/api/rbac/extends/initial',
  saveextends: '/api/rbac/extends/save',
  editextends: '/api/rbac/extends/edit',

  // Organisations: look-ups and the one that the session works in.
  getGroupInfo: '/api/rbac/organization/info',
  getAllGroupIdAndName: '/api/rbac/organization/names',
  isOrgSwitch: '/api/rbac/organization/isOrgSwitch',
  availableGroups: '/api/rbac/organization/available',
  setCurrentGroup: '/api/rbac/organization/current',
  getCurrentGroup: '/api/rbac/organization/current',

  // Administration of organisations, roles, permissions and menus. `invalid`, `valid` and `edit` exist for each of the
  // four below its own path.
  getAllUsers: '/api/rbac/user/all',
  getRootOrganization: '/api/rbac/organization/root',
  getOpinionOrganization: '/api/rbac/organization/opinion',
  getRolesByUserAndOrg: '/api/rbac/role/ofUser',
  updateUserRoles: '/api/rbac/role/ofUser',
  updateBatchUserRoles: '/api/rbac/role/ofUsers',
  updatePermission: '/api/rbac/role/functions',
  updateMenu: '/api/rbac/role/menus',
  permissions: '/api/rbac/permission',
  menus: '/api/rbac/menu',
  getAllColumn: '/api/rbac/data/columns',
  updateDataPermission: '/api/rbac/data/column',
  saveRowdata: '/api/rbac/data/row',
  updateSort: '/api/rbac/sort',

  passwordStrategies: '/api/rbac/passwordStrategy',

  // Short lists of codes and labels.
  dictionary: '/api/rbac/dict/details',
  roleScopes: '/api/rbac/dict/roleScopes',
  dictionaries: '/api/rbac/dictionaries',
  dictionaryEntries: '/api/rbac/dictionaryEntries',

  // Messages.
  queryMessageId: '/api/message/messageDirectory/newId',
  getParamByType: '/api/message/commons/param/list',
  saveContent: '/api/message/messageDirectory/save',
  setMessState: '/api/message/messageDirectory/state',
  deleteMessInfo: '/api/message/messageDirectory/delete',
  toTransfer: '/api/message/messageDirectory/transfer',
  readMessage: '/api/message/messageDirectory/read',

  // Parameters.
  paramItems: '/api/param/paramitems',
  paramTypes: '/api/param/parameters',

  // Templates.
  searchTemplates: '/api/archive/schemas/search',
  storeTemplates: '/api/archive/schemas',
  templatesState: '/api/archive/schemas/state',
} as const satisfies Record<string, `/${string}`>;
