/** What customers, or those who look after them, fill in to draw on a limit. */
import {
  amount,
  at,
  EXPORT,
  type FieldRow,
  fields,
  form,
  innerList,
  LATER,
  list,
  RESET,
  SAVE,
  SEARCH,
  START,
  template,
  titledLists,
  together,
} from '@backend/exampleData/templates';
import { type Title, text } from '@backend/server/texts';
import { ACCEPTED_CHARGES, HELD_BACK, percent, settled, TERMS } from './parts/terms';

/**
 * The smallest sum is one hundredth, so zero and negative sums are refused.
 */
const positive = { ...amount, rules: [{ min: 0.01 }] };
const wide = { colspan: 12, maxLength: 500 };
/**
 * Shared by the list of limits, the choice at the start and the application, so a kind of business
 * has the same codes and names in all three.
 */
const kind = { paramCode: 'limitBusiness' };

/** Limits in force, of which some is left. */
const LIMITS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['limitCode', '额度编号', 'Limit no.', 'InputWidget', at('limitCode', 110)],
  ['availableAmount', '可用额度', 'Available', 'InputNumberWidget', { ...amount, ...at('availableAmount', 150) }],
  ['businessType', '业务种类', 'Good for', 'CheckboxesParamWidget', { ...kind, ...at('businessType', 200) }],
  ['totalLimitAmount', '额度总额', 'Total', 'InputNumberWidget', { ...amount, ...at('totalLimitAmount', 150) }],
  ['limitEndDate', '额度到期日', 'Ends on', 'DateWidget', at('limitEndDate', 120)],
];

/**
 * Does what `SAVE` does and differs only in its two names.
 */
const BEGIN = { ...SAVE, btnName: '发起流程', enName: 'Start the process' };
/**
 * Offers just the kinds that the chosen limit allows: for a limit with '1' and '2' the filter
 * drops the rest. The window opens only if there is more than one kind, and the start of the
 * process then reads the answer from `businessType`, so the field must keep that name.
 */
const ONE_KIND: FieldRow[] = [
  [
    'businessType',
    '业务种类',
    'Kind of business',
    'RadioParamWidget',
    {
      ...kind,
      must: true,
      colspan: 12,
      singleLine: true,
      optionFilter: '$func:context.props.refData.record.businessType.includes(arg0.name)',
    },
  ],
];

/** Only there to be read. */
const SHOWN = { readonly: 'true' };
/**
 * A piece of an expression, kept as text and evaluated later against the form. Put it in brackets
 * before negating it, as the rows below do: without them the `!` would apply to
 * `rootFormData.businessType` alone, and the comparison would never hold.
 */
const isLease = "rootFormData.businessType == 'lease'";
/** What stands on the debtor's own agreement is paid out at once. */
const canBeSeveral = { showExpression: "rootFormData.businessType != '0'" };

/** What the firm charges isn't for its customers to fill in. */
const byStaff = { showExpression: '!props.refData.isCustomer' };

/**
 * The rows for an application in their usual order. `application` finds `sellerName` and
 * `applicationAmount` by name and replaces them, so renaming either here would quietly switch that
 * off. The seller row is always replaced and serves only to mark the place. Price and discount
 * label are hidden from customers, and from staff too as long as they are empty.
 */
const BASICS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['limitCode', '额度编号', 'Limit no.', 'DisplayWidget'],
  ['businessType', '业务种类', 'Kind of business', 'SelectParamWidget', kind, SHOWN],
  ['sellerName', '卖方', 'Seller', 'DisplayWidget', { showExpression: `!(${isLease})` }],
  ['amountAcailable', '可用额度', 'Available', 'InputNumberWidget', { ...amount, disabled: true }],
  ['applicationAmount', '申请金额', 'Amount applied for', 'InputNumberWidget', { must: true, ...positive }],
  ['startDate', '起始日期', 'Needed from', 'DateWidget', { must: true }],
  ['ifMorePayment', '放款方式', 'Paid out', 'RadioParamWidget', { paramCode: 'LendingType', ...canBeSeveral }],
  [
    'DeliveryMethod',
    '交付后放款',
    'Paid on delivery',
    'RadioWidget',
    { defaultValue: '0', showExpression: `!(${isLease})` },
    { enum: ['1', '0'], enumNames: ['是', '否'] },
  ],
  // These are chosen among the prices.
  [
    'pricedBy',
    '定价依据',
    'Priced by',
    'DisplayWidget',
    { showExpression: '!props.refData.isCustomer && !!rootFormData.pricedBy' },
  ],
  [
    'discountLabelCode',
    '折扣标签',
    'Discount label',
    'DisplayWidget',
    { showExpression: '!props.refData.isCustomer && !!rootFormData.discountLabelCode' },
  ],
  ['remark', '资金用途', 'Purpose', 'TextAreaWidget', wide],
];

/**
 * `sum` names the field that holds the amount, because the two lists of receivables store it
 * differently: as `amount` or as `FFAmount`. The text of the single agreement reads the same two
 * names.
 */
const receivable = (sum: string): FieldRow[] => [
  ['invoiceNo', '发票号码', 'Invoice no.'],
  ['invoiceDate', '开票日期', 'Invoice date', 'DateWidget'],
  [sum, '发票金额', 'Amount', 'InputNumberWidget', { must: true, ...positive }],
  ['dueDate', '到期日', 'Due on', 'DateWidget'],
];
const RECEIVABLES = receivable('amount');
/** These are sold contract by contract. */
const SOLD_BY_CONTRACT: FieldRow[] = [
  ['ContractNo', '合同编号', 'Contract no.', 'InputWidget', { must: true }],
  ...receivable('FFAmount'),
];
/**
 * Used by the application and again on acceptance, so a change here reaches both. Either form
 * shows it only if `ifMorePayment` is '1'.
 */
const PLAN: FieldRow[] = [
  ['payDate', '放款日期', 'Paid out on', 'DateWidget', { must: true }],
  ['payAmount', '放款金额', 'Amount', 'InputNumberWidget', { must: true, ...positive }],
  ['remark', '备注', 'Note'],
];
/**
 * The short form for the application, where a charge is a plain sum that must be given. On
 * acceptance `ACCEPTED_CHARGES` takes its place, with rates and the choice to hold the charge
 * back.
 */
const CHARGES: FieldRow[] = [
  ['chargeType', '费用类型', 'Kind', 'SelectParamWidget', { must: true, paramCode: 'factorChargeType' }],
  ['chargeAmount', '费用金额', 'Charge', 'InputNumberWidget', { must: true, ...positive }],
];
/**
 * Staff alone see these on the application. `ACCEPTED_MARGINS` repeats both fields, so keep the
 * two in step.
 */
const MARGINS: FieldRow[] = [
  ['marginType', '保证金类型', 'Kind', 'SelectParamWidget', { must: true, paramCode: 'marginType' }],
  ['marginCollectAmount', '保证金金额', 'Deposit', 'InputNumberWidget', { must: true, ...positive }],
];

const BASIC: Title = ['基本信息', 'Basic information'];
const SOLD: Title = ['应收账款', 'Receivables'];
const PAYOUTS: Title = ['放款计划', 'Payout plan'];

/** What is sold once is applied for as a whole, less a discount. */
const SOLD_ONCE: FieldRow[] = [
  ['applicationAmount', '申请金额', 'Amount applied for', 'InputNumberWidget', { ...amount, disabled: true }],
  ['discount', '折扣（%）', 'Discount (%)', 'InputNumberWidget', { precision: 2, ...byStaff }],
];

/** A limit may serve several sellers: then one of them is chosen. The page knows them. */
const SELLERS: FieldRow[] = [
  [
    'sellerName',
    '卖方',
    'Seller',
    'DisplayWidget',
    // On the debtor's own agreement nobody else sells.
    { showExpression: `!(${isLease}) && rootFormData.businessType != '0' && !props.refData.hasSellers` },
  ],
  ['sellerId', '卖方', 'Seller', 'SelectWidget', { must: true, showExpression: 'props.refData.hasSellers' }],
];

/**
 * Builds the application in two variants. Without `amounts` the sum is typed in and the total is
 * labelled as the receivables in total. With `amounts`, for receivables that are sold once, those
 * rows replace the sum and the total is labelled as what is paid for them. The total disappears
 * once `confirmButton` is '1'; that field is never shown itself, but has to be in the form for the
 * condition to read it.
 */
const application = (amounts?: readonly FieldRow[]) => ({
  type: 'object' as const,
  ...together(
    fields(
      BASICS.flatMap((row) => {
        // One row becomes two that never show together: a choice if `hasSellers` is set, otherwise
        // just the name. The 12 rows of `BASICS` thus make 13, or 14 if `SOLD_ONCE` replaces the
        // amount as well.
        if (row[0] === 'sellerName') return SELLERS;
        // `flatMap` removes one level of arrays. `amounts` is a list of rows and is returned as it
        // is; a single row is an array itself and needs the extra brackets, or its cells would be
        // taken for rows.
        return row[0] === 'applicationAmount' && amounts ? amounts : [row];
      }),
      { group: BASIC },
    ),
    fields(
      [
        [
          'accountsReceivableTransfer',
          ...(amounts ? (['受让金额', 'Paid for'] as const) : (['转让应收账款合计', 'Receivables in total'] as const)),
          'InputNumberWidget',
          // Once accepted, it is what is paid for them.
          { ...amount, disabled: true, showExpression: `!(${isLease}) && rootFormData.confirmButton != '1'` },
        ],
        ['confirmButton', '已受理', 'Accepted', 'DisplayWidget', { showExpression: 'false' }],
      ],
      { group: BASIC },
    ),
    fields(
      [
        innerList('grantPlan', '放款计划', 'Payout plan', PLAN, {
          showExpression: "rootFormData.ifMorePayment == '1'",
        }),
      ],
      { group: PAYOUTS },
    ),
    titledLists(
      innerList('chargeList', '费用', 'Charges', CHARGES, byStaff),
      innerList('marginList', '保证金', 'Deposit', MARGINS, byStaff),
    ),
  ),
  buttons: [SAVE],
  uiSchema: { facts: ['applicationAmount', 'startDate'] },
});

/** Nobody fills in a workbook on a phone. */
const atDesk = '!props.refData.isPhone';
/**
 * For the buttons that fill the list from a workbook: they vanish on pages that are only read, and
 * on phones. The export changes nothing, so it asks for `exportButton` instead and stays possible
 * on a page that is only read.
 */
const isOpen = { showExpression: `!props.readonlyPage && ${atDesk}` };
/** The rows come one by one, or in a workbook. */
const receivables = (name: string, rows: readonly FieldRow[]) => ({
  type: 'object' as const,
  ...together(
    fields(
      [
        // A contract is called by its code, a drawdown has none yet.
        [
          'ContractCode',
          '合同编号',
          'Contract no.',
          'DisplayWidget',
          { showExpression: '!!rootFormData.ContractCode' },
        ],
        [
          'accountsReceivableTransfer',
          '转让应收账款合计',
          'Receivables in total',
          'DisplayWidget',
          amount,
          { type: 'number' },
        ],
        innerList(name, '应收账款', 'Receivables', rows, undefined, {
          buttons: [
            { btnName: '下载模板', enName: 'Empty workbook', onClick: 'onTemplateDownload', ...isOpen },
            { btnName: '导入', enName: 'Import', onClick: 'doImportExcel', ...isOpen },
            { ...EXPORT, showExpression: `props.refData.exportButton && ${atDesk}` },
          ],
        }),
      ],
      { group: SOLD },
    ),
  ),
});

/**
 * The kinds of voucher are given: lines can't be added or removed, and the kind is only displayed,
 * which leaves the files to be uploaded. The condition on `fileId` ties these to the `uniqueId` of
 * the form, read when the page runs.
 */
const PAPERS: FieldRow[] = [
  innerList(
    'accountsReceivableVoucherList',
    '原始凭证',
    'Vouchers',
    [
      ['documentList', '凭证', 'Document', 'SelectParamWidget', { paramCode: 'sourceDocument', width: 240 }, SHOWN],
      [
        'fileUpload',
        '文件',
        'Files',
        'FileUploadWidget',
        { fileListProps: { condition: { fileId: '$:context.formData.uniqueId' } }, width: 260 },
      ],
    ],
    { noAddButton: true, noRemoveButton: true, wrapColumns: '$refData.wrapColumns' },
  ),
];

/**
 * Lines are fixed here as well, and their codes come from the option set `drawdownFile`. The
 * column for operations is hidden.
 */
const SIGNED: FieldRow[] = [
  innerList(
    'IFAList',
    '用款合同文件',
    'Contract files',
    [['contractType', '文件', 'Document', 'SelectParamWidget', { paramCode: 'drawdownFile' }, SHOWN]],
    { noAddButton: true, noRemoveButton: true, wrapColumns: '$refData.wrapColumns' },
    { hideOperationColumn: true },
  ),
];

/**
 * Has the two fields of `MARGINS`, and in addition the choice to hold the deposit back from the
 * payout, which is preset to no.
 */
const ACCEPTED_MARGINS: FieldRow[] = [
  ['marginType', '保证金类型', 'Kind', 'SelectParamWidget', { must: true, paramCode: 'marginType' }],
  ['marginCollectAmount', '保证金金额', 'Deposit', 'InputNumberWidget', { must: true, ...positive }],
  HELD_BACK,
];
/**
 * What operations fill in when they accept a drawdown. Whatever carries `settled`, directly or
 * through `percent`, is locked once `isSigning` is set: discount, recourse, terms, charges and
 * deposit. The payout plan and `startDate` don't carry it, so their days can still be moved while
 * the contracts are being signed. Recourse is asked for only with business '0', and the answer
 * decides which clause a single agreement prints if its text has no fixed one.
 */
const ACCEPTANCE = {
  type: 'object' as const,
  ...together(
    fields(
      [
        ['custName', '客户名称', 'Customer', 'DisplayWidget'],
        ['limitCode', '额度编号', 'Limit no.', 'DisplayWidget'],
        ['sellerName', '卖方', 'Seller', 'DisplayWidget', { showExpression: "rootFormData.businessType != '0'" }],
        ['applicationAmount', '申请金额', 'Amount applied for', 'DisplayWidget', amount, { type: 'number' }],
        ['discount', '折扣（%）', 'Discount (%)', 'InputNumberWidget', percent],
        ['accountsReceivableTransfer', '受让金额', 'Paid for', 'DisplayWidget', amount, { type: 'number' }],
        ['startDate', '起始日期', 'Needed from', 'DateWidget', { must: true }],
        ['pricedBy', '定价依据', 'Priced by', 'DisplayWidget'],
        [
          'BizType',
          '追索权',
          'Recourse',
          'RadioWidget',
          // Only on the debtor's own agreement it is for operations to choose.
          { must: true, showExpression: "rootFormData.businessType == '0'", ...settled },
          {
            enum: ['CR', 'NCR'],
            enumNames: [text(['有追索权', 'With recourse']), text(['无追索权', 'Without recourse'])],
          },
        ],
      ],
      { group: BASIC },
    ),
    fields([...TERMS], { group: ['融资条件', 'Terms'] }),
    titledLists(
      innerList('chargeList', '费用', 'Charges', ACCEPTED_CHARGES, settled),
      innerList('marginList', '保证金', 'Deposit', ACCEPTED_MARGINS, settled),
    ),
    fields(
      [
        innerList('grantPlan', '放款计划', 'Payout plan', PLAN, {
          showExpression: "rootFormData.ifMorePayment == '1'",
        }),
      ],
      { group: PAYOUTS },
    ),
  ),
  buttons: [LATER, SAVE],
};

/**
 * The state before the change may be left empty, while the order number and the state after it are
 * required.
 */
const MODIFICATIONS: FieldRow[] = [
  innerList('orderList', '订单修改请求', 'Order modification request', [
    ['orderNo', '订单编号', 'Order no.', 'InputWidget', { must: true }],
    ['before', '修改前', 'Before', 'TextAreaWidget', wide],
    ['after', '修改后', 'After', 'TextAreaWidget', { must: true, ...wide }],
  ]),
];

/**
 * Files these templates under 'payment', whereas those for the contracts of a drawdown use
 * 'credit' with the same service.
 */
const contract = { serviceName: 'contract', category: 'payment' };

/**
 * Several codes share one layout, and the loops build it anew for each, so no two templates hold
 * the same schema object. For receivables the code of the template and the field it shows are
 * given apart: `factorApplyList` shows `accountsReceivableList1`, just as the template of that
 * name does. A new variant therefore needs a code of its own, but not a field.
 */
export const examples = [
  ...['DrawDownCreateOP', 'DrawDownCreateDebtor'].map((code) => {
    // Both codes get the same list of limits, with a button to start in front of search and reset.
    // `DrawDownCreateOP` is the code that the start of a drawdown asks for.
    const schema = list(LIMITS, { search: ['custName', 'limitCode'], searchButtons: [START, SEARCH, RESET] });
    return template(code, ['可用款的额度', 'Limits to draw on'], 'limit_credit_info_res', schema, contract);
  }),
  template(
    'selectBussType',
    ['流程发起', 'Start the process'],
    'contract_main_info',
    form(ONE_KIND, [BEGIN]),
    contract,
  ),
  ...['factorApplication1', 'revolvingFactorApply', 'factorApplicationThird3'].map((code) => {
    // Of the three applications only `factorApplicationThird3` is for receivables sold once. The
    // other two pass `undefined` and keep the field in which the amount is typed.
    const schema = application(code === 'factorApplicationThird3' ? SOLD_ONCE : undefined);
    return template(code, ['用款申请', 'Drawdown request'], 'contract_main_info', schema, contract);
  }),
  ...(
    [
      ['accountsReceivableList1', 'accountsReceivableList1', RECEIVABLES],
      ['factorApplyList', 'accountsReceivableList1', RECEIVABLES],
      ['accountsReceivableListThird3', 'accountsReceivableListThird3', SOLD_BY_CONTRACT],
    ] as const
  ).map(([code, field, rows]) => template(code, SOLD, 'contract_main_info', receivables(field, rows), contract)),
  ...['sourceDocumentList', 'accountsReceivableVoucherList3'].map((code) =>
    template(code, ['原始凭证', 'Vouchers'], 'contract_main_info', form(PAPERS, []), contract),
  ),
  template('fileUploadInfo', ['用款合同文件', 'Contract files'], 'contract_accessory_list', form(SIGNED, []), contract),
  template('factorAcceptance', ['用款受理', 'Acceptance of a drawdown'], 'contract_main_info', ACCEPTANCE, contract),
  template(
    'orderModfifyList2',
    ['订单修改请求', 'Order modification request'],
    'factor_order_modification',
    form(MODIFICATIONS),
    contract,
  ),
];
