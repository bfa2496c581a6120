/** Rules for the fields of customers, as the firm's workbooks bring them: a row of headers, and a label in front of each row. */
const RELEASE = '发布客户';
/**
 * Both checkpoints are constants because the field sheet and the count sheet must spell them
 * alike.
 */
const FACTORING = '第一个op保存保理申请';

/**
 * Cells get their meaning from their position, so a row may stop early but may not skip a cell:
 * the DD客户 row keeps three empty ones so that its two R land under Sales and BD.
 */
const fields = [
  ['说明', '模板code', '字段英文名', '检查时点', '检查是否有值', '通知角色', 'Sales', 'BD'],
  ['客户名称', 'custBasicInfo', 'custName', FACTORING, 'Y', 'Sales'],
  ['统一社会信用代码', 'custBasicInfo', 'licenseNum', FACTORING, 'Y', 'Sales'],
  ['注册地址', 'custBasicInfo', 'registeredAddress', RELEASE, 'Y', 'Sales'],
  ['医院等级', 'custBasicInfo', 'hospitalLevel', RELEASE, 'Y', 'Sales,SA'],
  ['纳税人识别号', 'custBasicInfo', 'taxIdentNum', FACTORING, 'Y', 'Sales'],
  ['DD客户', 'custBasicInfo', 'isbelongToDD', '', '', '', 'R', 'R'],
  [
    '联系人邮箱',
    'customerContactInfo',
    'emailAdd',
    RELEASE,
    "$:context.customerContactInfo.contactRole == '3'",
    'Sales',
  ],
  ['欺诈标识', 'collectionInformation', 'fraud', '', '', '', 'H', 'H'],
];

/**
 * The condition is JSON inside a string, while the minimum is a real number. Contact role 3 is
 * also the one for which the field sheet demands an e-mail address.
 */
const counts = [
  ['说明', '模板code', '附加查询条件', '最低条数', '检查时点', '是否检查', '通知角色'],
  ['经办人', 'customerContactInfo', '{"contactRole":"3"}', 1, RELEASE, 'Y', 'Sales'],
  ['银行账户', 'custAccountInfo', '', 1, FACTORING, 'Y', 'Sales,OP'],
];

const buttons = [
  ['说明', '模板code', 'releaseCustomer'],
  ['客户信息', 'custBasicInfo', 'Y'],
];

/**
 * The header row stays in config, so a reader of the rule has to take row 0 as column names.
 */
const rule = (ruleName: string, config: unknown[][]) => ({ content: { formData: { ruleName, config } } });

export const examples = [
  rule('客户字段权限配置', fields),
  rule('客户数据条数检查配置', counts),
  rule('客户按钮权限配置', buttons),
];
