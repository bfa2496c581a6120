/**
 * The companies and persons of the example world. Other records name them by id; every collection of theirs is written
 * from these tables.
 */

/** What a customer is to the firm; the codes of the parameter type `custRole`. */
export const ROLE = {
  debtor: '0',
  creditor: '1',
  guarantor: '2',
  mortgagor: '3',
  pledgor: '4',
  introducer: '5',
  groupMember: '6',
  groupHead: '7',
  ownController: '8',
} as const;

/** The codes of the business fields. */
const INDUSTRY = '0';
/**
 * The code decides which further field a row fills: the HEALTHCARE rows have `property`, the
 * TRANSPORT rows have `transport`, and those under INDUSTRY and ENERGY have neither.
 */
const HEALTHCARE = '1';
const ENERGY = '2';
/**
 * The codes leave a gap, as no company here has 3, so a further code cannot be found by counting
 * on.
 */
const TRANSPORT = '4';

/**
 * All rows that name this array share it, and `readonly` on the table does not reach into it.
 * Pushing to the `property` of one hospital would change the others too, so copy it before
 * altering it. The same goes for DEALER.
 */
const HOSPITAL = ['05'];
const DEALER = ['01'];

/** A grade and its age in days. */
type Rating = readonly [grade: string, age: number];

/**
 * One row of the table. Ages are positive numbers of days back from today, in `known`, in
 * `ratings` and in `before.until`, whereas `heldOn` takes days from today, which are negative for
 * the past. With `until` at 105, day -106 still gives the values in `before`, and day -105 gives
 * the present ones.
 */
export interface Company {
  /**
   * Must be unique among companies and persons together, because `partyOf` looks through both
   * tables with nothing but the id. `group` and the `customer` of a partner refer to it as well.
   */
  id: string;
  /**
   * The digits follow those of `id`: cust1001 has ZL001001.
   */
  number: string;
  name: string;
  english: string;
  creditCode: string;
  /**
   * Values of ROLE, and a row may have several. Belonging to a group shows in `group` instead:
   * cust1001 and cust1006 name cust1008 there but are marked as debtors only, while cust1008 has
   * the role `groupHead`.
   */
  roles: string[];
  businessUnit: string;
  property?: string[];
  /** Of hospitals, "1" is a public one. */
  classify?: string;
  transport?: string[];
  isic: string;
  /**
   * Each manager stays within one department: huangbo has the FACTORING rows, zhangwei and wutong
   * the LEASING ones. Change this field and `department` together.
   */
  manager: string;
  department: string;
  /**
   * The same six digits stand in `creditCode` from its third character on, as 320115 does for
   * cust1001, so a company that moves to another district here needs both changed.
   */
  location: string;
  address: string;
  /**
   * A fixed calendar day, which does not move along with today as the ages below do.
   */
  founded: string;
  /** In units of 10,000 yuan. */
  capital: number;
  scope: string;
  legalPerson: string;
  /**
   * Shares are percentages and add up to 100 in each row, such as 52 and 48 for cust1007. Holders
   * are given by name and not by id, so a company that is renamed must be renamed here too, in the
   * rows it has shares in.
   */
  shareholders: readonly (readonly [name: string, share: number])[];
  /**
   * The id may be that of a person or of a company, even of the company itself, as for cust1002.
   * The name is a second copy of what the table of that id says, and nothing compares the two.
   * Rows such as cust1003 have no controller, so expect undefined.
   */
  controller?: { id: string; name: string };
  /** The head of the group to which it belongs. */
  group?: string;
  /** The newest first. */
  ratings: readonly Rating[];
  /** How many days ago the firm got to know it. */
  known: number;
  /**
   * Fields that only some companies have. The type leaves keys and values open, so a misspelt key
   * compiles without complaint.
   */
  more?: Record<string, unknown>;
  /** What was different until its second version, and how many days ago that came. */
  before?: Pick<Company, 'shareholders' | 'capital'> & { until: number; header: Record<string, unknown> };
}

const LEASING = 'org-leasing';
const FACTORING = 'org-factoring';
/**
 * One object for the three companies of the group, cust1001, cust1006 and cust1008. Its id and
 * name repeat an entry of `persons` and have to agree with it.
 */
const SHEN = { id: 'person2001', name: '沈国华' };

/**
 * The rows depend on each other. cust1008 holds 80 percent of cust1001 and all of cust1006, and it
 * held all of cust1001 until 105 days ago. The capital of cust1001 rose from 6400 to 8000 at that
 * point: 6400 is 80 percent of 8000, and the 1600 added make up the new holder's 20. Change shares
 * and capital together to keep this true. `ratings` may be empty, as for cust1009 and cust1010, so
 * the first entry cannot be taken for granted.
 */
export const companies: readonly Company[] = [
  {
    id: 'cust1001',
    number: 'ZL001001',
    name: '江宁安和医院有限公司',
    english: 'Jiangning Anhe Hospital',
    creditCode: '91320115MA1K7R2D8K',
    roles: [ROLE.debtor],
    businessUnit: HEALTHCARE,
    property: HOSPITAL,
    classify: '2',
    isic: '8610',
    manager: 'zhangwei',
    department: LEASING,
    location: '320115',
    address: '南京市江宁区天元东路618号',
    founded: '2011-06-20',
    capital: 8000,
    scope: '综合医院医疗服务',
    legalPerson: '陆建平',
    shareholders: [
      ['南京安和医疗集团有限公司', 80],
      ['陆建平', 20],
    ],
    controller: SHEN,
    group: 'cust1008',
    ratings: [
      ['5', 105],
      ['6', 470],
      ['6', 835],
    ],
    known: 500,
    more: { hospitalLevel: '3', NurelNo: 'N700101' },
    before: {
      until: 105,
      capital: 6400,
      header: { registeredCapital: 6400, hospitalLevel: '4', officeAdd: '南京市江宁区东山街道金箔路88号' },
      shareholders: [['南京安和医疗集团有限公司', 100]],
    },
  },
  {
    id: 'cust1002',
    number: 'ZL001002',
    name: '广州云岭公共交通有限公司',
    english: 'Guangzhou Yunling Public Transport',
    creditCode: '91440106MA5C3T8N16',
    roles: [ROLE.debtor, ROLE.ownController],
    businessUnit: TRANSPORT,
    transport: ['0'],
    isic: '4921',
    manager: 'zhangwei',
    department: LEASING,
    location: '440106',
    address: '广州市天河区黄埔大道中152号',
    founded: '2008-03-12',
    capital: 15_000,
    scope: '城市公共汽车客运',
    legalPerson: '罗志明',
    shareholders: [['广州云岭交通投资有限公司', 100]],
    controller: { id: 'cust1002', name: '广州云岭公共交通有限公司' },
    ratings: [['6', 340]],
    known: 380,
    more: { NurelNo: 'N700102' },
  },
  {
    id: 'cust1003',
    number: 'ZL001003',
    name: '苏州澄明医疗器械有限公司',
    english: 'Suzhou Chengming Medical Devices',
    creditCode: '91320571MA2G6W4HX8',
    roles: [ROLE.debtor],
    businessUnit: HEALTHCARE,
    property: DEALER,
    isic: '4659',
    manager: 'huangbo',
    department: FACTORING,
    location: '320571',
    address: '苏州工业园区星湖街218号',
    founded: '2014-09-01',
    capital: 2000,
    scope: '医疗器械销售和售后服务',
    legalPerson: '方晓燕',
    shareholders: [
      ['方晓燕', 70],
      ['钱立新', 30],
    ],
    ratings: [
      ['7', 200],
      ['8', 560],
    ],
    known: 560,
    more: { NurelNo: 'N700103' },
  },
  {
    id: 'cust1004',
    number: 'ZL001004',
    name: '北京朗川医疗科技有限公司',
    english: 'Beijing Langchuan Medical Technology',
    creditCode: '91110108MA7B5E1P6X',
    roles: [ROLE.debtor, ROLE.introducer],
    businessUnit: HEALTHCARE,
    property: DEALER,
    isic: '4659',
    manager: 'huangbo',
    department: FACTORING,
    location: '110108',
    address: '北京市海淀区知春路76号',
    founded: '2018-01-15',
    capital: 1000,
    scope: '医疗设备销售和技术服务',
    legalPerson: '丁凯',
    shareholders: [
      ['丁凯', 60],
      ['白雪', 40],
    ],
    ratings: [['8', 60]],
    known: 120,
  },
  {
    id: 'cust1005',
    number: 'ZL001005',
    name: '南京远途冷链物流有限公司',
    english: 'Nanjing Yuantu Cold Chain Logistics',
    creditCode: '91320106MA3Q9L6T8B',
    roles: [ROLE.debtor],
    businessUnit: TRANSPORT,
    transport: ['2'],
    isic: '4923',
    manager: 'huangbo',
    department: FACTORING,
    location: '320106',
    address: '南京市鼓楼区中央路302号',
    founded: '2015-04-28',
    capital: 1200,
    scope: '冷藏货物道路运输',
    legalPerson: '孟强',
    shareholders: [['孟强', 100]],
    controller: { id: 'person2003', name: '孟强' },
    ratings: [
      ['20', 34],
      ['9', 375],
    ],
    known: 450,
    more: { collector: 'user-makai' },
  },
  {
    id: 'cust1006',
    number: 'ZL001006',
    name: '苏州安和妇儿医院有限公司',
    english: "Suzhou Anhe Women and Children's Hospital",
    creditCode: '91320505MA6D2N8K84',
    roles: [ROLE.debtor],
    businessUnit: HEALTHCARE,
    property: HOSPITAL,
    classify: '2',
    isic: '8610',
    manager: 'zhangwei',
    department: LEASING,
    location: '320505',
    address: '苏州市虎丘区狮山路88号',
    founded: '2017-11-08',
    capital: 5000,
    scope: '妇产科和儿科医疗服务',
    legalPerson: '周丽芳',
    shareholders: [['南京安和医疗集团有限公司', 100]],
    controller: SHEN,
    group: 'cust1008',
    ratings: [['NR', 470]],
    known: 500,
    more: { hospitalLevel: '4', NurelNo: 'N700106' },
  },
  {
    id: 'cust1007',
    number: 'ZL001007',
    name: '上海拓研医疗设备股份有限公司',
    english: 'Shanghai Tuoyan Medical Equipment',
    creditCode: '91310115MA1F4X7J40',
    roles: [ROLE.creditor, ROLE.introducer],
    businessUnit: INDUSTRY,
    isic: '3250',
    manager: 'huangbo',
    department: FACTORING,
    location: '310115',
    address: '上海市浦东新区张江路1066号',
    founded: '2005-08-18',
    capital: 30_000,
    scope: '影像和超声诊断设备制造',
    legalPerson: '顾明远',
    shareholders: [
      ['顾明远', 52],
      ['上海拓研投资合伙企业', 48],
    ],
    ratings: [['3', 300]],
    known: 520,
    more: { QuorlenSupplier: '1', isElecCust: '1', introducerState: '2' },
  },
  {
    id: 'cust1008',
    number: 'ZL001008',
    name: '南京安和医疗集团有限公司',
    english: 'Nanjing Anhe Medical Group',
    creditCode: '91320106MA8H1C5R8R',
    roles: [ROLE.guarantor, ROLE.pledgor, ROLE.groupHead],
    businessUnit: HEALTHCARE,
    property: HOSPITAL,
    classify: '2',
    isic: '8610',
    manager: 'zhangwei',
    department: LEASING,
    location: '320106',
    address: '南京市鼓楼区汉中路129号',
    founded: '2006-02-14',
    capital: 20_000,
    scope: '医院投资和管理',
    legalPerson: '沈国华',
    shareholders: [
      ['沈国华', 65],
      ['顾兰', 35],
    ],
    controller: SHEN,
    ratings: [
      ['4', 105],
      ['4', 470],
    ],
    known: 500,
    more: { NurelNo: 'N700108' },
  },
  {
    id: 'cust1009',
    number: 'ZL001009',
    name: '上海启衡新能源有限公司',
    english: 'Shanghai Qiheng New Energy',
    creditCode: '91310104MA4E7U3Q9R',
    roles: [ROLE.introducer],
    businessUnit: ENERGY,
    isic: '3510',
    manager: 'wutong',
    department: LEASING,
    location: '310104',
    address: '上海市徐汇区漕溪北路398号',
    founded: '2019-05-30',
    capital: 3000,
    scope: '分布式光伏电站建设和运营',
    legalPerson: '石磊',
    shareholders: [
      ['石磊', 55],
      ['启衡资本管理有限公司', 45],
    ],
    ratings: [],
    known: 30,
    more: { introducerState: '1' },
  },
  {
    id: 'cust1010',
    number: 'ZL001010',
    name: '南京市云溪医院',
    english: 'Nanjing Yunxi Hospital',
    creditCode: '12320106466207150J',
    roles: [ROLE.debtor],
    businessUnit: HEALTHCARE,
    property: HOSPITAL,
    classify: '1',
    isic: '8610',
    manager: 'wutong',
    department: LEASING,
    location: '320106',
    address: '南京市鼓楼区云溪路16号',
    founded: '1998-10-01',
    capital: 12_000,
    scope: '综合医院医疗服务',
    legalPerson: '许文彬',
    shareholders: [['南京市卫生健康委员会', 100]],
    ratings: [],
    known: 75,
    more: { hospitalLevel: '1' },
  },
  {
    id: 'cust1011',
    number: 'ZL001011',
    name: '北京净路环卫服务有限公司',
    english: 'Beijing Jinglu Sanitation Services',
    creditCode: '91110105MA5T8J2G10',
    roles: [ROLE.debtor, ROLE.guarantor],
    businessUnit: TRANSPORT,
    transport: ['1'],
    isic: '3811',
    manager: 'zhoumin',
    department: 'org-division',
    location: '110105',
    address: '北京市朝阳区广渠路27号',
    founded: '2012-12-05',
    capital: 800,
    scope: '道路清扫和垃圾清运',
    legalPerson: '郑凯',
    shareholders: [['郑凯', 100]],
    ratings: [['22', 600]],
    known: 980,
    more: { prohibitedRelationship: '1', relationshipProhibitedReason: '长期拖欠租金，法院判决后仍未履行' },
  },
];

/**
 * `as const` keeps the literal values as types and makes the entries readonly. Persons have no
 * shareholders, ratings or capital, so code that handles both kinds can read only the fields they
 * share. `known` agrees with the companies a person controls: 500 days for person2001 and the
 * group, 450 for person2003 and cust1005.
 */
export const persons = [
  {
    id: 'person2001',
    number: 'NP002001',
    name: '沈国华',
    english: 'Shen Guohua',
    identity: '320199196804123516',
    roles: [ROLE.guarantor, ROLE.mortgagor],
    manager: 'zhangwei',
    location: '320106',
    address: '南京市鼓楼区北京西路60号',
    telephone: '13900002001',
    known: 500,
  },
  {
    id: 'person2002',
    number: 'NP002002',
    name: '顾兰',
    english: 'Gu Lan',
    identity: '320199197009254626',
    roles: [ROLE.guarantor],
    manager: 'zhangwei',
    location: '320106',
    address: '南京市鼓楼区北京西路60号',
    telephone: '13900002002',
    known: 500,
  },
  {
    id: 'person2003',
    number: 'NP002003',
    name: '孟强',
    english: 'Meng Qiang',
    identity: '32019919790603173X',
    roles: [ROLE.guarantor],
    manager: 'huangbo',
    location: '320106',
    address: '南京市鼓楼区湖南路11号',
    telephone: '13900002003',
    known: 450,
  },
] as const;

/** Who signs in for a customer. */
export const partners = [
  { username: 'partner', customer: 'cust1003', isFrozen: false },
  { username: 'BP1001', customer: 'cust1001', isFrozen: false },
  { username: 'BP1011', customer: 'cust1011', isFrozen: true },
] as const;

/** Account managers stand in for each other. */
export const standInOf = (manager: string): string =>
  ({ zhangwei: 'huangbo', huangbo: 'zhangwei' })[manager] ?? 'zhangwei';

/**
 * Looks among the companies only, so the id of a person throws just as an unknown one does;
 * `partyOf` takes both kinds.
 */
export function companyOf(id: string): Company {
  const found = companies.find((one) => one.id === id);
  // Without this, a mistyped id would travel on as undefined and fail only later, where some field
  // is read, with no hint of which id was wrong.
  if (!found) throw new Error(`there is no customer "${id}"`);
  return found;
}

/** Whose a company was on a day, as days from today. */
export const heldOn = (company: Company, on: number): Pick<Company, 'shareholders' | 'capital'> =>
  company.before && on < -company.before.until ? company.before : company;

/**
 * Persons come first because their search gives undefined when nothing fits, which lets `??` go on
 * to the companies. `companyOf` must stay last, as it throws instead: cust1008 passes through to
 * it and is found, while an id in neither table ends in its error. The result is therefore never
 * undefined.
 */
const partyOf = (id: string) => persons.find((one) => one.id === id) ?? companyOf(id);

/** The name of a company or person. */
export const nameOf = (id: string): string => partyOf(id).name;
/**
 * Throws for an unknown id, as `nameOf` does, so a caller needs no fallback text.
 */
export const englishOf = (id: string): string => partyOf(id).english;
