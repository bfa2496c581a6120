/*
 * Example of an application for letters of demand that has already been released: one late
 * customer, two recipients. The customer itself has role '1' and a person who secures the debt has
 * role '2', the same codes that letters.ts gives out.
 */
import { day, released, userId } from '@backend/story/records';

/**
 * `unquied1` repeats the id of the record below, since each recipient names the letter to which it
 * belongs.
 */
const letter = (custId2: string, custName2: string, role: string, address: string, cellNum: string) => ({
  ...{ Select: true, custId2, custName2, role, address, cellNum, unquied1: 'letter5' },
});

/**
 * The sums have to fit each other: 283,100 + 1,971.55 = 285,071.55.
 */
export const examples = [
  released(
    'letter5',
    {
      ...{ custId: 'cust1005', custCode: 'ZL001005', custName: '南京远途冷链物流有限公司', location: '南京' },
      ...{ singleFactorProtocolCode: 'F00080005,F00080015', overduedays: 31 },
      ...{ overdueAmount: 283_100, unpaidLPCSum: 1971.55, allCollection: 285_071.55 },
      ...{ CollectionManager: userId('xulin'), salesManager: userId('huangbo'), applyDate: day(-64) },
      info: [
        letter('cust1005', '南京远途冷链物流有限公司', '1', '南京市鼓楼区中央路302号', '13700000501'),
        letter('person2003', '孟强', '2', '南京市鼓楼区湖南路11号', '13900002003'),
      ],
      remark: '两次承诺后仍未还款。',
    },
    { by: 'xulin', on: -64, schemaUniqueCode: 'vorbCsglHjsqApply' },
  ),
];
