/*
 * Defines the codes for the kind, the state and the posting of a waiver or write-off, each with
 * its Chinese and English wording. Records store the code and templates refer to a list by its
 * name.
 */
import { typesOf } from '@backend/exampleData/params';

const type = typesOf('资产管理');

/**
 * Codes are also written out elsewhere: the form in sys_template.ts shows its estimates by kind
 * '0', '1' or '2'.
 */
export const examples = [
  type('waiveApplyType', '减免核销类型', [
    ['0', '减免', 'Waiver'],
    ['1', '和解减免（释放担保）', 'Settlement with its guarantees'],
    ['2', '核销', 'Write-off'],
    ['3', '核销后减免', 'Waiver after a write-off'],
  ]),
  type('waiveApplyStatus', '减免核销申请状态', [
    ['0', '草稿', 'Draft'],
    ['1', '待收款', 'Money awaited'],
    ['2', '已收款', 'Money received'],
    ['3', '已结束', 'Closed'],
  ]),
  type('waiveEntryStatus', '入账申请状态', [
    ['0', '未申请', 'Not handed in'],
    ['1', '已申请入账', 'To be posted'],
    ['2', '已退回', 'Returned'],
    ['3', '已入账', 'Posted'],
  ]),
];
