import { typesOf } from '@backend/exampleData/params';
import { SEND_STATE } from '@/business/shipping/records';

const type = typesOf('发票管理');
const ENGLISH = {
  waiting: 'Not sent yet',
  accepted: 'Accepted',
  underWay: 'Under way',
  delivering: 'Out for delivery',
  signedFor: 'Signed for',
};

export const examples = [
  type(
    'sendState',
    '寄送状态',
    (Object.keys(SEND_STATE) as (keyof typeof SEND_STATE)[]).map((key) => [
      SEND_STATE[key],
      SEND_STATE[key],
      ENGLISH[key],
    ]),
  ),
  // Organisations that send in their own name; all others do so for the one above them.
  type('shippingEdit', '独立寄送的机构', [
    ['operations', '运营管理部', 'Operations'],
    ['leasing', '租赁事业部', 'Leasing division'],
  ]),
];
