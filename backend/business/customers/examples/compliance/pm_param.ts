/*
 * Gives the codes that compliance records store their labels in Chinese and English. Templates
 * name a type by its paramCode, and records hold only the code, so a renamed code has to change in
 * both.
 */
import { typesOf } from '@backend/exampleData/params';

const type = typesOf('客户管理');

/**
 * The screenItem codes include the four keys that customer_screen_info compares, and the suspicion
 * codes are those given to receipts in suspicious_transaction_info; blackStatus and blackMethod
 * cover what the blacklist entries hold.
 */
export const examples = [
  type('blackStatus', '黑名单状态', [
    ['in', '有效', 'In force'],
    ['out', '失效', 'Lapsed'],
  ]),
  type('blackMethod', '黑名单新增方式', [
    ['AutoImport', '批量导入', 'Imported'],
    ['AddManually', '手工新增', 'Typed in'],
  ]),
  type('screenResult', '筛查结果', [
    ['change', '已筛查，信息有变化', 'Screened, with changes'],
    ['same', '已筛查，信息无变化', 'Screened, no changes'],
  ]),
  type('screenState', '筛查处理状态', [['B', '已评估', 'Assessed']]),
  type('screenItem', '筛查项目', [
    ['actualControllerName', '实际控制人', 'Real controller'],
    ['legalName', '法定代表人', 'Legal representative'],
    ['functionaryName', '高管', 'Management'],
    ['equityStructure', '股权结构', 'Shareholders'],
    ['bankAccount', '银行账户', 'Bank accounts'],
    ['hareInstituCreditCode', '机构信用代码', 'Credit code'],
  ]),
  type('antiintercept', '反拦截检查的业务操作', [
    ['projectApproval:projectApproval', '租赁项目审批', 'Lease project approval'],
    ['loanApprovalProcess:loanApprovalProcess', '放款审批', 'Approval of a payout'],
  ]),
  type('suspicion', '可疑特征', [
    ['thirdParty', '第三方代付', 'Paid by somebody else'],
    ['unknownPayer', '付款人不明', 'Unknown payer'],
    ['earlyClosing', '大额提前结清', 'Large early settlement'],
  ]),
];
