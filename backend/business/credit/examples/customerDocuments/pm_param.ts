/** The codes in the schedule of a customer's business. */
import { counted, typesOf } from '@backend/exampleData/params';

/**
 * All types below belong to this one group.
 */
const typeOf = typesOf('客户管理');
/**
 * Spares each entry its own call of `counted`. The type of the items is taken from that function,
 * so the two can't drift apart.
 */
const type = (typeName: string, name: string, items: Parameters<typeof counted>[0]) =>
  typeOf(typeName, name, counted(items));

/**
 * The items carry no codes of their own, while records store codes such as '1' and '2'. In
 * documentMark, Apply stands before Optional just as "1" asks for a document and "2" leaves it
 * open, so add new items at the end and keep the order. Type names are what fields give as
 * `paramCode`: documentMark serves the columns of the document list, the others serve the
 * schedule. progressWorks is used twice, for the progress of a construction and for the parts of
 * the work within it.
 */
export const examples = [
  type('documentMark', '资料要求', [
    ['Apply', 'Apply'],
    ['可不提交', 'Optional'],
  ]),
  type('cooperationAgeLimit', '合作年限', [
    ['1年以内', 'Less than a year'],
    ['1至3年', '1 to 3 years'],
    ['3至5年', '3 to 5 years'],
    ['5年以上', 'More than 5 years'],
  ]),
  type('settlementPayment', '结算账期', [
    ['现结', 'At once'],
    ['30天', '30 days'],
    ['60天', '60 days'],
    ['90天', '90 days'],
    ['180天', '180 days'],
  ]),
  type('custDebtType', '债务类型', [
    ['流动资金贷款', 'Working capital loan'],
    ['固定资产贷款', 'Fixed asset loan'],
    ['融资租赁', 'Lease'],
    ['债券', 'Bond'],
  ]),
  type('securityMeasure', '担保措施', [
    ['信用', 'None'],
    ['保证', 'Guarantee'],
    ['抵押', 'Mortgage'],
    ['质押', 'Pledge'],
  ]),
  type('accountingSubject', '记账科目', [
    ['短期借款', 'Short-term loans'],
    ['长期借款', 'Long-term loans'],
    ['长期应付款', 'Long-term payables'],
  ]),
  type('principalRepaymentWay', '本金偿还方式', [
    ['到期一次偿还', 'At the end'],
    ['等额本金', 'Equal principal'],
    ['等额本息', 'Equal rents'],
  ]),
  type('isHave', '有无', [
    ['有', 'Yes'],
    ['无', 'No'],
  ]),
  type('progressWorks', '工程进度', [
    ['土建', 'Structure'],
    ['装修', 'Interior'],
    ['设备安装', 'Installation'],
    ['竣工', 'Finished'],
  ]),
  type('capitalSource', '资金来源', [
    ['自有资金', 'Own funds'],
    ['银行贷款', 'Bank loan'],
    ['股东投入', 'Shareholders'],
    ['财政拨款', 'Public funds'],
  ]),
  type('fiscalSubsidiesName', '财政补贴名称', [
    ['燃油补贴', 'Fuel'],
    ['新能源车辆运营补贴', 'Electric vehicles in use'],
    ['票价补贴', 'Fares'],
    ['公立医院专项补助', 'Public hospitals'],
  ]),
  type('fiscalSubsidiesLevel', '补贴级别', [
    ['中央', 'State'],
    ['省级', 'Province'],
    ['市级', 'City'],
  ]),
  type('distributionFrequency', '发放频率', [
    ['按月', 'Monthly'],
    ['按季', 'Quarterly'],
    ['按年', 'Yearly'],
  ]),
];
