/** Who signs in. The first organisation is the one that a user works in after signing in. */
type UserRow = [
  username: string,
  name: string,
  organizations: string[],
  roles: string[],
  more?: Record<string, string>,
];

/**
 * A row's place counts, since examples turns it into the sort number and the end of the telephone
 * number. A row put in the middle shifts both for all that follow.
 */
const STAFF: UserRow[] = [
  ['admin', '管理员', ['head'], ['admin']],
  ['zhangwei', '张伟', ['leasing'], ['Sales']],
  ['huangbo', '黄波', ['factoring'], ['Sales']],
  ['wutong', '吴桐', ['leasing'], ['BD']],
  ['zhoumin', '周敏', ['division'], ['SalesHead', 'BDHead', '24']],
  ['lina', '李娜', ['risk'], ['CA']],
  ['hejun', '何军', ['risk', 'committee'], ['CRO']],
  ['chenjing', '陈静', ['operations'], ['OP']],
  ['gaofei', '高飞', ['operations'], ['OPTL']],
  ['wangqiang', '王强', ['finance'], ['Finance']],
  ['tangli', '唐丽', ['finance', 'committee'], ['CFO', 'performanceAppraisal']],
  ['songtao', '宋涛', ['head', 'committee'], ['CEO']],
  ['zhaolei', '赵磊', ['risk'], ['Legal']],
  ['xulin', '徐琳', ['predue'], ['Collector']],
  ['makai', '马凯', ['field'], ['Collector']],
  ['sunli', '孙丽', ['closed'], [], { valid: '0' }],
];

/**
 * They are joined without passing through withStaffRole, so that none of them gets the staff role.
 */
const PARTNERS: UserRow[] = [
  ['partner', '王芳', ['client'], ['custAccount']],
  ['BP1001', '刘洋', ['client'], ['custAccount'], { signInBy: 'telephone' }],
  ['BP1011', '郑凯', ['client'], ['custAccount'], { valid: '0' }],
];

/**
 * A row without roles of its own still ends up with one: sunli gets ['staff'].
 */
const withStaffRole = ([username, name, places, roles, more]: UserRow): UserRow => [
  username,
  name,
  places,
  ['staff', ...roles],
  more,
];

/**
 * The extra fields are spread last so that they win over the defaults, as valid '0' does for
 * sunli. The first partner follows 16 staff rows and so gets sort 17 and telno 13800000017.
 */
export const examples = [...STAFF.map(withStaffRole), ...PARTNERS].map(([username, name, places, roles, more], at) => ({
  id: `user-${username}`,
  username,
  name,
  email: `${username.toLowerCase()}@example.com`,
  telno: `138000000${String(at + 1).padStart(2, '0')}`,
  valid: '1',
  sort: at + 1,
  organizations: places.map((place, rank) => ({ id: `org-${place}`, isDefault: rank === 0 ? '1' : '0' })),
  roles: roles.map((code) => ({ id: `role-${code}` })),
  ...more,
}));
