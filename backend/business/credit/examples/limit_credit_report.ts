/** What the analyst reported on each limit. */
import { companyOf, nameOf, persons, ROLE } from '@backend/story/customers';
import { type Limit, limits } from '@backend/story/deals';
import { day, released, written } from '@backend/story/records';
import { limitStateOf, reportCodeFor } from '@/business/credit/reporting/records';
import { sumOf } from '@/core/money';
import { examples as documents } from './limit_credit_info';
import { figuresOn, groupRatedOn, ratedOn, standingBehind, trading } from './parts/known';

/** By the ending of the limit: its business, where the money comes from, and what can go wrong. */
const WORDS: Record<string, readonly [operations: string, finances: string, repayment: string, risks: string]> = {
  1: [
    '三级民营医院，开放床位 500 张，门诊量连续三年增长；CT 和磁共振满负荷使用。',
    '收入稳定增长，资产负债率 61%。',
    '医保和自费诊疗收入，按季覆盖租金 2.1 倍。',
    '医保结算周期延长时现金流偏紧。',
  ],
  2: [
    '运营 38 条公交线路，财政按里程补贴。',
    '收入以补贴为主，三年持平。',
    '票款收入和财政补贴。',
    '补贴到账晚于季末。',
  ],
  3: [
    '三类医疗器械经销，下游为苏州及周边医院。',
    '收入随采购量增长，净利率 8% 至 11%。',
    '医院回款。',
    '医院付款周期长。',
  ],
  '3b': ['同一客户的无追索保理。', '与有追索额度相同。', '卖方应收账款回款。', '单一卖方占比高。'],
  4: ['影像设备经销，与上海拓研合作五年。', '轻资产，存货周转 45 天。', '终端医院回款。', '毛利率下降。'],
  5: ['冷链运输，自有车辆 60 台。', '油价上涨后利润变薄。', '运费收入。', '运费下降，车辆闲置。'],
  6: [
    '妇儿专科医院，开业第四年，床位使用率 78%。',
    '收入增长，仍由集团支持。',
    '诊疗收入和集团往来款。',
    '新院区分流病人。',
  ],
  7: [
    '新楼启用后床位增加 200 张，设备用于手术室。',
    '收入三年均有增长，净利润因新楼人员和折旧下降。',
    '诊疗收入按季覆盖全部租金 1.6 倍。',
    '新楼启用推迟时，租金先于收入发生。',
  ],
  10: ['新增磁共振一台，替代外送检查。', '集团内最快增长的医院。', '检查收入，每月约 40 万元。', '机房改造延期。'],
};

/** The same person or company stands in a report under one id. */
const rowOf = (id: string) => ({ id, uniqueId: id, custUniqueId: id, custId: id, sysCreate: true });

/** Whoever has to do with the limit, as the report lists them. */
function partiesOf({ customer, sharedWith, guarantees = [] }: Limit, on: number) {
  // `sharedWith` may be absent, one id or a list; wrapping it and flattening once turns all three
  // into a plain list, empty when absent.
  const debtors = [customer, ...[sharedWith ?? []].flat()];
  // The Set keeps the first place of each id, so debtors lead and a party that both owes and
  // guarantees gets one row.
  return [...new Set([...debtors, ...guarantees.map(({ by }) => by)])].map((id) => {
    const person = persons.find((one) => one.id === id);
    // Debtors are tested first, so a debtor who also guarantees is shown as debtor.
    const role = [debtors.includes(id) ? ROLE.debtor : ROLE.guarantor];
    // A person leaves here, without the trade, founding date and rating history that a company row
    // carries.
    if (person) return { ...rowOf(id), custName: person.name, custEnglishName: person.english, role, owner: 'N/A' };
    const { name, english, shareholders } = companyOf(id);
    // `join` without an argument puts commas between holders, as in "A:60%,B:40%".
    const owner = shareholders.map(([holder, share]) => `${holder}:${share}%`).join();
    return {
      ...rowOf(id),
      custName: name,
      custEnglishName: english,
      role,
      owner,
      ...trading(id),
      ...ratedOn(on, id).history,
    };
  });
}

/** What the system knew of the limit then. */
function knownOf(limit: Limit, on: number, schemaCode: string) {
  const { newest, times } = ratedOn(on, limit.customer);
  // Only type '1' feeds the two condition rows below; `standingBehind` covers securities of the
  // other types in its collateral text.
  const guarantees = (limit.guarantees ?? []).filter(({ type }) => type === '1');
  const isPerson = ({ by }: { by: string }) => by.startsWith('person');
  // Both rows are kept even when nobody guarantees in that way; then `select` and `proposed` are
  // false.
  const given = (id: number, kind: string, by: typeof guarantees) => {
    const conditions = `${kind} from ${by.map((one) => nameOf(one.by)).join()}`;
    return { id, select: by.length > 0, proposed: by.length > 0, conditions };
  };
  // The spreads add the group ratings, the yearly figures and the owners, all as of `on`. A schema
  // code ending in '1' gets four years of figures, any other three.
  return {
    dateOfRequest: day(on, '|MM-DD-YYYY'),
    application: '1',
    groupSince: 'New',
    typeOfContract: limit.kinds.includes('lease') ? '融资租赁' : '保理',
    yearRate: `${limit.terms.rate.toFixed(2)}%`,
    companyNature: 'Non-government Entity',
    currentRating: newest ? `Rating: ${newest.grade}, Rating approval date: ${newest.date}` : 'N/A',
    obligorTimeList: times,
    ...groupRatedOn(on, limit),
    ...figuresOn(on, limit, schemaCode.endsWith('1') ? 4 : 3),
    ...standingBehind(on, limit),
    riskConditionList: [
      given(1, 'Personal Guarantee(s)', guarantees.filter(isPerson)),
      given(
        2,
        'Corporate Guarantee',
        guarantees.filter((one) => !isPerson(one)),
      ),
    ],
  };
}

/**
 * For these customers `reportCodeFor` is given 'Hospitals' when it picks the form of the report.
 */
const HOSPITALS = ['cust1001', 'cust1006'];

/** Where the group files the report, and when the limit is looked at again. */
function filedUnder({ customer, kinds }: Limit, on: number, schemaCode: string) {
  // Both branches carry the same date, one year after the report, but the field is `nextDate` on
  // CreditReportLessFourM and `dateNextReview` on the other forms.
  const { businessUnit } = companyOf(customer);
  const again = day(on, '+1y');
  return {
    businessUnit,
    productMix: kinds.includes('lease') ? 'Equipment' : 'Receivables',
    ...(schemaCode === 'CreditReportLessFourM'
      ? { operatingCompany: 'Quorlen', nextDate: again }
      : { division: 'Leasing and factoring', dateNextReview: again }),
  };
}

/**
 * Cuts the prefix off without checking it: limit3b gives '3b', the key into WORDS.
 */
const endingOf = ({ id }: Limit): string => id.slice('limit'.length);

/**
 * Makes at most one report per limit. flatMap lets a limit drop out with an empty list, as limit7b
 * does if present, because WORDS has no entry for it.
 */
export const examples = limits.flatMap((limit) => {
  const words = WORDS[endingOf(limit)];
  // The stored form is needed further down: its customer and amount go into the report, and
  // `limitStateOf` reads the state from it.
  const stored = documents.find(({ id }) => id === limit.id)?.content.formData;
  if (!words || !stored) return [];
  // The sum runs over all limits of the application, not just this one. It decides the form, so
  // limits applied for together are measured by the same amount.
  const total = sumOf(
    limits.filter(({ apply }) => apply === limit.apply),
    'total',
  );
  const [operations, finances, repayment, risks] = words;
  // This is the limit's own amount, which the overview row shows; a missing one counts as 0.
  const { custId, totalLimitAmount: amount = 0 } = stored as { custId: string; totalLimitAmount?: number };
  // A limit is reported on between its application and its approval.
  const on = limit.approved ? -limit.approved - 4 : -3;
  const schemaCode = reportCodeFor(total, HOSPITALS.includes(custId) ? 'Hospitals' : '');
  // `rowOf` sets `custId` to the combined id, such as limit1_cust1001, so the real customer id has
  // to be written after the spread.
  const row = { ...rowOf(`${limit.id}_${custId}`), obligor: custId, custId };
  const formData = {
    limitId: limit.id,
    custId,
    schemaCode,
    ...knownOf(limit, on, schemaCode),
    [schemaCode === 'CreditReportLessFourM' ? 'obligorRatingHistory' : 'roleInfoList']: partiesOf(limit, on),
    applyIds: [],
    valuesReadAt: `${day(on)} 09:20:00`,
    limitState: limitStateOf(stored),
    limitOverviewList: [{ ...row, limitType: 'F', existingLimits: 0, limitChange: amount, newLimits: amount }],
    ...filedUnder(limit, on, schemaCode),
    operations,
    finances,
    repayment,
    risks,
    _isValidate: true,
  };
  // The document is filed under the same schema code the form data carries, since that code also
  // decided which fields were filled. An approval 440 days back puts it at -444.
  const origin = { by: 'lina', on, schemaUniqueCode: formData.schemaCode };
  return [(limit.approved ? released : written)(`creditreport${endingOf(limit)}`, formData, origin)];
});
