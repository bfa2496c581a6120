/** Lists of files, and texts of office documents for the example contracts. */
import { type FieldRow, list, officeTemplate, RESET, SEARCH, template } from '../../exampleTemplates';

/**
 * The names in braces are plain text here: the literal has no dollar sign before them, so nothing
 * is filled in when the module loads.
 */
const CONTRACT = `
# 融资租赁合同
合同编号：{contractNo}
出租人：{lessorName}
承租人：{custName}
## 第一条 租赁方式
双方同意以{leaseType}方式开展融资租赁业务，担保方式为{collateral}。
## 第二条 融资金额及费用
| 融资金额（元） | 保证金（元） | 手续费（元） |
| {amount} | {deposit} | {fee} |
## 第三条 租赁期限
自{signedDate}起至{endDate}止。
## 第四条 其他约定
双方没有其他约定。

出租人（盖章）：              承租人（盖章）：
`;

/**
 * Only the three lines under the title carry names in braces. The numbered sections hold prompts
 * to be answered by hand.
 */
const VISIT_REPORT = `
# 贷后现场检查报告
客户名称：{custName}
注册地址：{taxAdd}
实际控制人：{realControlPerson}
## 一、经营情况
请填写：是否正常经营、在岗人数、开工情况。
## 二、租赁物状况
请填写：租赁物是否在场、是否正常使用。
## 三、还款意愿及计划
请填写：逾期原因、还款来源和时间。
## 四、检查结论
请填写。
`;

/**
 * Shared by both lists over `webfs_file`, so a change to this column shows in each of them.
 */
const NAME: FieldRow = ['name', '文件名称', 'File', 'InputWidget', { width: 280, isDefaultSearchLabel: true }];

const FOUND: FieldRow[] = [
  NAME,
  ['fileType', '文件种类', 'Kind', 'SelectParamWidget', { paramCode: 'DMSFileType', width: 120 }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { width: 240 }],
];

const PROJECT: FieldRow[] = [
  ['projectName', '项目名称', 'Project', 'InputWidget', { width: 280, isDefaultSearchLabel: true }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { width: 240 }],
  ['amount', '融资金额', 'Financed', 'InputNumberWidget', { width: 140, precision: 2 }],
];

const searchButtons = [SEARCH, RESET];

/**
 * The two file lists read the same collection and differ in their columns and searches: the second
 * shows and searches names alone. Each name under `search` is also the name of a row in its list,
 * so renaming a row means renaming it here too.
 */
export const examples = [
  template(
    'DMSFileManagement',
    '档案管理',
    'webfs_file',
    list(FOUND, { search: ['fileType', 'name', 'custName'], searchButtons }),
  ),
  template('FileManagementDebtor', '我的文件', 'webfs_file', list([NAME], { search: ['name'], searchButtons })),
  template(
    'ArchivesManagement',
    '项目档案',
    'project_basic_info',
    list(PROJECT, { search: ['projectName', 'custName'], searchButtons }),
  ),
  officeTemplate('visitReport', '贷后现场检查报告', VISIT_REPORT),
  officeTemplate('exampleContractText', '融资租赁合同', CONTRACT),
];
