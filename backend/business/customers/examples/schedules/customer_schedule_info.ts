/*
 * Builds one schedule for each of three customers, taking names and manager from the company so
 * that only dates, matters and places are written here.
 */
import { companyOf } from '@backend/story/customers';
import { day, userId, written } from '@backend/story/records';

/**
 * `as const` keeps each item a tuple, so that its offset stays a number and its texts stay strings
 * when taken apart.
 */
const ROWS = [
  [
    'cust1001',
    '年审和新楼项目安排',
    [
      [10, '提交年审资料', '线上'],
      [24, '现场年审', '南京市江宁区天元东路618号'],
      [45, '新楼设备验收', '南京市江宁区天元东路618号'],
    ],
  ],
  [
    'cust1003',
    '保理合作安排',
    [
      [5, '补充发票信息', '线上'],
      [20, '第三笔应收账款付款', '线上'],
    ],
  ],
  ['cust1002', '二期车辆回租安排', [[12, '车辆现场盘点', '广州市天河区黄埔大道中152号']]],
] as const;

export const examples = ROWS.map(([custId, scheduleName, items]) => {
  const { name, english, manager } = companyOf(custId);
  // The offsets run from 5 to 45 and so lie between validFrom and validTo. Item ids restart at
  // item1 in each schedule.
  const formData = {
    custId,
    custName: name,
    custEnglishName: english,
    scheduleName,
    manager: userId(manager),
    validFrom: day(0),
    validTo: day(90),
    items: items.map(([on, matter, place], at) => ({ id: `item${at + 1}`, date: day(on), matter, place })),
    _isValidate: true,
  };
  // cust1001 becomes schedule1001, so a second row for the same customer would repeat the id.
  return written(`schedule${custId.slice(4)}`, formData, { by: manager, on: -6, schemaUniqueCode: 'scheduleList' });
});
