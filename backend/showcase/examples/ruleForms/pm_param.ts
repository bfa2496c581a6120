/*
 * Defines the parameter types from which the selects of the example forms take their choices. A
 * maker bound to one category turns a name, a title and a list of items into a type, and each item
 * is a code with its Chinese and English text. Forms refer to a type only by its name in paramCode
 * and to an item by its code, so both have to be changed there too.
 */
import { typesOf } from '@backend/exampleData/params';

const type = typesOf('客户管理');

/**
 * Codes are texts and unique only within their type: '01' is a company in exampleInstitution but
 * interest in examplePaymentType, and '01' is not '1'.
 */
export const examples = [
  type('exampleInstitution', '机构类别', [
    ['01', '企业法人', 'Company'],
    ['05', '境外机构', 'Foreign institution'],
  ]),
  type('exampleCustNature', '客户性质', [
    ['1', '企业', 'Company'],
    ['5', '自然人', 'Person'],
  ]),
  type('exampleBlackStatus', '黑名单状态', [
    ['in', '生效', 'In force'],
    ['out', '失效', 'Lapsed'],
  ]),
  type('examplePaymentType', '收款款项类型', [
    ['00', '本金', 'Principal'],
    ['01', '利息', 'Interest'],
    ['02', '手续费', 'Charges'],
    ['03', '保证金', 'Margin'],
    ['04', '罚息', 'Penalty interest'],
  ]),
  type('exampleAmendLoan', '贷后修正方式', [
    ['1', '部分提前还款', 'Partial early repayment'],
    ['2', '展期', 'Extension'],
    ['3', '其他', 'Other'],
    ['4', '变更担保', 'Change of guarantees'],
  ]),
  type('exampleGuaranteeWay', '担保方式选项', [
    ['4', '信用', 'Credit'],
    ['pledge', '质押', 'Pledge'],
    ['repo', '回购', 'Repurchase'],
    ['guarantee', '保证', 'Guarantee'],
    ['5', '其他', 'Other'],
  ]),
  type('exampleCreditorKind', '客户类别', [
    ['1', '一般客户', 'Ordinary'],
    ['19', '按债权人', 'By its creditors'],
  ]),
  type('exampleDirection', '收支方向', [
    ['1', '收款', 'Collected'],
    ['2', '付款', 'Paid'],
  ]),
  type('exampleRole', '关联角色', [
    ['01', '共同承租人', 'Joint lessee'],
    ['02', '担保人', 'Guarantor'],
  ]),
  type('exampleOperator', '查询比较方式', [
    ['is', '等于', 'Equals'],
    ['in', '包含于', 'Is one of'],
  ]),
  type('exampleDecider', '审批层级', [
    ['manager', '部门经理', 'Head of department'],
    ['department', '分管领导', 'Director'],
    ['committee', '评审委员会', 'Committee'],
  ]),
  type('exampleJoining', '拼接方式', [
    ['1', '附加在后', 'Addition behind'],
    ['2', '不附加', 'No addition'],
    ['3', '附加在前', 'Addition before'],
  ]),
  type('exampleLimit', '额度范围', [
    ['0', '租赁', 'Leasing'],
    ['1', '保理', 'Factoring'],
    ['2', '共用', 'Shared'],
  ]),
  type('exampleResolution', '处置方式', [
    ['1', '和解', 'Settlement'],
    ['2', '清偿', 'Repayment'],
    ['3', '债权转让', 'Transfer of the claim'],
  ]),
];
