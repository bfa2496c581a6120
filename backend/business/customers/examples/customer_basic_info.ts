/*
 * Builds the released basic data of customers from the companies of the story, then adds 200
 * invented customers. The current form data of a company is made once; if the company has an
 * earlier state, that state is laid over a copy of it and released first under the same id. The
 * invented customers are drawn from short word lists and released with the same template code, so
 * both sorts fill the same lists.
 */
import { random } from '@backend/exampleData/random';
import { type Company, companies, companyOf, standInOf } from '@backend/story/customers';
import { released, userId } from '@backend/story/records';

/**
 * Business units without an entry fall back to TEC where this is read, as unit 4 of the transport
 * firms does.
 */
const SECTORS: Record<string, string> = { 0: 'IND', 1: 'HC' };

/**
 * company.more is spread last, so a company can override any field set before it. Without a group,
 * && stops before companyOf is called, and without ratings the interior rating stays undefined.
 */
const header = (company: Company) => ({
  custId: company.number,
  custName: company.name,
  custEnglishName: company.english,
  custRole: company.roles,
  businessUnit: company.businessUnit,
  belongToSector: SECTORS[company.businessUnit] ?? 'TEC',
  custProperty: company.property ?? [],
  custClassify: company.classify,
  transportationSubtype: company.transport ?? [],
  // Public institutions have no licence.
  ...(company.creditCode.startsWith('12')
    ? { publicInstitutionCode: company.creditCode }
    : { licenseNum: company.creditCode }),
  unifiedCreditCode: company.creditCode,
  taxIdentNum: company.creditCode,
  // The bus company wants its invoices on paper.
  billType: company.number === 'ZL001002' ? '1' : '0',
  taxAdd: company.address,
  ISICCode: company.isic,
  primaryMG: userId(company.manager),
  assistMG: userId(standInOf(company.manager)),
  bdMG: userId('wutong'),
  shareMG: [userId('chenjing'), userId('gaofei')],
  ChiefDept: company.department,
  realControlPerson: company.controller?.name,
  realControlPersonId: company.controller?.id,
  isBelongToGroup: company.group ? '1' : '0',
  groupCustsId: company.group,
  groupCustsName: company.group && companyOf(company.group).name,
  interiorRating: company.ratings[0]?.[0],
  QuorlenCustomer: company.roles.includes('0') ? '1' : '0',
  QuorlenSupplier: '0',
  prohibitedRelationship: '0',
  isbelongToDD: '0',
  location: company.location,
  registeredAddress: company.address,
  officeAdd: company.address,
  registraDate: company.founded,
  registeredCapital: company.capital,
  legalPerson: company.legalPerson,
  businessScope: company.scope,
  _isValidate: true,
  _isValidateSa: true,
  _isValidateBD: true,
  ...company.more,
});

/** Customers of a business that the firm gave up: they fill lists and pages, and belong to no deal. */
function more() {
  // One generator serves all draws below, so a call that is added, removed or moved changes the
  // values of the draws after it.
  const next = random(1968);
  const places = [
    ...([
      ['无锡', 'Wuxi'],
      ['常州', 'Changzhou'],
      ['扬州', 'Yangzhou'],
      ['嘉兴', 'Jiaxing'],
      ['绍兴', 'Shaoxing'],
    ] as const),
    ...([
      ['芜湖', 'Wuhu'],
      ['南通', 'Nantong'],
      ['泰州', 'Taizhou'],
      ['镇江', 'Zhenjiang'],
      ['湖州', 'Huzhou'],
    ] as const),
  ];
  // 12 names, 10 places and 4 trades make 480 combinations for 200 customers. Nothing keeps two
  // from getting the same name; only their ids and numbers are sure to differ.
  const names = [
    ...([
      ['顺和', 'Shunhe'],
      ['德隆', 'Delong'],
      ['新禾', 'Xinhe'],
      ['正达', 'Zhengda'],
      ['百川', 'Baichuan'],
    ] as const),
    ...([
      ['远景', 'Yuanjing'],
      ['同泰', 'Tongtai'],
      ['锦程', 'Jincheng'],
      ['宏业', 'Hongye'],
    ] as const),
    ...([
      ['嘉诚', 'Jiacheng'],
      ['永安', 'Yongan'],
      ['润泽', 'Runze'],
    ] as const),
  ];
  // Each trade fixes the Chinese and English name endings, the business unit and the ISIC code
  // together, so that a transport firm never gets the code of a device maker.
  const trades = [
    ['商贸有限公司', 'Trading', '0', '4659'],
    ['运输有限公司', 'Transport', '4', '4923'],
    ['医疗器械有限公司', 'Medical Devices', '1', '3250'],
    ['设备租赁有限公司', 'Equipment Rental', '0', '4659'],
  ] as const;
  // The first customer is morecust1 with number ZL100001, the last one morecust200 with ZL100200.
  return Array.from({ length: 200 }, (_, at) => {
    const [kind, trade, businessUnit, ISICCode] = next.of(trades);
    const [place, enPlace] = next.of(places);
    const [name, enName] = next.of(names);
    // Fields are evaluated from top to bottom, so their order decides which draw each one gets.
    // Days are drawn with 28 as the limit because every month has that many.
    const formData = {
      custId: `ZL1${String(at + 1).padStart(5, '0')}`,
      custName: `${place}${name}${kind}`,
      custEnglishName: `${enPlace} ${enName} ${trade}`,
      custRole: ['0'],
      businessUnit,
      belongToSector: SECTORS[businessUnit] ?? 'TEC',
      custProperty: [],
      transportationSubtype: businessUnit === '4' ? ['2'] : [],
      ISICCode,
      primaryMG: userId('sunli'),
      ChiefDept: 'org-closed',
      interiorRating: String(5 + next.below(8)),
      registraDate: `${2000 + next.below(20)}-${next.two(12)}-${next.two(28)}`,
      registeredCapital: (1 + next.below(50)) * 100,
      _isValidate: true,
    };
    return released(`morecust${at + 1}`, formData, {
      by: 'sunli',
      on: -1000 - next.below(900),
      schemaUniqueCode: 'custBasicInfo',
    });
  });
}

export const examples = [
  ...companies.flatMap((company) => {
    const { id, before, known, manager } = company;
    const now = header(company);
    // States of one document follow each other.
    const states = before ? [{ ...now, ...before.header }, now] : [now];
    // Both states carry the same id, author and date, so their place in the array is what tells
    // the older from the newer.
    return states.map((state) => released(id, state, { by: manager, on: -known, schemaUniqueCode: 'custBasicInfo' }));
  }),
  ...more(),
];
