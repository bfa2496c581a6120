/** The bus company has its last bills; the women's hospital is still to hear of its next payment. */
import { exampleBills } from '@backend/business/invoices/examples/bill_info';
import { companyOf } from '@backend/story/customers';
import { day, released, written } from '@backend/story/records';
import dayjs from 'dayjs';
import { ENTRIES } from '@/business/shipping/entries';
import { keysOf, PRINTED, SEND_STATE, type Shipment, summaryOf } from '@/business/shipping/records';

/**
 * Days before today on which the bus company's shipment is written and ordered. It is signed for
 * at day(-SENT + 2), day -10, in step with the courier's last event 48 hours after the order.
 */
const SENT = 12;
const SENDER: Shipment = {
  sendProvinces: '上海市',
  sendCity: '上海市',
  address: '上海市浦东新区世纪大道1000号',
};

/**
 * The telephone is made of seven fixed digits and the last four of the company's number, so a
 * number ending in 0042 gives 13800000042. That passes the courier's pattern, which wants at least
 * seven characters.
 */
function receiver(id: string, receiptProvinces: string, receiptCity: string): Shipment {
  const { name, address, legalPerson, number } = companyOf(id);
  const person = { contactName: legalPerson, contactPhone: `1380000${number.slice(-4)}` };
  return { custId: id, custName: name, ...person, receiptProvinces, receiptCity, contactAdd: address };
}

/**
 * keysOf is spread last, so the keys come from the papers in these fields. The caller chooses
 * through write whether the record is released or only written.
 */
const shipment = (write: typeof written, id: string, by: string, on: number, fields: Shipment) =>
  write(id, { ...SENDER, ...fields, ...keysOf(fields) }, { by, on, schemaUniqueCode: 'shippingInformation' });

export function examples(today: Date) {
  const bills = exampleBills(today).filter(([id]) => id.startsWith('bill2term9'));
  const ticketInfomation = bills.map(([id, bill]) =>
    ENTRIES.ticketInfomation({ ...bill, id, uniqueId: id, invoiceDate: bill.billDate }, {}),
  );
  // One day serves both the rowKey and planCollectDate below, so the key and the due date can't
  // drift apart.
  const payDay = dayjs(today).add(5, 'day').format('YYYY-MM-DD');
  const hospital = receiver('cust1006', '江苏省', '苏州市');
  const advice = {
    ...{ rowKey: `cust1006_${payDay}_contract10`, custId: 'cust1006', custName: hospital.custName },
    ...{ custCode: companyOf('cust1006').number, role: '债务人', contractState: '1' },
    ...{ planCollectDate: payDay, shoouldCollectAmount: 7_125, contractCodeList: ['F0010'] },
  };
  // Only the released shipment carries summaryOf, as the release rule would have written it.
  return [
    shipment(released, 'shipment2', 'wangqiang', -SENT, {
      ...summaryOf({ ticketInfomation }),
      ...receiver('cust1002', '广东省', '广州市'),
      ...{ createdUserId: 'org-head', sender: '王强', sendNum: '13800000010', costCenter: '1001' },
      ticketInfomation,
      ...{ trackingNumber: '1100000000000', routeCode: '广东-广州', orderedTime: `${day(-SENT)} 10:00:00` },
      ...{ sendState: SEND_STATE.signedFor, sendDate: day(-SENT + 2), isPrint: PRINTED.yes },
    }),
    shipment(written, 'shipment10', 'chenjing', -1, {
      ...hospital,
      ...{ createdUserId: 'org-operations', sender: '陈静', sendNum: '13800000008', costCenter: '2001' },
      PN: [ENTRIES.PN(advice, {})],
      sendState: SEND_STATE.waiting,
    }),
  ];
}
