/** What travels by courier. */
import {
  amount,
  apart,
  at,
  EXPORT,
  type FieldRow,
  fields,
  innerList,
  list,
  money,
  RESET,
  SAVE,
  SEARCH,
  shown,
  template,
  titledLists,
  together,
} from '@backend/exampleData/templates';
import { SEND_STATE } from '@/business/shipping/records';

/**
 * Passed to every template below, the lists as well as the form.
 */
const customer = { serviceName: 'customer', category: 'payment' };
const must = { must: true };
/**
 * What more holds comes after maxLength and so replaces it: remark raises the limit from 100 to
 * 200, while the receiver's fields only add that they must be filled.
 */
const text = (name: string, chinese: string, english: string, more: FieldRow[4] = {}): FieldRow => [
  name,
  chinese,
  english,
  'InputWidget',
  { maxLength: 100, ...more },
];
/**
 * For the papers in the envelope: their texts come from the paper that was chosen, so they are
 * displayed and not typed.
 */
const column = (name: string, chinese: string, english: string, width: number): FieldRow => [
  name,
  chinese,
  english,
  'DisplayWidget',
  { width, ...apart },
];
/**
 * disabled stands after the spread of amount, so that it holds whatever amount says. The sum
 * belongs to the chosen paper and can't be changed in the shipment.
 */
const sum = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { ...amount, disabled: true, width: 140, ...apart },
];

/**
 * isState is keyed by the stored values themselves, the same SEND_STATE that the server writes and
 * the parameter list sendState offers. The three states between waiting and signed for share one
 * look. A state added to SEND_STATE needs an entry here as well as an English name in pm_param.ts.
 */
const STATE: FieldRow = [
  'sendState',
  '寄送状态',
  'Send state',
  'SelectParamWidget',
  {
    paramCode: 'sendState',
    width: 124,
    isState: {
      [SEND_STATE.waiting]: 'waiting',
      [SEND_STATE.accepted]: 'running',
      [SEND_STATE.underWay]: 'running',
      [SEND_STATE.delivering]: 'running',
      [SEND_STATE.signedFor]: 'good',
    },
    ...apart,
  },
];
/**
 * Shared by the form and both lists of shipments. All three are disabled because the server writes
 * them, and the rules refuse a saved shipment whose courier fields differ from the stored ones.
 * STATE is taken apart only to add disabled to its options; the signing date shows once there is
 * one.
 */
const COURIER: FieldRow[] = [
  ['trackingNumber', '快递单号', 'Tracking no.', 'InputWidget', { disabled: true, width: 150, ...apart }],
  [STATE[0], STATE[1], STATE[2], STATE[3], { ...STATE[4], disabled: true }],
  [
    'sendDate',
    '签收日期',
    'Signed for on',
    'DateWidget',
    { disabled: true, width: 110, showExpression: 'formData.sendDate', ...apart },
  ],
];
/**
 * Has no must, so a shipment can be saved without it.
 */
const COST_CENTER: FieldRow = [
  'costCenter',
  '成本中心',
  'Cost centre',
  'SelectParamWidget',
  { paramCode: 'costCenter' },
];

/** What is in the envelope is chosen from lists, and taken out again. */
const content = (
  name: string,
  title: [chinese: string, english: string],
  add: string,
  remove: string,
  rows: FieldRow[],
) =>
  innerList(
    name,
    ...title,
    rows,
    {
      noAddButton: true,
      noRemoveButton: true,
      ...(name === 'ticketInfomation' && { wrapColumns: '$refData.wrapColumns1' }),
    },
    {
      hideOperationColumn: true,
      buttons: [
        { btnName: '移除', enName: 'Take out', onClick: remove, showExpression: '!props.readonlyPage' },
        { btnName: '选择', enName: 'Choose', onClick: add, showExpression: '!props.readonlyPage' },
      ],
    },
  );

/**
 * The form shows the customer and the courier's fields, then receiver and sender as groups of
 * their own, then a titled list for each kind of paper. Choosing a customer stores the record's id
 * as custId; receiverAt looks in customer_basic_info by that id, so mapping another field would
 * find no customer. Release needs state.id and therefore a shipment that has been saved, and like
 * the buttons of the lists it is hidden on a read-only page. The onClick names must match handlers
 * of the page.
 */
const shipment = {
  type: 'object' as const,
  ...together(
    fields([
      [
        'custName',
        '客户名称',
        'Customer',
        'SelectSchemaWidget',
        {
          must: true,
          code: 'custBasicInfoQuery',
          serviceName: 'customer',
          isDefaultSearchLabel: true,
          mapValues: { custName: 'custName', custId: 'id' },
        },
      ],
      COST_CENTER,
      ...COURIER,
      text('remark', '备注', 'Remark', { maxLength: 200 }),
    ]),
    fields(
      [
        text('contactName', '收件人', 'Receiver', must),
        text('contactPhone', '收件人电话', 'Telephone', must),
        text('receiptProvinces', '收件省份', 'Province', must),
        text('receiptCity', '收件城市', 'City', must),
        text('contactAdd', '收件地址', 'Address', { ...must, colspan: 8 }),
      ],
      { group: ['收件人信息', 'Receiver'] },
    ),
    fields(
      [
        text('sender', '寄件人', 'Sender', must),
        text('sendNum', '寄件人电话', 'Telephone', must),
        text('sendProvinces', '寄件省份', 'Province', must),
        text('sendCity', '寄件城市', 'City', must),
        text('address', '寄件地址', 'Address', { ...must, colspan: 8 }),
      ],
      { group: ['寄件人信息', 'Sender'] },
    ),
    titledLists(
      content('ticketInfomation', ['票据信息', 'Bills'], 'addBills', 'removeBills', [
        column('invoiceNumber', '发票号码/收据号码', 'Invoice No./Receipt No.', 180),
        column('buyersName', '客户名称', 'Customer', 260),
        column('contractCode', '合同编号', 'Contract no.', 130),
        column('dateOfIssue', '开具日期', 'Issued', 110),
        sum('totalPaice', '票据金额', 'Amount'),
      ]),
      content('PN', ['付款通知书', 'Payment advices'], 'addAdvices', 'removeAdvices', [
        column('custName', '客户名称', 'Customer', 260),
        column('contractCode', '合同编号', 'Contract no.', 200),
        column('accountShould', '应付日期', 'Due', 110),
        sum('repaymentAmount', '应付金额', 'Amount due'),
      ]),
      content('contract', ['合同', 'Contract'], 'addContracts', 'removeContracts', [
        column('contractNO', '合同编号', 'Contract no.', 160),
        column('custName', '客户名称', 'Customer', 300),
      ]),
    ),
  ),
  buttons: [
    { btnName: '发布', enName: 'Release', onClick: 'release', showExpression: '!props.readonlyPage && state.id' },
    SAVE,
  ],
};

/**
 * The columns of both shipment lists. This is a list of fields, not the SHIPMENTS of records.ts,
 * which names the collection.
 */
const SHIPMENTS: FieldRow[] = [
  text('custName', '客户名称', 'Customer', { isDefaultSearchLabel: true, ...apart }),
  text('contactName', '收件人', 'Receiver', { width: 90, ...apart }),
  text('contactAdd', '收件地址', 'Address', { width: 260, ...apart }),
  ...COURIER,
];
/**
 * Each name must be that of a column in SHIPMENTS above; sendState and trackingNumber come from
 * COURIER.
 */
const search = ['custName', 'contactName', 'trackingNumber', 'sendState'];
const searchButtons = [SEARCH, RESET, EXPORT];

/**
 * Names the values of the page that a stored query gets. For ticketUniqueId and ticketCustId the
 * result is {"of":["$$:props.refData.ticketUniqueId","$$:props.refData.ticketCustId"]}, and the
 * query reads them as props.refData.ticketUniqueId and so on. A name changed here must change in
 * the query too, or the query finds nothing given and stops leaving out the papers already chosen.
 */
const choice = (names: readonly string[]) => JSON.stringify({ of: names.map((name) => `$$:props.refData.${name}`) });
/**
 * First column of both choosers, for bills and for contracts.
 */
const CUSTOMER: FieldRow = [
  'custName',
  '客户名称',
  'Customer',
  'InputWidget',
  { isDefaultSearchLabel: true, ...at('custName') },
];

/**
 * One form and two lists stand on shipping_management; the two choosers stand on the collections
 * of the papers. The rows of the choosers come from the stored queries billChoose and
 * contractChoose, so their columns use the names those queries answer: contractCode, for one, is
 * what the query makes of the stored ContractCode. The two shipment lists differ only in title and
 * buttons.
 */
export const examples = [
  template('shippingInformation', ['寄送单信息', 'Shipment'], 'shipping_management', shipment, customer),
  template(
    'shippingManagement',
    ['寄送管理', 'Shipments'],
    'shipping_management',
    list(SHIPMENTS, {
      search,
      searchButtons,
      buttons: [
        { btnName: '票据寄送', enName: 'Send bills', onClick: 'doImportTicket' },
        { btnName: '通知书寄送', enName: 'Send advices', onClick: 'doImprotPN' },
        { btnName: '获取快递单号', enName: 'Order the courier', onClick: 'orderCourier' },
        { btnName: '打印面单', enName: 'Print labels', onClick: 'print' },
      ],
    }),
    customer,
  ),
  template(
    'shippingManagementRes',
    ['已打印面单', 'Printed labels'],
    'shipping_management',
    list(SHIPMENTS, {
      search,
      searchButtons,
      buttons: [
        { btnName: '导入', enName: 'Import', onClick: 'doImportExcel' },
        { btnName: '移出列表', enName: 'Take off the list', onClick: 'takeOff' },
        { btnName: '打印面单', enName: 'Print labels', onClick: 'print' },
      ],
    }),
    customer,
  ),
  template(
    'billChoose',
    ['票据选择', 'Choose bills'],
    'bill_info',
    list(
      [
        CUSTOMER,
        shown('ticketNum', '票据号码', 'Bill no.', 140),
        [
          'makeInvoiceType',
          '票据类型',
          'Bill',
          'SelectParamWidget',
          { paramCode: 'makeInvoiceType', ...at('makeInvoiceType', 80) },
        ],
        shown('singleFactorProtocolCode', '合同编号', 'Contract no.', 120),
        ['billDate', '开具日期', 'Issued', 'DateWidget', at('billDate', 110)],
        money('applyInvoiceMoney', '票据金额', 'Amount'),
      ],
      {
        search: ['custName', 'ticketNum', 'makeInvoiceType', 'singleFactorProtocolCode', 'billDate'],
        searchButtons: [SEARCH, RESET],
        command: choice(['ticketUniqueId', 'ticketCustId']),
      },
    ),
    customer,
  ),
  template(
    'contractChoose',
    ['合同选择', 'Choose contracts'],
    'contract_main_info_res',
    list([CUSTOMER, shown('contractCode', '合同编号', 'Contract no.', 160)], {
      search: ['custName', 'contractCode'],
      searchButtons: [SEARCH, RESET],
      command: choice(['contractUniqueId', 'cons']),
    }),
    customer,
  ),
];
