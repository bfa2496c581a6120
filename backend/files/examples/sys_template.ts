/** Lists of files, and texts of office documents for the example contracts. */
import {
  apart,
  type FieldRow,
  form,
  innerList,
  list,
  officeTemplate,
  RESET,
  SEARCH,
  template,
} from '@backend/exampleData/templates';

/**
 * Braces without a dollar sign mean nothing to the template literal, so they reach the office
 * template as placeholders. A block from {#condition} to {/} stays when its condition holds:
 * leaseType '1' keeps the clause on selling and leasing back, '0' the one on buying from a
 * supplier, another value neither. The two blocks on the deposit exclude each other, so a deposit
 * of 0 prints that none is due. In the annex, {#rents} and {/rents} stand in one table row, which
 * repeats for each rent; two rents of 100 principal and 10 interest add up to 220.00 in the third
 * article.
 */
const CONTRACT = `
header: 融资租赁合同 {contractNo}
footer: 第[page]页 共[pages]页
# 融资租赁合同
合同编号：{contractNo}
|---|-----------|
| 出租人 | {lessor.name} |
| 住所 | {lessor.address} |
| 法定代表人 | {lessor.representative} |
| 承租人 | {custName} |
| 联系电话 | {customerId.telephone} |
| 法定代表人 | {customerId.legalRepresentative} |
出租人与承租人依据《中华人民共和国民法典》及有关法律法规，在平等自愿的基础上，就融资租赁事宜订立本合同，共同遵守。
## 第一条 租赁方式
双方同意以**{leaseType}**方式开展融资租赁业务。
{#leaseType == '1'}
承租人将其自有的租赁物出售给出租人，再从出租人处租回使用。承租人保证对租赁物享有完整的所有权，租赁物上没有任何抵押、质押或其他权利负担。
{/}
{#leaseType == '0'}
出租人按照承租人对供应商和租赁物的选择，向供应商购买租赁物，出租给承租人使用。租赁物不符合约定的，承租人直接向供应商主张权利。
{/}
## 第二条 融资金额及费用
融资金额为人民币**{inCapitals(amount)}**（¥{amount}）。出租人在下列条件全部满足后支付融资金额：本合同及担保合同已经生效；承租人已付清保证金和手续费；租赁物的保险已经生效。
|------|------|------|
| 融资金额（元） | 保证金（元） | 手续费（元） |
| >> {amount} | >> {deposit} | >> {fee} |
{#deposit > 0}
保证金不计利息，在承租人付清全部款项后退还，或者抵作最后的租金。
{/}
{^deposit > 0}
承租人无需支付保证金。
{/}
## 第三条 租赁期限和租金
租赁期限自{longDate(signedDate)}起至{longDate(endDate)}止。承租人按照本合同附表支付租金，共{rents.length}期，合计人民币{numFormat(sumOf(rents, 'principal') + sumOf(rents, 'interest'), 2)}元。租金支付日是法定节假日的，顺延至其后第一个工作日。
承租人应将租金汇入出租人的下列账户：{lessor.bank}，{lessor.account}。
## 第四条 租赁物的所有权和使用
租赁期限内，租赁物的所有权属于出租人。承租人应妥善保管、使用和维修租赁物，并承担由此产生的全部费用。未经出租人书面同意，承租人不得转让、转租、抵押租赁物，也不得将其迁离约定的地点。
租赁物毁损或者灭失的，承租人仍应按照约定支付租金。出租人有权随时检查租赁物的状况，承租人应予以配合。
## 第五条 担保
承租人在本合同项下的全部债务，以{collateral}方式提供担保。担保合同另行签订，是本合同的组成部分。
## 第六条 违约责任
承租人逾期支付租金的，就逾期金额按每日万分之五支付违约金。承租人连续两期或者累计三期未付清租金的，出租人有权宣布全部未到期租金立即到期，或者解除本合同并收回租赁物。
## 第七条 租赁期限届满
承租人付清本合同项下全部款项后，可以人民币壹佰元的名义价款留购租赁物，租赁物的所有权自付清之日起转移给承租人。
## 第八条 争议解决
因本合同发生的争议，双方应协商解决；协商不成的，向出租人住所地的人民法院提起诉讼。
## 第九条 其他约定
双方没有其他约定。
本合同自双方盖章之日起生效，一式两份，双方各执一份，具有同等效力。
|-----|-----|
| 出租人（盖章） | 承租人（盖章） |
| {lessor.name} | {custName} |
| >< {%seal} | |
| 日期：{longDate(signedDate)} | 日期： |
===
## 附表 租金支付表
| 期次 | 支付日期 | 本期应付（元） | < | 状态 |
| ^ | ^ | 本金 | 利息 | ^ |
|:---:|:------:|-------:|-------:|:----:|
| {#rents}{period} | {dueDate} | {principal} | {interest} | {verificationStatus}{/rents} |
| **合计** | < | {numFormat(sumOf(rents, 'principal'), 2)} | {numFormat(sumOf(rents, 'interest'), 2)} | |
`;

/**
 * Only the first three lines are filled from the customer's data. The sections below hold prompts
 * that whoever makes the visit replaces by hand.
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
 * Both lists of files share this column, so a change to it shows in the archive and in a
 * customer's own files.
 */
const NAME: FieldRow = ['name', '文件名称', 'File', 'InputWidget', { width: 280, isDefaultSearchLabel: true }];

/**
 * Uploads needn't store fileType or custName: the query webfs_file.DMSFileManagement.ts adds both,
 * the kind as '0' to '5' from the links of a file, the name from its customer.
 */
const FOUND: FieldRow[] = [
  NAME,
  ['fileType', '文件种类', 'Kind', 'SelectParamWidget', { paramCode: 'DMSFileType', width: 120 }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { width: 240 }],
];

/**
 * These are columns of project_basic_info, not of files.
 */
const PROJECT: FieldRow[] = [
  ['projectName', '项目名称', 'Project', 'InputWidget', { width: 280, isDefaultSearchLabel: true }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { width: 240 }],
  ['amount', '融资金额', 'Financed', 'InputNumberWidget', { width: 140, precision: 2 }],
];

/** The files that were found, in the list of their kind. */
const FILES_FOUND = (
  [
    ['introducerDataList', '介绍人文件', 'Files of introducers'],
    ['creditDataList', '授信文件', 'Credit files'],
    ['factoringAgreementList', '保理协议', 'Factoring agreements'],
    ['contractFileList', '合同文件', 'Contract files'],
    ['collectionFileList', '催收文件', 'Files of collection'],
    ['legalCollFileList', '诉讼文件', 'Files of lawsuits'],
  ] as const
).map(([name, chinese, english], kind) =>
  innerList(
    name,
    chinese,
    english,
    [
      ['name', '文件名称', 'File', 'InputWidget', { width: 280, ...apart }],
      ['custName', '客户名称', 'Customer', 'InputWidget', { width: 240, ...apart }],
      ['createdTime', '上传时间', 'Uploaded', 'InputWidget', { width: 144, ...apart }],
    ],
    { showExpression: `refData.fileType == '${kind}'` },
    { hideOperationColumn: true },
  ),
);

const searchButtons = [SEARCH, RESET];

/**
 * The inner lists show by their position in FILES_FOUND, which has to match the numbers in KINDS
 * of the query: a file marked "collection" gets '4', and collectionFileList stands at index 4. The
 * key rents must keep the name that CONTRACT repeats over; its rows are those whose contractId is
 * the id of the contract, in the order of their period.
 */
export const examples = [
  template(
    'DMSFileManagement',
    '档案管理',
    'webfs_file',
    list(FOUND, { search: ['fileType', 'name', 'custName'], searchButtons }),
  ),
  template('DMSFileManagementList', '档案文件', 'webfs_file', form(FILES_FOUND, [])),
  template('FileManagementDebtor', '我的文件', 'webfs_file', list([NAME], { search: ['name'], searchButtons })),
  template(
    'ArchivesManagement',
    '项目档案',
    'project_basic_info',
    list(PROJECT, { search: ['projectName', 'custName'], searchButtons }),
  ),
  officeTemplate('visitReport', '贷后现场检查报告', VISIT_REPORT, { form: 'custBasicInfo' }),
  officeTemplate('exampleContractText', '融资租赁合同', CONTRACT, {
    form: 'exampleContract',
    lists: { rents: { form: 'exampleReceivableQuery', by: { contractId: 'id' }, orderBy: 'period' } },
  }),
];
