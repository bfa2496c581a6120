/*
 * Lists the choices, in Chinese and English, for the collectors' forms and worksheet. Records keep
 * the code and not the words, so a code that is in use must keep its meaning.
 */
import { typesOf } from '@backend/exampleData/params';

const type = typesOf('资产管理');

/**
 * The forms name some of these codes as defaults: '0' for the worksheet, '1' for the method and
 * '1' for the kind of report.
 */
export const examples = [
  type('workSheet', '催收工作表', [
    ['0', '汇总表', 'Summary'],
    ['1', '明细表', 'In detail'],
  ]),
  type('collectionMethod', '催收方式', [
    ['1', '电话', 'Telephone'],
    ['2', '上门', 'Visit'],
    ['3', '函件', 'Letter'],
    ['4', '诉讼', 'Lawsuit'],
    ['9', '其他', 'Other'],
  ]),
  type('traceType', '跟进结果', [
    ['1', '承诺还款', 'Promises to pay'],
    ['2', '协商中', 'Negotiating'],
    ['3', '拒绝还款', 'Refuses to pay'],
    ['4', '无法联系', 'Out of reach'],
    ['5', '已发函', 'Letter sent'],
    ['6', '已起诉', 'Sued'],
    ['7', '已判决', 'Judged'],
    ['9', '其他', 'Other'],
  ]),
  type('collectionReportType', '催收报告类型', [
    ['0', '医疗客户', 'Health care'],
    ['1', '其他客户', 'Others'],
  ]),
];
