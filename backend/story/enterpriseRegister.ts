/** What the outside enterprise-information service knows of the companies of the example world, and of their owners. */
import { companies, companyOf } from './customers';

type Row = Record<string, unknown>;

/** It knows companies by name and by credit code. */
const known = (asked: string) => companies.find(({ name, creditCode }) => [name, creditCode].includes(asked));

/** Shareholders that are companies, but no customers of the firm. */
const owners: Record<string, Row> = {
  广州云岭交通投资有限公司: { creditCode: '91440101MA59A1B2XT', controller: '广州市国有资产监督管理委员会' },
  上海拓研投资合伙企业: { creditCode: '91310115MA1K3C5D21', controller: '顾明远' },
  启衡资本管理有限公司: { creditCode: '91310104MA1F8T6R4W', controller: '石磊' },
};

/**
 * The total is counted from the items here, so the two can't disagree; an empty list answers with
 * total 0.
 */
const listed = (items: readonly Row[]) => ({ total: items.length, items });
/**
 * Goes by length alone: the three characters of 顾明远 make a person, the twelve of 广州云岭交通投资有限公司 a
 * company. A person's name of five characters or more would count as a company.
 */
const isCompany = (name: string) => name.length > 4;

/** Small companies have no board: the service knows their staff only. */
const HAS_BOARD = 2000;

/** Of deal 5: the lender took the customer to court. */
const LATE = '南京远途冷链物流有限公司';

/**
 * Keyed by the operation that askRegister is asked for. Each function returns the bare result,
 * which askRegister wraps with its code and reason.
 */
const ofCompany: Record<string, (company: (typeof companies)[number]) => unknown> = {
  companyBaseInfo: (company) => ({
    name: company.name,
    englishName: company.english,
    creditCode: company.creditCode,
    legalPersonName: company.legalPerson,
    foundedOn: company.founded,
    regCapital: `${company.capital}万人民币`,
    regLocation: company.address,
    businessScope: company.scope,
    regStatus: '存续',
  }),
  // Without a controller of its own, a company is controlled by its first shareholder, so the
  // order of the shareholders matters.
  actualControl: ({ controller, shareholders }) => ({
    actualControllerList: { name: controller?.name ?? shareholders[0]?.[0] },
  }),
  // A controller stands alone in the list, with the share of the first shareholder as percent.
  // Without one, each shareholder is listed with its own share.
  finalBeneficiary: ({ shareholders, controller }) =>
    listed(
      controller
        ? [{ name: controller.name, percent: `${shareholders[0]?.[1]}%` }]
        : shareholders.map(([name, share]) => ({ name, percent: `${share}%` })),
    ),
  // Capital counts in units of 万, and exactly 2000 already has a board. Below that the result is
  // undefined rather than an empty list, though the answer still says "ok".
  seniorExecutive: ({ capital, legalPerson }) =>
    capital < HAS_BOARD
      ? undefined
      : listed([
          { name: legalPerson, position: '董事长,总经理' },
          { name: '严华', position: '监事' },
        ]),
  staff: ({ legalPerson }) =>
    listed([
      { name: legalPerson, typeJoin: ['执行董事', '总经理'] },
      { name: '华敏', typeJoin: ['监事'] },
    ]),
  // Shares are percentages: a capital of 3000 with a share of 40 gives "1200万人民币". Every
  // contribution is dated to the founding day.
  shareholders: ({ shareholders, capital, founded }) =>
    listed(
      shareholders.map(([name, share]) => ({
        name,
        type: isCompany(name) ? 1 : 2,
        capital: [{ percent: `${share}%`, amomon: `${(capital * share) / 100}万人民币`, time: founded }],
      })),
    ),
  guarantees: ({ id }) =>
    listed(
      id === 'cust1008'
        ? [
            {
              guaranteedParty: companyOf('cust1001').name,
              creditor: '澄江商业银行',
              amount: '1200万人民币',
              way: '连带责任保证',
              startDate: '2024-03-01',
              endDate: '2027-02-28',
            },
          ]
        : [],
    ),
  // Matched by name, so LATE must stay equal to the name among the companies, or this and the
  // pledges below turn up empty.
  judgments: ({ name }) =>
    listed(
      name === LATE
        ? [
            {
              caseMoney: '386000',
              submitTime: '2025-09-18',
              docType: '民事判决书',
              title: `${LATE}买卖合同纠纷一审民事判决书`,
              court: '南京市鼓楼区人民法院',
              judgeTime: '2025-09-02',
              caseNo: '（2025）苏0106民初4127号',
              caseType: '民事案件',
              caseReason: '买卖合同纠纷',
              casePersons: [
                { role: '原告', type: '公司', name: '江苏北辰制冷设备有限公司' },
                { role: '被告', type: '公司', name: LATE },
              ],
            },
          ]
        : [],
    ),
  currentEquityPledges: ({ name, shareholders }) =>
    listed(
      name === LATE
        ? [
            {
              regDate: '2025-05-12',
              pledgor: shareholders[0]?.[0],
              pledgee: '江苏北辰制冷设备有限公司',
              regNumber: '320106202505120003',
              state: '有效',
              companyList: [{ name }],
            },
          ]
        : [],
    ),
};

/** What it finds of a company, or why it finds nothing. */
export function askRegister(operation: string, asked: string): Row {
  const company = known(asked);
  // Owners are found by name only, while companies also answer to their credit code.
  const owner = owners[asked];
  if (!company && !owner) return { error_code: 300000, reason: '经查无结果' };
  // Owners are known for two operations; any other one gives "ok" with an undefined result.
  if (owner) {
    const result = { companyBaseInfo: owner, actualControl: { actualControllerList: { name: owner.controller } } };
    return { error_code: 0, reason: 'ok', result: result[operation as keyof typeof result] };
  }
  // Here the company is there, since the returns above took the other cases. An operation without
  // a function gives an empty list, except briefCancel, whose result is undefined.
  const find = company && ofCompany[operation];
  return {
    error_code: 0,
    reason: 'ok',
    result: find ? find(company) : operation === 'briefCancel' ? undefined : listed([]),
  };
}
