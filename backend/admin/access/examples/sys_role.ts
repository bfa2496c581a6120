/**
 * The roles by their codes. Some rights look for a code inside all role codes of a user: "Sales" also finds "SalesHead".
 * A new code must not hold another one by accident.
 */
const OWN = '01';
const OWN_ORGANISATION = '02';
const WITH_THOSE_BELOW = '03';
const ALL = '04';

const ROWS: [code: string, roleName: string, roleScope: string, description?: string][] = [
  // A partner's screens ask for the first role.
  ['custAccount', '合作伙伴', OWN_ORGANISATION],
  ['admin', '系统管理员', ALL, '维护用户、权限和参数'],
  ['staff', '员工', OWN_ORGANISATION],
  ['Sales', '客户经理', OWN, '维护自己的客户，发起流程'],
  ['BD', '业务拓展经理', OWN, '维护介绍方、拜访和新客户'],
  ['SalesHead', '事业部负责人', WITH_THOSE_BELOW, '业务流程的第一级审批'],
  ['BDHead', '业务拓展负责人', WITH_THOSE_BELOW],
  ['24', '业务部门考核确认人', WITH_THOSE_BELOW, '确认部门考核方案'],
  ['CA', '风控经理', ALL, '授信分析和评级'],
  ['CRO', '风险总监', ALL, '评级审批，召集评审会'],
  ['OP', '运营经理', ALL, '受理用款，制作合同，用印'],
  ['OPTL', '运营主管', ALL, '运营复核'],
  ['Finance', '财务经理', ALL, '核销、付款、开票和记账'],
  ['CFO', '财务总监', ALL, '付款审批'],
  ['performanceAppraisal', '绩效考核专员', ALL, '维护考核方案'],
  ['CEO', '总经理', ALL, '特殊价格和大额授信审批'],
  ['Legal', '法务经理', ALL, '担保合同、诉讼和律师费'],
  ['Collector', '催收专员', ALL, '电话、信函和上门催收'],
];

const ABOVE_ALL = ['custAccount', 'admin', 'staff'];

export const examples = ROWS.map(([code, roleName, roleScope, description], at) => ({
  id: `role-${code}`,
  code,
  roleName,
  roleType: code === 'custAccount' ? '2' : '1',
  roleScope,
  parentId: ABOVE_ALL.includes(code) ? '' : 'role-staff',
  valid: '1',
  sort: (at + 1) * 100,
  description,
}));
