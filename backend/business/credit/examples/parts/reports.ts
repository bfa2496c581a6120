/**
 * The reports on limits: five forms, the longer ones with more to write. What the system fills in is only shown; the analyst's
 * own work has fields of its own.
 */
import {
  apart,
  type FieldRow,
  type FieldSet,
  fields,
  form,
  innerList,
  LATER,
  SAVE,
  template,
  together,
} from '@backend/exampleData/templates';
import type { Title } from '@backend/server/texts';
import type { DocumentSchema } from '@/admin/templates/types';
import { FILLED } from '@/business/credit/reporting/reportParts';

/**
 * For text that people write: the full width, and at most 2000 characters.
 */
const wide = { colspan: 12, maxLength: 2000 };
/**
 * The same width for what is only shown, where a limit on typing has no use.
 */
const long = { colspan: 12 };

/**
 * Displays a value without an input. With a paramCode among the options, the value is a code from
 * that list.
 */
const shown = (name: string, chinese: string, english: string, options: FieldRow[4] = {}): FieldRow => [
  name,
  chinese,
  english,
  'DisplayWidget',
  options,
];

/**
 * Text areas are voluntary unless "must" is passed; width and length are the same for all of them.
 */
const words = (name: string, chinese: string, english: string, must = false): FieldRow => [
  name,
  chinese,
  english,
  'TextAreaWidget',
  { must, ...wide },
];

/**
 * "as const" keeps the alignment as the literal 'right' instead of widening it to any string.
 * Where a column needs another width, that has to follow the spread.
 */
const amount = { precision: 2, align: 'right', width: 128, ...apart } as const;
/** Rows that the system makes are read anew; people write in their own. */
const inOwnRows = { editableInList: '$!row.content.formData.sysCreate' };

/** Rows that the system fills in. */
const table = (name: string, chinese: string, english: string, rows: readonly FieldRow[], options = {}): FieldRow =>
  innerList(name, chinese, english, rows, { disabled: true, ...options }, { hideOperationColumn: true });

/** Rows that people add to those of the system. */
const tableToWrite = (name: string, chinese: string, english: string, rows: readonly FieldRow[]): FieldRow => {
  // The mark travels with each row although nobody sees it, because inOwnRows reads it to decide
  // what may be edited. HIDDEN is declared further down, which works as long as this function is
  // first called after that line, as it is for OVERVIEWS.
  const madeBySystem: FieldRow = ['sysCreate', '系统生成', 'Made by the system', 'CheckboxWidget', HIDDEN];
  // Built from the rows without the mark, which keeps it out of the list: custName and role give {
  // custName: {}, role: {} }.
  const displayColumns = Object.fromEntries(rows.map(([column]) => [column, {}]));
  // No "disabled" here, other than in table, so that people can add rows. What they may change in
  // the system's rows is left to each column.
  return innerList(
    name,
    chinese,
    english,
    [...rows, madeBySystem],
    {},
    { displayColumns, hideOperationColumn: true, isButtonInPanel: false },
  );
};

/**
 * The expression is a string that is evaluated, hence 'false' in quotes. The field stays in the
 * form and keeps its value.
 */
const HIDDEN = { showExpression: 'false' };

/**
 * The choice is narrowed to records of type BP. Choosing one fills three fields of the row at
 * once, among them custEnglishName, which has no input of its own.
 */
const party = {
  serviceName: 'customer',
  queryCode: 'partyChoice',
  queryListProps: { initFormData: { custType: 'BP' } },
  mapValues: {
    custUniqueId: 'uniqueId',
    custName: 'content.formData.custName',
    custEnglishName: 'content.formData.custEnglishName',
  },
};

/**
 * The numbers run from old to new: 3 is the current rating, 1 the oldest. The columns show them
 * the other way round.
 */
const HISTORY: FieldRow[] = [
  shown('ratingHistory3', '当前评级', 'Rating', { width: 90, ...apart }),
  shown('ratingHistory2', '上次评级', 'Before', { width: 100, ...apart }),
  shown('ratingHistory1', '再上次评级', 'Earlier', { width: 100, ...apart }),
];

/**
 * Customer and role can be changed only where sysCreate isn't set, so in rows that people added.
 * All other columns are display only, in either sort of row.
 */
const ROLES: FieldRow[] = [
  ['custName', '客户', 'Customer', 'QueryListPopupWidget', { must: true, width: 220, ...party, ...inOwnRows }],
  shown('custEnglishName', '英文名称', 'English name', { width: 180, ...apart }),
  [
    'role',
    '角色',
    'Role',
    'SelectParamWidget',
    { must: true, paramCode: 'custRole', width: 120, ...inOwnRows, ...apart },
  ],
  shown('owner', '股东', 'Owners', { width: 180, ...apart }),
  shown('isicDesc', '行业', 'Industry', { width: 120, ...apart }),
  shown('foundation', '成立日期', 'Founded on', { width: 110, ...apart }),
  ...HISTORY,
];

/**
 * The group has the same rating columns as the parties, but nothing in it can be edited.
 */
const GROUP: FieldRow[] = [shown('custName', '集团', 'Group'), ...HISTORY];

/**
 * The new limit is shown and never typed. Obligor, kind and both amounts are locked in the
 * system's rows, whereas the longest term lacks that lock. The data source is asked for anew each
 * time.
 */
const OVERVIEW: FieldRow[] = [
  [
    'obligor',
    '债务人',
    'Obligor',
    'SelectDataTreeWidget',
    {
      must: true,
      width: 216,
      ...inOwnRows,
      getDataSource: '$refData.getObligorDataSource',
      isHideSwitcher: true,
      isAlwaysGetDataSource: true,
      ...apart,
    },
  ],
  ['limitType', '类型', 'Kind', 'InputWidget', { width: 64, maxLength: 5, ...apart, ...inOwnRows }],
  ['existingLimits', '现有额度', 'Existing', 'InputNumberWidget', { ...amount, ...inOwnRows }],
  ['limitChange', '本次变动', 'Change', 'InputNumberWidget', { ...amount, ...inOwnRows }],
  shown('newLimits', '新额度', 'New', amount),
  ['maxMatunity', '最长期限', 'Longest term', 'InputWidget', { width: 96, ...apart }],
];

/**
 * One row for each kind of limit, which is why the column headed as the sum holds limitType.
 */
const TOTALS: FieldRow[] = [
  shown('limitType', '合计', 'Sum'),
  shown('existing', '现有额度', 'Existing', amount),
  shown('change', '本次变动', 'Change', amount),
  shown('new', '新额度', 'New', amount),
];

/**
 * The width of the share comes after the spread and so replaces the 128 of amount with 120.
 */
const OWNERS: FieldRow[] = [
  shown('custShareholderName', '股东', 'Owner'),
  shown('investorType', '类型', 'Kind', { paramCode: 'investorType', width: 110, ...apart }),
  shown('shareholdingRatio', '持股比例（%）', 'Share (%)', { ...amount, width: 120 }),
  shown('receivableCapital', '认缴资本（千元）', 'Capital (1,000)', amount),
];

/**
 * personalAssets holds a code from the list assetType; the other columns are plain text.
 */
const ASSETS: FieldRow[] = [
  shown('owner', '实际控制人', 'Controlled by', { width: 100 }),
  shown('personalAssets', '资产', 'Asset', { paramCode: 'assetType', width: 110, ...apart }),
  shown('address', '地址', 'Address', { width: 280, ...apart }),
  shown('area', '所在地', 'Place', { width: 80, ...apart }),
  shown('mortgaged', '抵押情况', 'Mortgaged', { width: 110, ...apart }),
];

/** The years stand in the headings, which come with the figures. */
const figures = (years: number): FieldRow[] => [
  shown('subject', '项目（千元）', 'In thousand yuan', { paramCode: 'reportFigure' }),
  ...Array.from({ length: years }, (_, at) => shown(`year${at}`, `第${at + 1}年`, `Year ${at + 1}`, amount)),
  shown('latest', '最新一期', 'Latest', amount),
];

/**
 * The document made from a report prints these two fields by the same names, so renaming one means
 * changing its text, too.
 */
const GUARANTORS: FieldRow[] = [
  shown('guaranteeProvidedBy', '担保方', 'Given by', { width: 260 }),
  shown('guaranteeType', '担保方式', 'Kind', { paramCode: 'reportGuarantee', width: 160, ...apart }),
];

/** Requests show these, too. */
export const known = {
  owners: table('shareholderList', '股东', 'Owners', OWNERS),
  assets: table('actualControllerList', '实际控制人资产', 'Assets of the person in control', ASSETS),
  // Inside, "figures" is the function above and not this property. Three years give five columns:
  // the subject, year0 to year2 and the latest period.
  figures: (years: number) => table('financialReports', '财务数据', 'Figures', figures(years)),
  guarantors: table('guarantorList', '担保方', 'Given by', GUARANTORS),
};

/**
 * The answer is a code from the list custYesNo. Explanations have a separate field next to it.
 */
const finding = (flag: string, chinese: string, english: string): FieldRow =>
  shown(flag, chinese, english, { paramCode: 'custYesNo' });

/**
 * One form as data. schemaOf reads the flags and the years, and everything else is the same for
 * all forms.
 */
interface Kind {
  /**
   * Reports are stored under this code, and the texts of the documents refer to it.
   */
  code: string;
  /**
   * A Chinese and an English title.
   */
  title: Title;
  /**
   * Changes the first page, names the list of parties differently and drops the words on the
   * market. Either true or left out, never false.
   */
  isShort?: true;
  /**
   * Adds words on departments and beds, and asks for the standards of hospitals instead of the
   * general ones.
   */
  isHospital?: true;
  /** The largest limits are looked at over four years. */
  years: number;
}

/**
 * yearList and latestPeriod are hidden but must be there, as the table of figures and the printed
 * report take their headings from them. yearList needs the type "array" in the sixth place. The
 * short form has two fields where the others have three; "as const" keeps these rows tuples, which
 * a FieldRow requires, instead of arrays of strings.
 */
const first = ({ isShort }: Kind): FieldRow[] => [
  // The years of the figures, for headings.
  ['yearList', '年份', 'Years', 'DisplayWidget', HIDDEN, { type: 'array' }],
  ['latestPeriod', '最新一期', 'Latest', 'DisplayWidget', HIDDEN],
  shown('dateOfRequest', '申请日期', 'Date of request'),
  shown('application', '申请类型', 'Application', { paramCode: 'reportApplication' }),
  shown('groupSince', '客户起始', 'Customer since'),
  shown('typeOfContract', '合同类型', 'Type of contract'),
  shown('introducerEnName', '介绍人', 'Introducer'),
  shown('yearRate', '年利率', 'Interest rate'),
  ...(isShort
    ? ([
        ['operatingCompany', '经营公司', 'Operating company'],
        ['nextDate', '下次复审', 'Next review'],
      ] as const)
    : ([
        ['division', '部门', 'Division'],
        ['srCode', 'SR 编号', 'SR code'],
        ['dateNextReview', '下次复审', 'Next review'],
      ] as const)),
  ['productMix', '产品组合', 'Product mix'],
  ['businessUnit', '业务单元', 'Business unit', 'SelectParamWidget', { paramCode: 'businessUnit' }],
  ['categoryFirst', '一级类别', 'Category'],
  ['categoryLast', '末级类别', 'Subcategory'],
];

/**
 * All but the last field come from the system. The condition that shows them for addenda only
 * isn't here: schemaOf adds it to every row.
 */
const AMENDMENT: FieldRow[] = [
  shown('addendumNumber', '修正次数', 'Addendum no.'),
  shown('adjustInfo', '修正内容', 'What is amended', long),
  shown('dealBackgroundInfo', '原批准情况', 'Approved before', long),
  shown('overdueInfo', '还款情况', 'Payments', long),
  shown('majorInfo', '重大事项', 'Major events', long),
  words('addendumWords', '修正意见', 'What speaks for it', true),
];

/**
 * The list has another name in the short form, and the printed report must ask for the same one.
 * Both are edited alike; only the group's ratings can't be changed.
 */
const parties = ({ isShort }: Kind): FieldRow[] => [
  shown('currentRating', '当前评级', 'Rating', long),
  shown('companyNature', '主体性质', 'Nature', { colspan: 8 }),
  shown('NurelNo', '集团主数据编号', 'Master number'),
  tableToWrite(isShort ? 'obligorRatingHistory' : 'roleInfoList', '相关方', 'Parties', ROLES),
  table('groupRatingHistory', '集团评级', 'Ratings of the group', GROUP),
];

/**
 * People can add rows to the first list, while the sums below it are for reading only. It doesn't
 * depend on the kind of report, so all forms share these rows.
 */
const OVERVIEWS: FieldRow[] = [
  tableToWrite('limitOverviewList', '额度明细', 'Limits', OVERVIEW),
  table('limitTypeList', '额度合计', 'Sums', TOTALS),
  shown('sameControlGuaAmt', '集团内担保额度', 'Guaranteed within the same control', {
    precision: 2,
    colspan: 8,
  }),
];

/**
 * Nothing in this section can be typed. Each yes-or-no answer with an explanation is followed by
 * its text.
 */
const COMPLIANCE: FieldRow[] = [
  shown('personDisplay', '检查的个人', 'Persons checked', long),
  finding('argus', 'ARGUS 命中', 'Found in ARGUS'),
  shown('argusText', 'ARGUS 说明', 'What ARGUS says', { colspan: 8 }),
  finding('legalCase', '涉诉', 'Legal cases'),
  shown('legalCaseText', '涉诉说明', 'About the cases', { colspan: 8 }),
  shown('findings', '检查结论', 'Findings', long),
  shown('resolution', '处理情况', 'Resolution', long),
  finding('isDisapproved', '合规异议', 'Objection'),
  shown('suggestion', '合规建议', 'Suggestion', { colspan: 8 }),
  shown('decision', '最终决定', 'Decision', long),
];

/**
 * The list of guarantors is the same object that requests show. Only the assessment at the end is
 * written by the analyst, and it may stay empty.
 */
const SECURITY: FieldRow[] = [
  shown('otherCollateral', '担保种类', 'Kinds of security'),
  shown('fundingToEnDisplay', '收款方', 'Paid to', { colspan: 8 }),
  shown('manufacturer', '设备厂商', 'Manufacturers', long),
  known.guarantors,
  words('securityWords', '担保评价', 'What it is worth'),
];

/**
 * With 0 or no number at all the comparison is false, so a first report doesn't show the addendum.
 */
const isAddendum = { showExpression: 'rootFormData.addendumNumber > 0' };

/** The sections in their order; all but the first and the addendum are numbered. */
function schemaOf(kind: Kind): DocumentSchema {
  // "kind" is also passed on whole, to the helpers that choose fields by it.
  const { isShort, isHospital, years } = kind;
  // The numbers in the headings come from the position in this list, so a section put in between
  // shifts all later ones. Sections stay in place for every kind; only fields within them vary,
  // which keeps the numbers equal across the five forms.
  const numbered: [title: Title, rows: FieldRow[]][] = [
    [['集团、客户与评级', 'Group, customer and rating'], parties(kind)],
    [['额度总览', 'Limit overview'], OVERVIEWS],
    [
      ['股东', 'Owners'],
      [known.owners, known.assets],
    ],
    [
      ['财务数据', 'Figures'],
      [known.figures(years), words('finances', '财务状况', 'Finances', true)],
    ],
    [['合规检查', 'Compliance'], COMPLIANCE],
    [
      ['风控条件', 'Conditions'],
      [['riskConditionList', '风控条件', 'Conditions', 'RiskConditionsWidget', long, { type: 'array' }]],
    ],
    [['担保情况', 'Security'], SECURITY],
    [
      ['经营情况', 'Business'],
      [
        words('operations', '业务概况', 'What it does', true),
        ...(isHospital ? [words('hospitalWords', '科室与床位', 'Departments and beds')] : []),
        ...(isShort ? [] : [words('marketWords', '行业与竞争', 'Market and competitors')]),
      ],
    ],
    [['还款来源', 'Source of repayment'], [words('repayment', '还款能力', 'What pays for it', true)]],
    [['主要风险', 'Main risks'], [words('risks', '风险与应对', 'Risks and answers', true)]],
    [
      ['准入标准', 'Standards'],
      [
        [
          'standards',
          '准入标准',
          'Standards',
          'AdmittanceCheckWidget',
          { code: isHospital ? 'hospitalStandards' : 'creditStandards', serviceName: 'credit', ...long },
          { type: 'array' },
        ],
      ],
    ],
  ];
  // The amendment rows are copied with the condition added, which leaves AMENDMENT itself
  // unchanged. The copy takes five elements, enough for these rows, as none has a sixth. Numbering
  // starts at "at + 1": the section at 0 becomes "1、" in Chinese and "1. " in English.
  const sections: FieldSet[] = [
    fields(first(kind), { group: ['首页信息', 'First page'] }),
    fields(
      AMENDMENT.map(([name, chinese, english, widget, options]) => [
        name,
        chinese,
        english,
        widget,
        { ...options, ...isAddendum },
      ]),
      { group: ['修正内容', 'Addendum'] },
    ),
    ...numbered.map(([[chinese, english], rows], at) =>
      fields(rows, { group: [`${at + 1}、${chinese}`, `${at + 1}. ${english}`] }),
    ),
  ];
  // Turns the names in FILLED into entries such as { name: { alwaysRefresh: true } }. A new field
  // that the system fills has to be named there to be marked for refreshing. The analyst's words
  // would lose what was written if they were overwritten in the same way.
  return {
    type: 'object',
    ...together(...sections),
    buttons: [LATER, SAVE],
    refreshField: Object.fromEntries(FILLED.map((name) => [name, { alwaysRefresh: true }])),
  };
}

/**
 * The limits on the amount stand in the titles only; nothing here compares them. Up to 30 million
 * three years are shown, above that four. The short form makes no difference between hospitals and
 * others.
 */
const KINDS: readonly Kind[] = [
  {
    code: 'CreditReportLessFourM',
    title: ['授信报告（额度<=400万）', 'Credit report (up to 4 million)'],
    isShort: true,
    years: 3,
  },
  {
    code: 'CreditReportHC',
    title: ['医院授信报告（400万<额度<=3000万）', 'Credit report, hospitals (up to 30 million)'],
    isHospital: true,
    years: 3,
  },
  {
    code: 'CreditReportHC1',
    title: ['医院授信报告（额度>3000万）', 'Credit report, hospitals (above 30 million)'],
    isHospital: true,
    years: 4,
  },
  {
    code: 'CreditReportNoHC',
    title: ['非医院授信报告（400万<额度<=3000万）', 'Credit report, others (up to 30 million)'],
    years: 3,
  },
  {
    code: 'CreditReportNoHC1',
    title: ['非医院授信报告（额度>3000万）', 'Credit report, others (above 30 million)'],
    years: 4,
  },
];

/**
 * Shared by the report forms and both sets of standards.
 */
const credit = { serviceName: 'credit', category: 'credit' };

/** Which answers pass: "1" is yes, "0" no, "2" that it doesn't apply. */
const standard = (name: string, chinese: string, english: string, access: string): FieldRow => [
  name,
  chinese,
  english,
  'AdmittanceStandardWidget',
  { paramCode: 'throughCondition', access },
];

/**
 * What passes depends on how the question is put: being in business passes with "1", but a debt
 * ratio above 80 % passes with "0". A reworded question may need its access turned round. The list
 * of answers is a string, not an array.
 */
const STANDARDS: FieldRow[] = [
  standard('operating', '成立满三年且持续经营', 'In business for three years', '[1]'),
  standard('profitable', '最近两年至少一年盈利', 'Profit in one of the last two years', '[1]'),
  standard('indebted', '资产负债率高于 80%', 'Debt ratio above 80 %', '[0]'),
  standard(
    'overdue',
    '近一年在本公司或其他金融机构有超过 30 天的逾期',
    'Late by more than 30 days within a year',
    '[0]',
  ),
  standard('sued', '存在可能影响还款的重大诉讼或被执行记录', 'Lawsuits that endanger the repayment', '[0]'),
];

/**
 * These come before the general standards, which hospitals have to meet as well. "[1, 2]" also
 * lets a hospital pass to which the health insurance doesn't apply.
 */
const HOSPITAL_STANDARDS: FieldRow[] = [
  standard('licensed', '医疗机构执业许可证在有效期内', 'Licence in force', '[1]'),
  standard('insured', '医保定点资格有效', 'Accepted by the health insurance', '[1, 2]'),
];

/**
 * The five reports share one collection and differ by their code. The codes of the two sets of
 * standards must be those that schemaOf hands to the AdmittanceCheckWidget, or a report would ask
 * for standards that aren't there.
 */
export const reports = [
  ...KINDS.map((kind) => template(kind.code, kind.title, 'limit_credit_report', schemaOf(kind), credit)),
  template('creditStandards', ['授信准入标准', 'Standards of admittance'], '', form(STANDARDS, []), credit),
  template(
    'hospitalStandards',
    ['医院授信准入标准', 'Standards of admittance, hospitals'],
    '',
    form([...HOSPITAL_STANDARDS, ...STANDARDS], []),
    credit,
  ),
];
