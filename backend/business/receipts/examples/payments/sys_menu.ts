/*
 * Puts the payment register under menu-payments and four start pages under menu-start. The last
 * part of a start path is the name passed to startOf in this folder's flow_data_config, so the two
 * have to change together.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = [
  ...menu('menu-payments', [
    [
      'menu-payment-register',
      ['付款登记', 'Payment register'],
      '',
      '/receiptAndPaymentManage/paymentRegister',
      ['Finance', 'CFO', 'OP', 'OPTL'],
    ],
  ]),
  ...menu('menu-start', [
    ['menu-start-law-fee', ['法律付款', 'Law fee payment'], '', '/taskguide/start/LawFeePaymentApply', ['Legal']],
    ['menu-start-margin-return', ['保证金退还', 'Deposit refund'], '', '/taskguide/start/marginReturn', ['Sales']],
    ['menu-start-other-refund', ['其他退款', 'Other refund'], '', '/taskguide/start/paymentOtherRefund', ['Finance']],
    [
      'menu-start-other-payment',
      ['其他付款', 'Other payment'],
      '',
      '/taskguide/start/paymentOtherProcess',
      ['Sales', 'OP', 'Legal', 'Finance'],
    ],
  ]),
];
