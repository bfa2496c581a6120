/** A released customer in three versions, one that is being changed, and one saved for later. */
const company = {
  custCode: 'C10001',
  custKind: 'company',
  custName: '江南精密机械有限公司',
  custShortName: '江南精机',
  custEnglishName: 'Jiangnan Precision Machinery Co., Ltd.',
  licenseNum: '91320000MA1WQ2XJ3A',
  hasLicense: '1',
  custRole: ['0', '2'],
  department: 'leasing',
  division: 'leasing',
  industry: 'A03',
  groupCode: '123',
  country: 'CHN',
  isListed: '0',
  primaryMG: '张伟',
  assistMG: '李娜',
  firstContactDate: '{today-3y}',
  registeredCapital: 50000000,
  paidInCapital: 50000000,
  capitalCurrency: 'CNY',
  foundedOn: '2009-05-18',
  legalRepresentative: '周建国',
  employees: 320,
  registeredAddress: '南京市江宁区秣周东路12号',
  officeAddress: '南京市江宁区秣周东路12号',
  telephone: '025-52101234',
  email: 'finance@example.com',
  revenueLast: 268000000,
  profitLast: 21400000,
  assetsLast: 412000000,
  liabilitiesLast: 187460000,
  debtRatioLast: 45.5,
  creditLimit: 30000000,
  creditUsed: 12500000,
  creditCurrency: 'CNY',
  limitValidUntil: '{today+6m}',
  launderingRisk: 'low',
  isSanctioned: '0',
  isPoliticallyExposed: '0',
  isRelatedParty: '0',
  contacts: [
    { id: 'contact-1', uniqueId: 'contact-1', name: '周建国', role: '1', mobile: '13905171234', isMain: '0' },
    {
      id: 'contact-2',
      uniqueId: 'contact-2',
      name: '陈静',
      role: '2',
      mobile: '13951675678',
      email: 'chenjing@example.com',
      isMain: '1',
    },
  ],
  accounts: [
    {
      id: 'account-1',
      uniqueId: 'account-1',
      bank: '中国银行南京江宁支行',
      accountName: '江南精密机械有限公司',
      accountNumber: '488563210987',
      kind: 'basic',
      currency: 'CNY',
    },
  ],
  _isValidate: true,
};

/**
 * Besides changed figures this version touches the list of contacts in three ways: contact-3 is
 * new and stands in the middle, contact-2 moves from second to third place, and it is no longer
 * the main contact. The contacts are picked by index, so their order in `company` matters.
 */
const later = {
  ...company,
  registeredCapital: 80000000,
  paidInCapital: 60000000,
  employees: 355,
  contacts: [
    company.contacts[0],
    { id: 'contact-3', uniqueId: 'contact-3', name: '孙磊', role: '2', mobile: '13951670021', isMain: '0' },
    { ...company.contacts[1], isMain: '0' },
  ],
};
/**
 * Built on `later`, so the capital of 80000000 and the 355 employees remain, but the contacts come
 * from `company` again: contact-3 is gone, contact-2 is the main contact once more, and contact-1
 * keeps its id under a new name.
 */
const latest = {
  ...later,
  legalRepresentative: '周明',
  creditLimit: 45000000,
  contacts: [{ ...company.contacts[0], name: '周明' }, company.contacts[1]],
};

/**
 * All versions share this one id; that makes them versions of one customer and not three
 * customers.
 */
const released = (formData: object) => ({ id: 'customer-in-versions', status: 'RELEASE', content: { formData } });

/**
 * The versions are listed from oldest to newest. The customer in change carries no status and
 * inherits from `company` whatever it doesn't name; the one for later has `_isValidate: false` and
 * lacks mandatory fields such as the account manager.
 */
export const examples = [
  released(company),
  released(later),
  released(latest),
  {
    id: 'customer-in-change',
    content: {
      formData: {
        ...company,
        custCode: 'C10002',
        custName: '滨海医疗投资有限公司',
        custShortName: '滨海医疗',
        licenseNum: '91120000MA06E8WX2E',
        contacts: [],
        accounts: [],
      },
    },
  },
  {
    id: 'customer-for-later',
    content: { formData: { custCode: 'C10003', custKind: 'company', custName: '北方物流', _isValidate: false } },
  },
];
