/** The debtor of deal 5, and the case that the firm has won before. */
import { day, released, userId } from '@backend/story/records';

/**
 * Goes into the form data as the operator of the case, apart from the `by` option below, which
 * says who wrote the record.
 */
const by = { litigationOperator: userId('zhaolei') };

/**
 * The ids `case5` and `case0` are what the other example records of litigation name in
 * `litigationUniqueId`. The first case is open, with seller, guarantor and two agreements joined
 * by a comma; the second is over and has none of these.
 */
export const examples = [
  released(
    'case5',
    {
      ...by,
      litigationTime: `${day(-30)} 09:30:00`,
      custId: 'cust1005',
      custName: '南京远途冷链物流有限公司',
      custEnName: 'Nanjing Yuantu Cold Chain Logistics',
      customerBP: 'ZL001005',
      sellerId: 'cust1007',
      sellerName: '上海拓研医疗设备股份有限公司',
      guarantorId: 'person2003',
      guarantorName: '孟强',
      singleFactorProtocolCode: 'F00080005,F00080015',
      isAgent: '1',
      isSecurityGuard: '1',
      isCaseOver: '0',
      remark: '应收账款逾期超过 60 天，催收函发出后仍未付款。',
    },
    { by: 'zhaolei', on: -30 },
  ),
  released(
    'case0',
    {
      ...by,
      litigationTime: `${day(-760)} 09:30:00`,
      custId: 'cust1011',
      custName: '北京净路环卫服务有限公司',
      custEnName: 'Beijing Jinglu Sanitation Services',
      customerBP: 'ZL001011',
      isAgent: '1',
      isSecurityGuard: '0',
      isCaseOver: '1',
      contractInfo: [],
      remark: '执行终结，余款无财产可供执行。',
    },
    { by: 'zhaolei', on: -760 },
  ),
];
