/** Main contracts of projects, and what stands below them: forms, lists and texts. */
import { ofPrincipal } from '@backend/business/leases/examples/parts/quotations';
import {
  amount,
  apart,
  type FieldRow,
  fields,
  form,
  innerList,
  LATER,
  list,
  officeTemplate,
  RESET,
  relation,
  SAVE,
  SEARCH,
  START,
  sublist,
  template,
  together,
} from '@backend/exampleData/templates';
import type { Title } from '@backend/server/texts';
import type { ButtonRecord } from '@/admin/templates/types';
import { FACTORED, GUARANTEE, LEASED, MORTGAGE, PLEDGE, PURCHASE } from './parts/texts';

/**
 * Used by all templates here except packagesToBuy, which belongs to the assets service.
 */
const contract = { serviceName: 'contract', category: 'lease' };
/**
 * Nothing below 0.01 is accepted, which rules out zero as well as negative amounts.
 */
const positive = { ...amount, rules: [{ min: 0.01 }] };
const wide = { colspan: 12, maxLength: 500 };
const SHOWN = { readonly: 'true' };
/**
 * The stored values are the words 'yes' and 'no', and the expressions below and the purchase text
 * compare with exactly these.
 */
const YES_OR_NO = { enum: ['yes', 'no'], enumNames: ['是', '否'] };

// ---------------------------------------------------------------- the main contract

/** What is left of the limit says nothing any more once the contract is decided on. */
const UNDECIDED = { showExpression: '!rootFormData.state' };
/**
 * `state` is never shown, yet it has its row because UNDECIDED reads it: while it is empty
 * `balance` can be seen, and any value makes it disappear.
 */
const OF_PROJECT: FieldRow[] = [
  ['ContractCode', '合同编号', 'Contract no.', 'DisplayWidget'],
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['projectName', '项目名称', 'Project', 'DisplayWidget'],
  ['limitCode', '额度编号', 'Limit no.', 'DisplayWidget'],
  ['balance', '可用额度', 'Available', 'InputNumberWidget', { ...amount, disabled: true, ...UNDECIDED }],
  ['state', '状态', 'State', 'DisplayWidget', { showExpression: 'false' }],
];
/**
 * linkCalc ties the amount to chargeList and marginList, one rule for each. Both lists therefore
 * belong in any form that uses this row, even though they are hidden there.
 */
const PRINCIPAL: FieldRow = [
  'principal',
  '合同金额',
  'Contract amount',
  'InputNumberWidget',
  { must: true, ...positive, linkCalc: [ofPrincipal('chargeList'), ofPrincipal('marginList')] },
];
/** They come with the project. */
const COSTS: FieldRow[] = [
  ['chargeList', '费用', 'Charges', 'DisplayWidget', { showExpression: 'false' }, { type: 'array' }],
  ['marginList', '押金', 'Deposits', 'DisplayWidget', { showExpression: 'false' }, { type: 'array' }],
];
const SIGNED: FieldRow = ['signDate', '签订日期', 'Signed on', 'DateWidget'];
/**
 * Where a party is looked up. The code is that of companies; party() replaces it for persons.
 */
const PARTY = { serviceName: 'customer', code: 'custBasicInfo', onlyRelease: true };
const OFFER: Title = ['合同条件', 'Terms'];

/**
 * First what comes from the project, then the terms. leaseType can only be read but still steers
 * the form: at '0' the supplier is shown and must be chosen, at any other value neither holds.
 * Choosing one writes supplierId and supplierName together, so the id and the name belong to the
 * same customer.
 */
const LEASE = [
  fields([
    ...OF_PROJECT,
    ['leaseType', '租赁方式', 'Lease type', 'SelectParamWidget', { paramCode: 'leaseType' }, SHOWN],
  ]),
  fields(
    [
      PRINCIPAL,
      ...COSTS,
      ['annualInterestRate', '年利率（%）', 'Interest rate (%)', 'InputNumberWidget', { must: true, precision: 4 }],
      ['leasePeriod', '期限（月）', 'Months', 'InputNumberWidget', { must: true, precision: 0, rules: [{ min: 1 }] }],
      [
        'rentalFrequency',
        '租金收取频次',
        'Frequency',
        'SelectParamWidget',
        { must: true, paramCode: 'rentalFrequency' },
      ],
      ['algTemplate', '租金计算方式', 'Rents by', 'SelectParamWidget', { must: true, paramCode: 'algTemplate' }],
      SIGNED,
      [
        'supplierName',
        '供应商',
        'Supplier',
        'SelectSchemaWidget',
        {
          ...PARTY,
          mapValues: { supplierId: 'uniqueId', supplierName: 'content.formData.custName' },
          showExpression: "rootFormData.leaseType == '0'",
          isMust: "rootFormData.leaseType == '0'",
        },
      ],
      ['subject', '租赁物', 'Leased assets', 'TextAreaWidget', { must: true, ...wide }],
    ],
    { group: OFFER },
  ),
];

/**
 * rentalFrequency is asked for only with financeRepayMethod '01' and repaymentMethod '0'. Both are
 * the defaults, so a new form shows it, and changing either one hides it. showExpression and
 * isMust repeat the same test and have to be changed together, or a field nobody can see would be
 * required. The options '100' and '101' are left out for it.
 */
const FACTORING = [
  fields([
    ...OF_PROJECT,
    ['businessType', '业务种类', 'Kind of business', 'SelectParamWidget', { paramCode: 'limitBusiness' }, SHOWN],
  ]),
  fields(
    [
      PRINCIPAL,
      ...COSTS,
      [
        'sellerName',
        '卖方',
        'Seller',
        'SelectSchemaWidget',
        { ...PARTY, must: true, mapValues: { sellerId: 'uniqueId', sellerName: 'content.formData.custName' } },
      ],
      SIGNED,
      ['startDate', '预计放款日', 'Expected payout', 'DateWidget', { must: true }],
      ['annualInterestRate', '年利率（%）', 'Interest rate (%)', 'InputNumberWidget', { must: true, precision: 4 }],
      ['leasePeriod', '期限（月）', 'Months', 'InputNumberWidget', { must: true, precision: 0, rules: [{ min: 1 }] }],
      [
        'financeRepayMethod',
        '还本方式',
        'Principal repaid',
        'SelectParamWidget',
        { must: true, paramCode: 'financeRepayMethod', defaultValue: '01' },
      ],
      [
        'repaymentMethod',
        '付息方式',
        'Interest paid',
        'SelectParamWidget',
        { must: true, paramCode: 'repaymentMethod', defaultValue: '0' },
      ],
      [
        'rentalFrequency',
        '付息频次',
        'Frequency of interest',
        'SelectParamWidget',
        {
          must: true,
          paramCode: 'rentalFrequency',
          showExpression: "rootFormData.financeRepayMethod == '01' && rootFormData.repaymentMethod == '0'",
          isMust: "rootFormData.financeRepayMethod == '01' && rootFormData.repaymentMethod == '0'",
          optionFilter: "$func:!['100', '101'].includes(arg0.name)",
        },
      ],
      ['agreedRepayMent', '约定还本明细', 'Agreed principal', 'DisplayWidget', { showExpression: 'false' }],
      ['subject', '应收账款说明', 'Receivables', 'TextAreaWidget', { must: true, ...wide }],
    ],
    { group: OFFER },
  ),
];

/**
 * Frames both main contracts alike. Everything after the buttons is gathered into `facts`, so
 * callers simply name the fields to be put there.
 */
const mainForm = (sets: typeof LEASE, buttons: ButtonRecord[], ...facts: string[]) => ({
  type: 'object' as const,
  ...together(...sets),
  buttons,
  uiSchema: { facts },
});

// ---------------------------------------------------------------- what stands below it

const PREVIEW: ButtonRecord = { btnName: '合同预览', enName: 'Preview', onClick: 'showContract' };

const NAME: FieldRow = ['accessoryContractName', '合同名称', 'Contract', 'InputWidget', { must: true, maxLength: 80 }];
/**
 * Displayed, not typed in; the texts print it as the number of the contract and in the header.
 */
const CODE: FieldRow = ['accessoryCode', '合同编号', 'Contract no.', 'DisplayWidget'];

/**
 * The choice fills two fields: `trader` gets the id and `traderDisplay` the name, which the texts
 * print. For a person the later spread puts personBasicInfo over the code of PARTY; for a company
 * `false` is spread, which adds nothing.
 */
const party = (chinese: string, english: string, isPerson = false): FieldRow => [
  'traderDisplay',
  chinese,
  english,
  'SelectSchemaWidget',
  {
    ...PARTY,
    ...(isPerson && { code: 'personBasicInfo' }),
    must: true,
    mapValues: { trader: 'uniqueId', traderDisplay: 'content.formData.custName' },
  },
];
/**
 * Choosing a collateral fills this in, but it stays open to a different amount of at least 0.01.
 */
const SECURES: FieldRow = ['guaranteeAmount', '担保金额', 'Secures', 'InputNumberWidget', { must: true, ...positive }];

/** What secures the project says whose it is, and how much it secures. */
const collateral = (collateralWay: string): FieldRow => [
  'collateralName',
  '担保品',
  'Collateral',
  'SelectSchemaWidget',
  {
    serviceName: 'assets',
    code: 'collateralBasicInfoList',
    condition: { projectUniqueId: '$refData.projectUniqueId', collateralWay },
    mapValues: {
      collateralUniqueId: 'uniqueId',
      collateralName: 'content.formData.commodityName',
      trader: 'content.formData.subOwnId',
      traderDisplay: 'content.formData.subOwnName',
      guaranteeAmount: 'content.formData.amount',
      ...(collateralWay !== 'guarantee' && {
        assetsName: 'content.formData.commodityName',
        assetsNo: 'content.formData.certificateNo',
        assetsPlace: 'content.formData.estateAddress',
        assetsValue: 'content.formData.value',
      }),
    },
  },
];

/**
 * These four keys are written by collateral() for every way but 'guarantee' and printed by the
 * texts of mortgage and pledge. A key changed here has to be changed in both places.
 */
const THING: FieldRow[] = [
  ['assetsName', '担保物名称', 'Thing', 'InputWidget', { must: true, maxLength: 80 }],
  ['assetsNo', '权属证明', 'Title', 'InputWidget', { maxLength: 80 }],
  ['assetsPlace', '所在地', 'Place', 'InputWidget', { maxLength: 120 }],
  ['assetsValue', '评估价值', 'Value', 'InputNumberWidget', amount],
];

/**
 * Two answers steer this form. isByLeases starts at 'yes'; 'no' brings up the files of the
 * contract and takes away the preview button. supplementaryAgreement starts at 'no'; 'yes' opens
 * rateList for what else was agreed. leaseBasic picks from the list packagesToBuy, narrowed to the
 * project in refData.
 */
const PURCHASED: FieldRow[] = [
  NAME,
  CODE,
  party('卖方', 'Seller'),
  ['accessoryContractCount', '合同总价', 'Price', 'InputNumberWidget', { must: true, ...positive }],
  SIGNED,
  ['isByLeases', '使用本公司文本', 'Our own text', 'RadioWidget', { defaultValue: 'yes' }, YES_OR_NO],
  [
    'leaseBasic',
    '租赁物清单',
    'What is bought',
    'SelectMultiSchemaWidget',
    {
      code: 'packagesToBuy',
      serviceName: 'assets',
      displayFiledName: 'title',
      condition: { projectUniqueId: '$refData.projectUniqueId' },
    },
    { type: 'array' },
  ],
  ['supplementaryAgreement', '补充协议', 'Supplement', 'RadioWidget', { defaultValue: 'no' }, YES_OR_NO],
  [
    'files',
    '合同文件',
    'Files',
    'ShowFileListWidget',
    { colspan: 12, showExpression: "rootFormData.isByLeases == 'no'" },
  ],
  innerList('payment', '付款安排', 'Payments', [
    ['paymentDate', '付款日期', 'Paid on', 'DateWidget', { must: true }],
    ['paymentAmount', '付款金额', 'Amount', 'InputNumberWidget', { must: true, ...positive }],
    ['paymentCondition', '付款条件', 'Condition'],
  ]),
  innerList(
    'rateList',
    '补充协议',
    'Supplement',
    [['agreed', '约定内容', 'Agreed', 'TextAreaWidget', { must: true, maxLength: 500 }]],
    { showExpression: "rootFormData.supplementaryAgreement == 'yes'" },
  ),
];

/**
 * What a kind of securing contract needs for both its form and its printed text; the code is added
 * later because leases and factoring use different ones.
 */
interface Kind {
  /**
   * Stands over the form, the text and the entry in the relation alike.
   */
  title: Title;
  text: string;
  rows: readonly FieldRow[];
}

/**
 * Gives two kinds, the company first and the person second; ALL picks the codes by that position,
 * so the order must stay. For a mortgage the titles are 'Mortgage, company' and 'Mortgage,
 * person', and each has the six common rows followed by the four of THING. The text is the same
 * for both.
 */
const securing = (
  way: string,
  text: string,
  [chinese, english]: Title,
  [who, inEnglish]: Title,
  more: readonly FieldRow[] = [],
): Kind[] =>
  [false, true].map((isPerson) => ({
    title: isPerson ? [`${chinese}（个人）`, `${english}, person`] : [`${chinese}（法人）`, `${english}, company`],
    text,
    rows: [NAME, CODE, collateral(way), party(who, inEnglish, isPerson), SECURES, SIGNED, ...more],
  }));

/**
 * No further rows: a guarantee rests on a party and not on a thing, so THING is left out.
 */
const guarantees = securing('guarantee', GUARANTEE, ['保证合同', 'Guarantee'], ['保证人', 'Guarantor']);
const mortgages = securing('mortgage', MORTGAGE, ['抵押合同', 'Mortgage'], ['抵押人', 'Mortgagor'], THING);
const pledges = securing('pledge', PLEDGE, ['质押合同', 'Pledge'], ['出质人', 'Pledgor'], THING);

/** Leases and factoring have forms and texts of their own names, which say the same. */
const KINDS: readonly (readonly [family: 'lease' | 'factoring', company: string, person: string, kinds: Kind[]])[] = [
  ['lease', 'guaranteeContractGroup', 'guaranteeContractPerson', guarantees],
  ['lease', 'mortgageContactGroup', 'mortgageContactPerson', mortgages],
  ['lease', 'pledgeContractGroup', 'pledgeContractPerson', pledges],
  ['factoring', 'factorGuaranteeContractGroup', 'factorGuaranteeContractPerson', guarantees],
  ['factoring', 'factorMortgageContactGroup', 'factorMortgageContactPerson', mortgages],
  ['factoring', 'factorPledgeContractGroup', 'factorPledgeContractPerson', pledges],
];
/**
 * `at` is 0 for the company and 1 for the person, so its truth picks the code: the second of
 * `mortgages` becomes mortgageContactPerson for a lease and factorMortgageContactPerson for
 * factoring. Six entries with two kinds each make twelve. Both families share the same Kind
 * objects, so each is copied before family and code are added.
 */
const ALL = KINDS.flatMap(([family, company, person, kinds]) =>
  kinds.map((kind, at) => ({ ...kind, family, code: at ? person : company })),
);
const PURCHASE_TITLE: Title = ['买卖合同', 'Purchase'];

/**
 * All contracts below a main one lie in this one collection, whatever their form.
 */
const BELOW = 'contract_accessory_info';

/** Which contracts can stand below such a main contract. */
function possible(code: string, title: Title, main: string, family: 'lease' | 'factoring') {
  // A child belongs to its main contract by the id in mainContractUniqueId, the same link the
  // texts follow to print the main contract's number.
  const LINK = { collectionName: BELOW, relatedFieldName: 'content.formData.mainContractUniqueId' };
  // Only a lease has a purchase below it, since there the things have to be bought first. With the
  // six securing kinds of its family a lease comes to seven children and factoring to six.
  const children = [
    ...(family === 'lease' ? [['dealContract', PURCHASE_TITLE, LINK] as const] : []),
    ...ALL.filter((one) => one.family === family).map((one) => [one.code, one.title, LINK] as const),
  ];
  return relation(code, title, { code: main, collectionName: 'contract_main_info' }, children);
}

/**
 * One list for every kind, so some cells stay empty by nature: a purchase has no guaranteeAmount,
 * and a securing contract has no accessoryContractCount.
 */
const COLUMNS: FieldRow[] = [
  ['accessoryContractName', '合同名称', 'Contract', 'InputWidget', { isDefaultSearchLabel: true, ...apart }],
  ['accessoryCode', '合同编号', 'Contract no.', 'InputWidget', { width: 130, ...apart }],
  ['traderDisplay', '签约方', 'Signed by', 'InputWidget', { width: 240, ...apart }],
  ['guaranteeAmount', '担保金额', 'Secures', 'InputNumberWidget', { ...amount, width: 140, ...apart }],
  ['accessoryContractCount', '合同总价', 'Price', 'InputNumberWidget', { ...amount, width: 140, ...apart }],
  ['signDate', '签订日期', 'Signed on', 'DateWidget', { width: 110, ...apart }],
];

// ---------------------------------------------------------------- where it begins

const PROJECTS: FieldRow[] = [
  ['projectNo', '项目编号', 'Project no.', 'InputWidget', { width: 110 }],
  ['projectName', '项目名称', 'Project', 'InputWidget', { isDefaultSearchLabel: true }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { width: 240, ...apart }],
  ['amount', '融资金额', 'Financed', 'InputNumberWidget', { ...amount, width: 150 }],
  ['approveDate', '批准日期', 'Approved on', 'DateWidget', { width: 120 }],
];
/**
 * Leasing and factoring projects lie in different collections but are searched and shown alike, so
 * code, title and collection are all that differs.
 */
const projectsIn = (code: string, title: Title, collection: string) =>
  template(
    code,
    title,
    collection,
    list(PROJECTS, { search: ['projectNo', 'projectName', 'custName'], searchButtons: [START, SEARCH, RESET] }),
    contract,
  );

/**
 * Offers only the kinds that businessType of the chosen project includes. The record comes in
 * through refData, so the form relies on being opened from a project.
 */
const ONE_KIND: FieldRow[] = [
  [
    'businessType',
    '业务种类',
    'Kind of business',
    'RadioParamWidget',
    {
      paramCode: 'limitBusiness',
      must: true,
      colspan: 12,
      singleLine: true,
      optionFilter: '$func:context.props.refData.record.content.formData.businessType.includes(arg0.name)',
    },
  ],
];
/**
 * A copy of SAVE with other names on it; whatever else SAVE brings stays as it is.
 */
const BEGIN = { ...SAVE, btnName: '发起流程', enName: 'Start the process' };

/**
 * ALL is gone through twice, for the forms and for their texts. A text is called after its form
 * with 'Json' added, such as pledgeContractGroupJson for pledgeContractGroup. The two main
 * contracts and the purchase don't follow that pattern, so for them the link is the `form` option:
 * contractByLeasesJson belongs to dealContract. The direct lease and the leaseback have relations
 * of their own but share the form DirectContract and the same children; the two factoring
 * relations do likewise with factoringContract.
 */
export const examples = [
  template(
    'DirectContract',
    ['租赁合同', 'Lease contract'],
    'contract_main_info',
    mainForm(LEASE, [SAVE], 'principal', 'annualInterestRate'),
    contract,
  ),
  template(
    'factoringContract',
    ['保理合同', 'Factoring contract'],
    'contract_main_info',
    mainForm(FACTORING, [LATER, SAVE], 'principal', 'businessType'),
    contract,
  ),
  ...ALL.map(({ code, title, rows }) =>
    template(code, title, BELOW, { ...form(rows, [PREVIEW, SAVE]), uiSchema: {} }, contract),
  ),
  template(
    'dealContract',
    PURCHASE_TITLE,
    BELOW,
    form(PURCHASED, [{ ...PREVIEW, showExpression: "state.currentFormData.isByLeases != 'no'" }, SAVE]),
    contract,
  ),
  ...ALL.map(({ code, title, text }) => officeTemplate(`${code}Json`, title, text, { form: code })),
  officeTemplate('leaseContractJson', ['融资租赁合同', 'Lease contract'], LEASED, { form: 'DirectContract' }),
  officeTemplate('factoringContractJson', ['保理合同', 'Factoring contract'], FACTORED, { form: 'factoringContract' }),
  officeTemplate('contractByLeasesJson', PURCHASE_TITLE, PURCHASE, { form: 'dealContract' }),
  possible('DirectRelation', ['直租从合同', 'Contracts below a direct lease'], 'DirectContract', 'lease'),
  possible('DirectBackRelation', ['回租从合同', 'Contracts below a leaseback'], 'DirectContract', 'lease'),
  possible(
    'factoringDirectRelation',
    ['有追索权保理从合同', 'Contracts below factoring with recourse'],
    'factoringContract',
    'factoring',
  ),
  possible(
    'factoringDirectBackRelation',
    ['保理从合同', 'Contracts below factoring'],
    'factoringContract',
    'factoring',
  ),
  template('contractSubQuery', ['从合同', 'Sub-contracts'], BELOW, { ...sublist(COLUMNS), buttons: [] }, contract),
  template(
    'packagesToBuy',
    ['租赁物包', 'Packages of leased things'],
    'assets_lease_itempackage',
    sublist([['title', '租赁物包', 'Package', 'InputWidget', { isDefaultSearchLabel: true }]]),
    { serviceName: 'assets', category: 'lease' },
  ),
  projectsIn('projectsToLease', ['可签约的租赁项目', 'Leasing projects to sign'], 'project_basic_info_res'),
  projectsIn('projectsToFactor', ['可签约的保理项目', 'Factoring projects to sign'], 'projectFacting_basic_info_res'),
  template(
    'factoringContractKind',
    ['发起流程', 'Start a process'],
    'contract_main_info',
    form(ONE_KIND, [BEGIN]),
    contract,
  ),
];
