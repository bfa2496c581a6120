/** The books, what is entered and cleared by hand, and what vouchers are made of. */
import {
  amount,
  apart,
  at,
  EXPORT,
  type FieldRow,
  fields,
  form,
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
  without,
} from '@backend/exampleData/templates';
import { type Title, text } from '@backend/server/texts';
import type { ButtonRecord, DocumentSchema } from '@/admin/templates/types';
import { COMPARED } from '@/business/accounting/comparison';

/**
 * Extra properties for the templates below. Manual clearing spreads them next to a service name of
 * its own, so they have to stay a plain object.
 */
const accounting = { category: 'payment' };
/** The screen tells which month is open. */
const FIRST_OPEN =
  "$:dayjs().startOf('month').year(context.props.refData.postingYear1).month(context.props.refData.postingMonth1)";
/**
 * The record type behind most of these screens; `entries` fills it in. Templates for files, manual
 * entries, voucher templates, cost centres and comparisons name another one.
 */
const ENTRIES = 'voucher_entity';
/** A form that only shows what a list finds for it. */
const shownWith = (
  rows: readonly FieldRow[],
  [name, chinese, english, queryCode]: readonly [string, string, string, string],
): DocumentSchema => {
  // An expression kept as text, with the same `$:` start as FIRST_OPEN, and not an object.
  const queryListProps = '$:({ hideSelection: true, hideTableAlert: true })';
  // Within this function `list` is this row and hides the imported helper of that name, so the
  // helper can't be called here.
  const list: FieldRow = [
    name,
    chinese,
    english,
    'QueryListWidget',
    { queryCode, queryListProps, colspan: 12 },
    { type: 'array' },
  ];
  // The display fields come first and the found list below them. With no buttons there is nothing
  // to submit; the list fetches its rows through `queryCode`, which has to be the code of another
  // template.
  return { type: 'object', ...together(fields(rows), titledLists(list)), buttons: [] };
};

/**
 * Shortens `template` for screens on entries. It takes no further properties, which is why manual
 * clearing, with its service name, calls `template` directly.
 */
const entries = (code: string, title: readonly [string, string], schema: DocumentSchema) =>
  template(code, title, ENTRIES, schema, accounting);

/**
 * `more` is spread last, so it can add to a button, such as `type: 'primary'`, or override what
 * the first three arguments set.
 */
const button = (btnName: string, enName: string, onClick: string, more?: Partial<ButtonRecord>): ButtonRecord => ({
  ...{ btnName, enName, onClick },
  ...more,
});

/**
 * A column whose values are codes of a parameter list. `paramCode` has to name a list from
 * pm_param: SIDE shows the field `PK` through `postingKey`, so a stored 40 reads as Debit.
 */
const coded = (name: string, chinese: string, english: string, paramCode: string, width: number): FieldRow => [
  name,
  chinese,
  english,
  'SelectParamWidget',
  { paramCode, ...at(name, width) },
];
const NUMBER = shown('documentNo', '凭证编号', 'Entry no.', 120);
const POSTED: FieldRow = ['postingDate', '入账日期', 'Posted on', 'DateWidget', at('postingDate', 115)];
const TYPE = coded('documentType', '凭证类型', 'Type', 'documentType', 130);
const CUSTOMER: FieldRow = [
  'custName',
  '客户名称',
  'Customer',
  'InputWidget',
  { isDefaultSearchLabel: true, ...at('custName') },
];
const CONTRACT = shown('contractCode', '合同编号', 'Contract no.', 115);
const SOURCE: FieldRow = ['source', '来源', 'Source', 'InputWidget', { ...at('source', 120), enWidth: 164 }];
/**
 * A yes-or-no column stored as '0' or '1'. The names go by position: the first belongs to '0', the
 * second to '1', so for REVERSED '0' reads "No" and '1' reads "Reversed". Swapping the pair would
 * turn the meaning round.
 */
const state = (name: string, chinese: string, english: string, names: readonly [Title, Title]): FieldRow => [
  name,
  chinese,
  english,
  'SelectWidget',
  at(name, 90),
  { enum: ['0', '1'], enumNames: names.map(text) },
];
const REVERSED = state('reverseState', '反冲状态', 'Reversed', [
  ['未反冲', 'No'],
  ['已反冲', 'Reversed'],
]);

/**
 * Columns shared by the lists of entries, of reversals and of manual entries. The last one drops
 * customer and contract by their field names, so renaming those here would bring them back there.
 */
const ENTRY: FieldRow[] = [NUMBER, POSTED, TYPE, CUSTOMER, CONTRACT, SOURCE, money('amount', '金额', 'Amount', 130)];
/**
 * Search fields are given by name, and each of these has to be among the columns of ENTRY. The
 * lists of entries and of reversals share them.
 */
const SEARCHED = ['documentNo', 'postingDate', 'documentType', 'custName', 'contractCode'];

/**
 * Used where a line has one amount and a side. Ledgers use SIDES instead, with the side told by
 * the column.
 */
const SIDE = coded('PK', '借贷', 'Side', 'postingKey', 70);
const ACCOUNT: FieldRow[] = [
  shown('subjectNumber', '科目', 'Account', 90),
  [
    'subjectName',
    '科目名称',
    'Name of the account',
    'InputWidget',
    { isDefaultSearchLabel: true, ...at('subjectName', 210) },
  ],
];
const SUMMARY: FieldRow = ['summary', '摘要', 'Summary', 'InputWidget', at('summary')];
/**
 * Debit and credit as columns of their own, so that each can be totalled separately in the trial
 * balance and the ledger.
 */
const SIDES: FieldRow[] = [money('debit', '借方金额', 'Debit', 130), money('credit', '贷方金额', 'Credit', 130)];

/**
 * The two days limit what is computed rather than match a field of a row, so they are marked as no
 * condition and reach the query through the command in `period`.
 */
const PERIOD: FieldRow[] = [
  ['startDate', '开始日期', 'From', 'DateWidget', { isNoCondition: true }],
  ['endDate', '结束日期', 'Until', 'DateWidget', { isNoCondition: true }],
];
/**
 * A list over a span of days. The days are added as fields because `search` can only name fields
 * the list has, and their names then go to `without`, as they are no data of a row. Their values
 * travel in the command as `from` and `until`. The trial balance passes no search of its own and
 * so is searched by the two days alone; the ledger adds account, entry number and customer.
 * `totals` names the columns to add up, which have to be among `rows`.
 */
const period = (rows: readonly FieldRow[], search: readonly string[], buttons: ButtonRecord[], totals: string[]) =>
  without(
    list([...PERIOD, ...rows], {
      search: ['startDate', 'endDate', ...search],
      searchButtons: buttons,
      command: JSON.stringify({ from: '$$:queryFormData.startDate', until: '$$:queryFormData.endDate' }),
      totalUpFields: totals,
    }),
    'startDate',
    'endDate',
  );

/**
 * Layout of a column within an inner list, where the column has a width of its own.
 */
const cell = (width: number) => ({ width, ...apart });
/**
 * Side, account and account name, in an order that matters: RULES takes the first two by position
 * and leaves the name out. Choosing an account copies its number and its name from the archive
 * record through `mapValues`; the name is only displayed, so the choice is what fills it.
 */
const LINE: FieldRow[] = [
  ['PK', '借贷', 'Side', 'SelectParamWidget', { must: true, paramCode: 'postingKey', ...cell(90) }],
  [
    'subjectNumber',
    '科目',
    'Account',
    'SelectSchemaWidget',
    {
      must: true,
      serviceName: 'archive',
      code: 'subjectNumber',
      mapValues: {
        subjectNumber: 'content.formData.subjectNumber',
        subjectName: 'content.formData.subjectName',
      },
      ...cell(130),
    },
  ],
  ['subjectName', '科目名称', 'Name of the account', 'DisplayWidget', cell(220)],
];
/**
 * Optional both in manual entries and in the rules of a template, as it has no `must`.
 */
const COST_CENTER: FieldRow = ['costCenter', '成本中心', 'Cost centre', 'InputWidget', cell(100)];
const TEXT: FieldRow = ['summary', '摘要', 'Summary', 'InputWidget', apart];

/**
 * What holds for a manual entry as a whole; its lines follow in MANUAL_LINES. The type starts as
 * SA, the code for a manual entry in the parameter list, and can be changed. Day and summary have
 * to be filled in.
 */
const MANUAL: FieldRow[] = [
  ['postingDate', '入账日期', 'Posted on', 'DateWidget', { must: true }],
  ['documentType', '凭证类型', 'Type', 'SelectParamWidget', { paramCode: 'documentType', defaultValue: 'SA' }],
  ['summary', '摘要', 'Summary', 'InputWidget', { must: true, maxLength: 100 }],
];
/**
 * An amount starts at 0.01, so zero and negative values are refused: which way a line counts is
 * told by its side, not by a sign. The summary of a line is optional, unlike that of the whole
 * entry.
 */
const MANUAL_LINES = innerList('entryList', '分录', 'Lines', [
  ...LINE,
  ['amount', '金额', 'Amount', 'InputNumberWidget', { must: true, ...amount, rules: [{ min: 0.01 }], ...cell(130) }],
  COST_CENTER,
  TEXT,
]);

/** Columns of a workbook with the lines of entries, besides day, type, amount and summary. */
const IMPORTED: FieldRow[] = [
  ['entryNo', '凭证序号', 'Entry', 'InputWidget', {}],
  ['PK', '借贷', 'Side', 'SelectParamWidget', { paramCode: 'postingKey' }],
  ['subjectNumber', '科目', 'Account', 'InputWidget', {}],
  ['costCenter', '成本中心', 'Cost centre', 'InputWidget', {}],
];

/**
 * Rules have the name of an amount where a manual line has the amount itself. With `bank` as the
 * amount field, a line takes whatever the event brings under `bank`, so the text has to match a
 * key of the event's amounts exactly.
 */
const RULES = innerList('entryList', '分录规则', 'Rules of the lines', [
  ...LINE.slice(0, 2),
  ['amountField', '金额字段', 'Amount field', 'InputWidget', { must: true, ...cell(140) }],
  COST_CENTER,
  TEXT,
]);
/**
 * Serves both as the head of the editing form and as the columns of the list of templates. Event
 * and type are required, but the kinds aren't: `documentOf` in voucher_entity takes a template
 * without kinds as fitting every kind of its event.
 */
const TEMPLATE: FieldRow[] = [
  ['name', '模板名称', 'Template', 'InputWidget', { must: true, isDefaultSearchLabel: true, ...apart }],
  [
    'functionName',
    '业务功能',
    'Event',
    'SelectParamWidget',
    { must: true, paramCode: 'bookedFunction', width: 150, ...apart },
  ],
  ['filter', '适用范围', 'Kinds', 'CheckboxesParamWidget', { paramCode: 'bookedKind', width: 200, ...apart }],
  [
    'documentType',
    '凭证类型',
    'Type',
    'SelectParamWidget',
    { must: true, paramCode: 'documentType', width: 150, ...apart },
  ],
];

/**
 * A form to try a template out: amounts are typed in as rows of name, type and value, and the
 * button asks for the voucher made of them. The lines below are a result, so they are disabled and
 * rows can be neither added nor removed. A value is entered as text whatever its type, which is
 * why the type is chosen beside it, with number as the default.
 */
const TRIAL = {
  type: 'object' as const,
  ...titledLists(
    innerList('paramList', '参数', 'Amounts', [
      ['fieldName', '字段', 'Field', 'InputWidget', { must: true, ...cell(180) }],
      [
        'fieldType',
        '类型',
        'Type',
        'SelectWidget',
        { defaultValue: 'number', ...cell(110) },
        { enum: ['number', 'string'], enumNames: [text(['数字', 'Number']), text(['文本', 'Text'])] },
      ],
      ['fieldValue', '值', 'Value', 'InputWidget', apart],
    ]),
    innerList(
      'entryList',
      '分录',
      'Lines',
      [
        ['PK', '借贷', 'Side', 'SelectParamWidget', { paramCode: 'postingKey', ...cell(90) }],
        ['subjectNumber', '科目', 'Account', 'InputWidget', cell(110)],
        ['subjectName', '科目名称', 'Name of the account', 'InputWidget', cell(240)],
        ['amount', '金额', 'Amount', 'InputNumberWidget', { ...amount, ...cell(130) }],
        ['summary', '摘要', 'Summary', 'InputWidget', apart],
      ],
      { noAddButton: true, noRemoveButton: true, disabled: true },
      { hideOperationColumn: true },
    ),
  ),
  buttons: [button('生成凭证', 'Make a voucher', 'onKvt', { type: 'primary' })],
};

/**
 * Columns of the comparison. Year and period differ only in words and width, so both come from one
 * mapping; `as const` keeps each row a tuple, without which `name` and `width` would both be typed
 * as string or number. The choices for `item` are taken from COMPARED, codes from its keys and
 * labels from its values, so an item added there appears here without a change.
 */
const COMPARISON: FieldRow[] = [
  ...(
    [
      ['year', '财年', 'Financial year', 100],
      ['period', '期间', 'Period', 80],
    ] as const
  ).map(([name, chinese, english, width]): FieldRow => {
    // Each field starts with the value of the same name in the screen's `refData`; for the year
    // the text is `$:context.refData.year`.
    const defaultValue = `$:context.refData.${name}`;
    return [name, chinese, english, 'InputWidget', { ...at(name, width), defaultValue }];
  }),
  ['accountantDate', '截止日期', 'As of', 'DateWidget', at('accountantDate', 120)],
  [
    'item',
    '对账项目',
    'Compared',
    'SelectWidget',
    { isDefaultSearchLabel: true, ...at('item') },
    { enum: Object.keys(COMPARED), enumNames: Object.values(COMPARED).map(text) },
  ],
  money('businessAmount', '业务金额', 'Business', 160),
  money('financeAmount', '财务金额', 'Finance', 160),
  money('difference', '差异', 'Difference', 140),
];
/**
 * One shape for both sides, so that the business rows and the finance rows of an item can be read
 * against each other.
 */
const DETAIL: FieldRow[] = [
  ['date', '日期', 'Date', 'DateWidget', at('date', 120)],
  ['name', '业务', 'What', 'InputWidget', { isDefaultSearchLabel: true, ...at('name') }],
  money('amount', '金额', 'Amount', 160),
];
/**
 * The list behind one side of a compared item. It has no search of its own: item and day come from
 * the form around it, through the command. The amounts are totalled so that the sum can be held
 * against the figure in the comparison.
 */
const sides = (code: string, title: readonly [string, string]) =>
  template(
    code,
    title,
    'business_finance_compare',
    list(DETAIL, {
      search: [],
      searchButtons: [],
      command: JSON.stringify({
        of: '$$:props.widgetData.rootFormData.item',
        on: '$$:props.widgetData.rootFormData.accountantDate',
      }),
      totalUpFields: ['amount'],
    }),
    accounting,
  );
/**
 * The form around such a list. It shows just the day, but the list also reads `item` from the
 * form's data, so whoever opens the form has to pass both. `queryCode` has to be a code given to
 * `sides`.
 */
const detail = (code: string, title: readonly [string, string], queryCode: string) =>
  template(
    code,
    title,
    'business_finance_compare',
    shownWith([['accountantDate', '截止日期', 'As of', 'DisplayWidget']], ['rows', '明细', 'Details', queryCode]),
    accounting,
  );

/**
 * Screens refer to each other by code: `accountingEntry` embeds `accountingEntryLines`, which
 * finds its lines by the number and the year of the form around it, so both fields have to stay
 * there. Moving an entry to another day disables the days before FIRST_OPEN. The ledger replaces
 * the handler of the reset button by its own. The list of manual entries includes the IMPORTED
 * columns and then passes their names to `without`, because they describe lines of a workbook and
 * not the entries listed.
 */
export const examples = [
  entries(
    'accountingEntryQuery',
    ['会计分录', 'Accounting entries'],
    list(
      [
        ...ENTRY,
        REVERSED,
        state('sendState', '发送状态', 'Handed over', [
          ['未发送', 'Not yet'],
          ['已发送', 'Yes'],
        ]),
      ],
      {
        search: [...SEARCHED, 'reverseState'],
        searchButtons: [SEARCH, RESET, EXPORT, button('发送凭证', 'Hand over', 'onSend')],
      },
    ),
  ),
  entries(
    'accountingEntry',
    ['会计分录', 'Accounting entries'],
    shownWith(
      [
        ['documentNo', '凭证编号', 'Entry no.', 'DisplayWidget'],
        ['year', '财年', 'Financial year', 'DisplayWidget'],
      ],
      ['lines', '分录明细', 'Lines', 'accountingEntryLines'],
    ),
  ),
  entries(
    'accountingEntryLines',
    ['分录明细', 'Lines'],
    list(
      [
        SIDE,
        ...ACCOUNT,
        money('amount', '金额', 'Amount', 140),
        shown('costCenter', '成本中心', 'Cost centre', 100),
        SUMMARY,
      ],
      {
        search: [],
        searchButtons: [],
        command: JSON.stringify({
          no: '$$:props.widgetData.rootFormData.documentNo',
          of: '$$:props.widgetData.rootFormData.year',
        }),
      },
    ),
  ),
  entries(
    'postingDateAdjust',
    ['调整入账日期', 'Move to another day'],
    form([
      ['documentNo', '凭证编号', 'Entry no.', 'DisplayWidget'],
      ['postingDate', '入账日期', 'Posted on', 'DateWidget', { must: true, disableValues: FIRST_OPEN, operator: '<' }],
    ]),
  ),
  entries(
    'voucherPreview',
    ['待生成文档的凭证', 'Entries to hand over'],
    list([NUMBER, POSTED, TYPE, SIDE, ...ACCOUNT, money('amount', '金额', 'Amount', 130), SUMMARY], {
      search: [],
      searchButtons: [
        button('导出未发送凭证', 'Export', 'onExportUnsent'),
        button('导出4411上传文档', 'Export 4411', 'onExport4411'),
        button('生成上传文档', 'Make the file', 'onMakeFile', { type: 'primary' }),
      ],
    }),
  ),
  template(
    'uploadDocumentQuery',
    ['上传文档下载', 'Files for finance'],
    'voucher_upload_file',
    list(
      [
        ['name', '文件名', 'File', 'InputWidget', { isDefaultSearchLabel: true, ...apart }],
        ['count', '凭证数', 'Entries', 'InputNumberWidget', { precision: 0, width: 100, ...apart }],
      ],
      { search: ['name'] },
    ),
    accounting,
  ),
  entries(
    'recoilManagement',
    ['凭证反冲', 'Reversals'],
    list(ENTRY, {
      search: SEARCHED,
      searchButtons: [SEARCH, RESET, EXPORT, button('批量反冲', 'Reverse', 'batchRecoil')],
    }),
  ),
  entries(
    'recoilTimeAdjust',
    ['反冲页面', 'Reversal'],
    form(
      [['reverseDate', '反冲日期', 'Reversed on', 'DateWidget', { must: true }]],
      [{ ...SAVE, btnName: '反冲', enName: 'Reverse' }],
    ),
  ),
  entries(
    'ssphbQuery',
    ['试算平衡表', 'Trial balance'],
    period(
      [...ACCOUNT, money('begins', '期初余额', 'Before', 160), ...SIDES, money('ends', '期末余额', 'Balance', 160)],
      [],
      [SEARCH, RESET, EXPORT],
      ['begins', 'debit', 'credit', 'ends'],
    ),
  ),
  entries(
    'tallyDetailedQuery',
    ['明细账', 'Ledger'],
    period(
      [POSTED, NUMBER, ...ACCOUNT, ...SIDES, CUSTOMER, SUMMARY],
      ['subjectNumber', 'documentNo', 'custName'],
      [SEARCH, { ...RESET, onClick: 'onReset1' }, EXPORT],
      ['debit', 'credit'],
    ),
  ),
  entries(
    'documentDetailQuery',
    ['手工清账', 'Manual clearing'],
    list(
      [POSTED, NUMBER, ...ACCOUNT, ...SIDES, CUSTOMER, SUMMARY, shown('clearingNo', '清账编号', 'Clearing no.', 110)],
      {
        search: ['subjectNumber', 'documentNo', 'postingDate', 'custName'],
        searchButtons: [SEARCH, RESET, EXPORT, button('清账', 'Clear', 'handleSend')],
      },
    ),
  ),
  template(
    'manualClearing',
    ['手工清账', 'Manual clearing'],
    ENTRIES,
    form(
      [
        ['subjectName', '科目', 'Account', 'DisplayWidget'],
        ['count', '明细数', 'Lines', 'DisplayWidget'],
        ['clearingDate', '清账日期', 'Cleared on', 'DateWidget', { must: true }],
      ],
      [{ ...SAVE, btnName: '清账', enName: 'Clear' }],
    ),
    { serviceName: 'contract', ...accounting },
  ),
  entries(
    'handworkBill',
    ['手工入账', 'Manual entries'],
    without(
      list([...ENTRY.filter(([name]) => name !== 'custName' && name !== 'contractCode'), SUMMARY, ...IMPORTED], {
        search: ['documentNo', 'postingDate', 'summary'],
        searchButtons: [
          SEARCH,
          RESET,
          EXPORT,
          button('导入', 'Import', 'doImportExcel'),
          button('新增', 'Add', 'onAdd', { type: 'primary' }),
        ],
      }),
      ...IMPORTED.map(([name]) => name),
    ),
  ),
  template(
    'handworkBillAdd',
    ['手工入账新增', 'New entry'],
    'manual_entry_info',
    {
      type: 'object' as const,
      ...together(fields(MANUAL), titledLists(MANUAL_LINES)),
      buttons: [{ ...SAVE, btnName: '入账', enName: 'Book' }],
    },
    accounting,
  ),
  template(
    'VoucherTemplate',
    ['凭证模板', 'Voucher templates'],
    'voucher_template',
    { type: 'object' as const, ...together(fields(TEMPLATE), titledLists(RULES)), buttons: [SAVE] },
    accounting,
  ),
  template(
    'VoucherTemplateQueryList',
    ['凭证模板', 'Voucher templates'],
    'voucher_template',
    list(TEMPLATE, { search: ['name', 'functionName'] }),
    accounting,
  ),
  template('VoucherTemplatePreview', ['生成凭证实例', 'Trial of a voucher'], 'voucher_template', TRIAL, accounting),
  template(
    'SegmentCostCenterMapping',
    ['成本中心对照', 'Cost centres'],
    'segment_costCenter_mapping',
    form([
      innerList('mappingList', '对照关系', 'Mapping', [
        [
          'segment',
          '业务单元',
          'Segment',
          'SelectParamWidget',
          { must: true, paramCode: 'businessUnit', ...cell(240) },
        ],
        ['costCenter', '成本中心', 'Cost centre', 'InputWidget', { must: true, ...cell(160) }],
      ]),
    ]),
    accounting,
  ),
  template(
    'businessFinanceCompare',
    ['业财对账', 'Business and finance'],
    'business_finance_compare',
    list(COMPARISON, {
      search: ['year', 'period'],
      searchButtons: [SEARCH, RESET, EXPORT, button('重新对账', 'Compare again', 'runBFCompare')],
    }),
    accounting,
  ),
  sides('businessSideQuery', ['业务明细', 'Business side']),
  sides('financeSideQuery', ['财务明细', 'Finance side']),
  detail('businessFinanceCompareDetail', ['业务明细', 'Business side'], 'businessSideQuery'),
  detail('businessFinanceCompareFinDetail', ['财务明细', 'Finance side'], 'financeSideQuery'),
];
