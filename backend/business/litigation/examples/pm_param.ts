/*
 * Fills the select lists of the lawsuit forms with their coded values, one `type` entry for each
 * list, in Chinese and English. Lists with fixed codes write them out, and these may have gaps:
 * waysOfResslution goes from 1 to 3.
 */
import { counted, typesOf } from '@backend/exampleData/params';

/**
 * Binds every list below to one shared heading, so the entries don't repeat it.
 */
const type = typesOf('资产管理');

/**
 * Codes here are also used by lawsuits.ts: an engagement makes fees of type 04 and 02, and a
 * settlement sets receivableWay to 1, its removal to 2.
 */
export const examples = [
  type('litigiousStage', '代理阶段', [
    ['1', '诉讼', 'Lawsuit'],
    ['2', '执行', 'Enforcement'],
  ]),
  type('lawFeeType', '法律费用类型', [
    ['01', '诉讼费', 'Court fee'],
    ['02', '律师代理费（保全）', 'Lawyers, preservation'],
    ['03', '保全费', 'Preservation'],
    ['04', '律师代理费（诉讼）', 'Lawyers, lawsuit'],
    ['05', '执行费', 'Enforcement'],
    ['06', '其他', 'Other'],
  ]),
  type(
    'judgmentType',
    '法律文书类型',
    counted([
      ['判决书', 'Judgment'],
      ['调解书', 'Settlement at court'],
      ['裁定书', 'Ruling'],
    ]),
  ),
  type('waysOfResslution', '和解方式', [
    ['1', '整体和解', 'Settlement as a whole'],
    ['3', '债权转让', 'Claim is sold'],
    ['4', '部分和解', 'Settlement of a part'],
    ['5', '执行和解', 'Settlement in the enforcement'],
  ]),
  type(
    'waysOfResolution',
    '破产处理方式',
    counted([
      ['破产和解', 'Settlement'],
      ['破产清算', 'Winding up'],
      ['破产重整', 'Reorganisation'],
    ]),
  ),
  type(
    'preservationMeasure',
    '保全措施',
    counted([
      ['查封', 'Seized'],
      ['冻结', 'Frozen'],
      ['扣押', 'Impounded'],
    ]),
  ),
  type(
    'receivableWay',
    '应收款收取方式',
    counted([
      ['按和解或破产方案收取', 'As settled or by the bankruptcy plan'],
      ['按原合同收取', 'By the contract'],
    ]),
  ),
  type('legalTrack', '诉讼阶段', [
    ['01', '立案阶段', 'Filed'],
    ['02', '开庭阶段', 'Hearing'],
    ['03', '判决阶段', 'Judged'],
    ['04', '申请执行阶段', 'Enforcement applied for'],
    ['05', '执行及其他', 'Enforcement, other'],
  ]),
];
