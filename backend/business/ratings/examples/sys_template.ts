/** The forms on which customers are rated: one for each kind of rating. */
import params from '@backend/admin/examples/params/pm_param.json';
import {
  ADD,
  apart,
  type FieldRow,
  type FieldSet,
  fields,
  form,
  innerList,
  list,
  officeTemplate,
  RESET,
  SAVE,
  SEARCH,
  template,
  together,
} from '@backend/exampleData/templates';
import { type Title, text } from '@backend/server/texts';

const amount = { precision: 2, disabled: true };
/**
 * Spread into the fields that choose among the obligor grades, so that they all take their choices
 * from one parameter; each field adds its own `must`, `disabled` or width.
 */
const grade = { paramCode: 'obligorRating' };
const wide = { colspan: 12, maxLength: 2000 };

/**
 * Each field of this group is disabled, so a form that needs one of these values has to be given
 * it and cannot wait for it to be typed in.
 */
const CUSTOMER = fields(
  [
    ['custName', '客户名称', 'Customer', 'InputWidget', { disabled: true }],
    [
      'ratingTemplate',
      '评级类型',
      'Kind of rating',
      'SelectParamWidget',
      { paramCode: 'ratingTemplate', disabled: true },
    ],
    ['groupName', '所属集团', 'Group', 'InputWidget', { disabled: true }],
    ['customerSince', '合作起始', 'Customer since', 'InputWidget', { disabled: true }],
    ['requestedLimit', '申请额度', 'Limit asked for', 'InputNumberWidget', amount],
  ],
  { group: ['客户', 'Customer'] },
);

/**
 * `ratingDate` and `ratingResult` are also names of fields in RESULT. Here they belong to the rows
 * of `custRatingList`, so the two do not meet, and the date is shown as plain text rather than
 * picked.
 */
const HISTORY = fields(
  [
    innerList(
      'custRatingList',
      '历次评级',
      'Former ratings',
      [
        ['ratingDate', '评级月份', 'Month', 'InputWidget', { width: 130, ...apart }],
        ['ratingResult', '评级结果', 'Rating', 'SelectParamWidget', { ...grade, ...apart }],
        ['nextReviewDate', '下次复评日期', 'Next review', 'DateWidget', { width: 130, ...apart }],
      ],
      { disabled: true },
    ),
  ],
  { group: ['历次评级', 'Former ratings'] },
);

/**
 * What the person who rates enters. `approveRating` reads `ratingResult`, `ratingDate` and
 * `dateNextReview` by these very names, and the report prints the first two and `comments`, so a
 * name changed here has to change there too. The months to the review are whole and start at 12.
 * The approver is picked from the three roles that the last station of the approval process also
 * lists.
 */
const RESULT = fields(
  [
    ['ratingResult', '评级结果', 'Rating', 'SelectParamWidget', { must: true, ...grade }],
    ['ratingDate', '评级日期', 'Rated on', 'DateWidget', { must: true }],
    [
      'dateNextReview',
      '复评周期（月）',
      'Months to the review',
      'InputNumberWidget',
      { precision: 0, defaultValue: 12 },
    ],
    [
      'RtngAuthHolderId',
      '评级审批人',
      'Approved by',
      'SelectUserFromRoleWidget',
      { must: true, roleCode: ['CRO', 'CFO', 'CEO'] },
      { type: 'array' },
    ],
    ['comments', '评级说明', 'Comments', 'TextAreaWidget', { must: true, ...wide }],
  ],
  { group: ['评级', 'Rating'] },
);

/**
 * Takes the decimals and the width first and returns a maker of number fields, so that a row needs
 * only its name and two titles: `figure('revenues', …)` gives an `InputNumberWidget` with two
 * decimals and a width of 120.
 */
const numbers =
  (precision: number, width: number) =>
  (name: string, chinese: string, english: string): FieldRow => [
    name,
    chinese,
    english,
    'InputNumberWidget',
    { precision, width, ...apart },
  ];
const figure = numbers(2, 120);
const count = numbers(0, 110);
const inDays = numbers(0, 100);

/** The figures of the last three years and their average, in thousand yuan. */
const years = (...more: readonly FieldRow[]): FieldRow =>
  innerList(
    'ratingSubstantiation',
    '财务数据（千元）',
    'Figures (thousand yuan)',
    [
      ['year', '年度', 'Year', 'InputWidget', { width: 90, ...apart }],
      figure('revenues', '营业收入', 'Revenues'),
      figure('FFO', '经营资金', 'FFO'),
      figure('totalDebt', '总债务', 'Total debt'),
      figure('FFODTotalDebt', '经营资金/总债务', 'FFO / debt'),
      ...more,
    ],
    { disabled: true },
  );
/**
 * Handed to `years` for distributors and manufacturers, where these columns follow the ratio of
 * FFO to debt, the last of the fixed ones.
 */
const days: readonly FieldRow[] = [
  inDays('ARDays', '应收天数', 'AR days'),
  inDays('inventoryDays', '存货天数', 'Inventory days'),
  inDays('APDays', '应付天数', 'AP days'),
];
/**
 * The formulas of the distributor scorecard refer to `size`, `debt` and `yearsInBusiness` by name,
 * so these fields cannot be renamed alone.
 */
const SIZE: FieldRow = ['size', '规模（千元）', 'Size (thousand)', 'InputNumberWidget', { precision: 2 }];
/**
 * Four decimals, to which the scorecard rounds as well. Its limits are 0.1 and 0.2: with two
 * decimals, 0.0996 would become 0.10 and earn 18 points instead of 8.
 */
const DEBT: FieldRow = ['debt', '偿债能力', 'Debt coverage', 'InputNumberWidget', { precision: 4 }];
/**
 * Shown for comparison on the forms for public hospitals and distributors, and not open to change
 * there.
 */
const GROUP_RATING: FieldRow = [
  'groupRating',
  '集团评级',
  "Group's rating",
  'SelectParamWidget',
  { ...grade, disabled: true },
];

/**
 * Empty if the parameters hold no `obligorRating`, so that loading goes on and the interim rating
 * merely has nothing to choose from. That field stores the `shortName` of a grade; where a grade
 * has no `enName`, the `shortName` serves as its English title too.
 */
const grades: readonly { shortName: string; enName?: string }[] =
  params.find(({ typeName }) => typeName === 'obligorRating')?.items ?? [];

/** The longest grade says what it stands for. */
const PAST = { paramCode: 'obligorRating', width: 180, ...apart };
/** Side by side, the newest at the end. */
const pastRatings = (name: string, chinese: string, english: string): FieldRow =>
  innerList(
    name,
    chinese,
    english,
    [
      ['ratingHistory1', '前两次', 'Two before', 'DisplayWidget', PAST],
      ['ratingHistory2', '上一次', 'The one before', 'DisplayWidget', PAST],
      ['ratingHistory3', '最近一次', 'The last', 'DisplayWidget', PAST],
    ],
    { disabled: true },
    { hideOperationColumn: true },
  );

/**
 * An entry makes a form: the key becomes the code of the template, and the rows become its group
 * of grounds. An empty list still makes a form. REPORTS points to these keys as well, so a renamed
 * form has to be renamed there.
 */
const GROUNDS: Record<string, readonly FieldRow[]> = {
  RatingReportPublicHospital: [
    ['obligorsInfo', '债务人信息', 'Obligor', 'TextAreaWidget', wide],
    GROUP_RATING,
    [
      'interimResult',
      '初步评级',
      'Interim rating',
      'SelectWidget',
      { must: true },
      {
        enum: grades.map(({ shortName }) => shortName),
        enumNames: grades.map(({ shortName, enName }) => text([shortName, enName ?? shortName])),
      },
    ],
    innerList('customerAndRating', '外部评级', 'External ratings', [
      ['creditBureauRatingAgency', '评级机构', 'Agency', 'InputWidget', { width: 240, ...apart }],
      ['ratingHistory1', '前年', 'Two years ago', 'InputWidget', apart],
      ['ratingHistory2', '去年', 'Last year', 'InputWidget', apart],
      ['ratingHistory3', '当前', 'Now', 'InputWidget', apart],
    ]),
  ],
  RatingReportPrivateHospital: [
    years(count('openBeds', '开放床位', 'Beds'), count('outpatients', '门急诊人次', 'Outpatients')),
    SIZE,
    DEBT,
    count('openBeds', '开放床位', 'Beds'),
  ],
  RatingReportQuorlenDistributor: [
    ['shareholderStructure', '股权结构', 'Owners', 'TextAreaWidget', wide],
    ['shortDescriptionOfMainBusiness', '主营业务', 'Main business', 'TextAreaWidget', wide],
    ['DXYear', '授权经销起始日', 'Authorised since', 'DateWidget'],
    years(...days, count('sellVolume', '销量（万元）', 'Sales (10,000)')),
    SIZE,
    DEBT,
    count('yearsInBusiness', '经营年限', 'Years in business'),
    [
      'ratingInput',
      '评级表',
      'Scorecard',
      'RatingWidget',
      { ratingCode: 'distributor', colspan: 12 },
      { type: 'object' },
    ],
    GROUP_RATING,
  ],
  RatingReportManufacturer: [
    years(...days),
    SIZE,
    DEBT,
    ['dependencies', '最大客户占比（%）', 'Largest buyer %', 'InputNumberWidget', { precision: 2 }],
  ],
  RatingReportExpressRating: [
    ['existLimit', '客户类型', 'Customer', 'SelectParamWidget', { paramCode: 'existLimit', disabled: true }],
    ['existLimitTime', '首次授信日期', 'First limit', 'InputWidget', { disabled: true }],
    pastRatings('obligorRatingHistory', '客户近三次评级', 'Its last three ratings'),
    pastRatings('groupRatingHistory', '集团近三次评级', "Its group's last three ratings"),
  ],
  ratingGroup: [],
  RatingReportNR: [],
};

/**
 * Keyed like GROUNDS, so a new form needs an entry in both. Without one here, its code is shown as
 * its title.
 */
const TITLES: Record<string, Title> = {
  RatingReportPublicHospital: ['公立医院评级', 'Rating of a public hospital'],
  RatingReportPrivateHospital: ['民营医院评级', 'Rating of a private hospital'],
  RatingReportQuorlenDistributor: ['经销商评级', 'Rating of a distributor'],
  RatingReportManufacturer: ['制造商评级', 'Rating of a manufacturer'],
  RatingReportExpressRating: ['快速评级', 'Express rating'],
  ratingGroup: ['集团评级', 'Rating of the group'],
  RatingReportNR: ['评级复核', 'Review of the rating'],
};

// Without its spaces, the year would be that in which the examples are loaded.
const REPORT = `
# 客户评级报告
客户：{custName}
## 一、评级结果
评级：{ratingResult}
评级日期：{ratingDate}
申请额度：{requestedLimit}
## 二、财务数据
| 年度 | 营业收入 | 经营资金 | 总债务 |
| {#ratingSubstantiation}{ year } | {revenues} | {FFO} | {totalDebt}{/ratingSubstantiation} |
## 三、评级说明
{comments}
## 四、客户经理意见
请填写。
`;

/** By the codes of their templates, the forms whose ratings they tell of. */
const REPORTS = {
  ManufacturerRating: 'RatingReportManufacturer',
  PublicHospitalsRating: 'RatingReportPublicHospital',
  QuorlenDistributor: 'RatingReportQuorlenDistributor',
  PrivateHospitalsRating: 'RatingReportPrivateHospital',
  ExpressRating: 'RatingReportExpressRating',
};

/**
 * The list of scorecards finds its columns inside the stored content: `at('ratingName')` points to
 * `content.reportInfo.ratingName`, which is where the example scorecard keeps its name.
 */
const at = (name: string) => ({ fieldLocation: `content.reportInfo.${name}`, ...apart });
/**
 * The code is required because a scorecard is looked up by it: the distributor form names
 * `distributor`, and the stored query compares that with `reportInfo.ratingCode` and takes one
 * match. Rows and columns are counted without decimals.
 */
const SCORECARD: FieldRow[] = [
  ['ratingCode', '评级代码', 'Code', 'InputWidget', { must: true }],
  ['ratingName', '评级名称', 'Name', 'InputWidget', { must: true }],
  count('rowFrom', '起始行', 'First row'),
  count('rowTo', '结束行', 'Last row'),
  count('columnFrom', '起始列', 'First column'),
  count('columnTo', '结束列', 'Last column'),
];
const SCORECARDS: FieldRow[] = [
  ['ratingName', '评级名称', 'Name', 'InputWidget', { ...at('ratingName'), width: 280 }],
  ['ratingCode', '评级代码', 'Code', 'InputWidget', { ...at('ratingCode'), width: 160 }],
];

/**
 * Two templates for the scorecards come first, then the seven rating forms, then five reports that
 * share one text. In the last callback `form` is the code of a rating form and hides the imported
 * function of that name, which therefore cannot be called there.
 */
export const examples = [
  template('UniRatingTemplateMainInfo', ['评级信息', 'Rating information'], 'uni_rating_template', form(SCORECARD, [])),
  template(
    'ratingTemplateQuery',
    ['评级模板', 'Rating templates'],
    'uni_rating_template',
    list(SCORECARDS, { search: ['ratingName'], searchButtons: [SEARCH, RESET], buttons: [ADD] }),
  ),
  ...Object.entries(GROUNDS).map(([code, rows]) => {
    // Without rows there is no group at all, rather than an empty one with a title: `ratingGroup`
    // and `RatingReportNR` go from the customer straight to the result.
    const grounds: FieldSet[] = rows.length ? [fields(rows, { group: ['评级依据', 'Grounds'] })] : [];
    // The groups are handed over in reading order: who is rated, on what grounds, with what
    // result, and what came before. `as const` keeps the type at the literal `'object'`, which
    // would otherwise widen to any string.
    const schema = { type: 'object' as const, ...together(CUSTOMER, ...grounds, RESULT, HISTORY), buttons: [SAVE] };
    // All the rating forms name the same collection, so one approval and one set of rules serve
    // every kind of rating.
    return template(code, TITLES[code] ?? code, 'customer_rating_info', schema, { serviceName: 'credit' });
  }),
  ...Object.entries(REPORTS).map(([code, form]) =>
    officeTemplate(code, ['客户评级报告', 'Rating report'], REPORT, { form }),
  ),
];
