/*
 * Lists the choices for guarantees: how a resolution is made, where the text comes from, what is
 * mortgaged and in which unit its term counts.
 */
import { typesOf } from '@backend/exampleData/params';

const type = typesOf('授信管理');

/**
 * The first value of a row is what conditions compare with: '0' of isFormContract makes the
 * contract's form show its field for files.
 */
export const examples = [
  type('modeOfResolution', '决议方式', [
    ['1', '股东决定', 'Decision of the owner'],
    ['2', '股东会决议', 'Resolution of the shareholders'],
    ['3', '董事会决议', 'Resolution of the board'],
    ['4', '债务人股东决定', 'Decision of the debtor’s owner'],
    ['5', '债务人股东会决议', 'Resolution of the debtor’s shareholders'],
    ['6', '债务人董事会决议', 'Resolution of the debtor’s board'],
  ]),
  type('isFormContract', '合同文本', [
    ['1', '标准文本', 'Standard text'],
    ['0', '上传文件', 'Uploaded'],
  ]),
  type('mortgageTimeLimitUnit', '期限单位', [
    ['day', '天', 'Days'],
    ['month', '月', 'Months'],
  ]),
  type('mortgageType', '抵押物', [
    ['0', '房产', 'Real estate'],
    ['1', '设备', 'Equipment'],
    ['2', '车辆', 'Vehicle'],
    ['3', '其他动产', 'Other movables'],
  ]),
];
