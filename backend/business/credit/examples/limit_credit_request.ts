/** What the account managers asked for, and why. */
import { companyOf, nameOf } from '@backend/story/customers';
import { type Limit, limits } from '@backend/story/deals';
import { day, released, written } from '@backend/story/records';
import { REQUEST_FORMS, requestFormFor } from '@/business/credit/reporting/records';
import { sumOf } from '@/core/money';
import { figuresOn, groupRatedOn, ratedOn, standingBehind } from './parts/known';

/** By the ending of the limit. */
const REASONS: Record<string, string> = {
  1: '购置 CT 和磁共振各一台，替换使用十年的旧设备。',
  2: '20 辆在用公交车售后回租，补充流动资金。',
  3: '上海拓研供货的应收账款，账期 180 天。',
  '3b': '同一供货关系下的无追索保理，满足客户出表需要。',
  4: '影像设备经销的应收账款保理，按季还款。',
  5: '冷链运费应收账款保理，扩充车队。',
  6: '购置超声设备三台，新院区开业使用。',
  7: '江宁院区新楼手术室设备，年内启用。',
  '7b': '新楼病房的病床和监护设备。',
  10: '新增磁共振一台，替代外送检查。',
};

/**
 * A manager who is not listed here leaves `salesName` undefined.
 */
const SALES: Record<string, string> = { zhangwei: '张伟', huangbo: '黄波' };

/**
 * For limit7b this gives '7b', which is both the key into REASONS and the end of the document id.
 */
export const endingOf = ({ id }: Limit): string => id.slice('limit'.length);

/**
 * Adds up every limit with the same `apply`, so two limits of 3,000,000 and 2,000,000 in one
 * application are both judged at 5,000,000.
 */
const totalOf = ({ apply }: Limit): number =>
  sumOf(
    limits.filter((one) => one.apply === apply),
    'total',
  );

/** The form for what the whole application asks for. */
export function formOf(limit: Limit) {
  // The hospital test comes first, so a customer that meets both tests counts as a hospital; one
  // that meets neither passes an empty property.
  const { property, transport, businessUnit } = companyOf(limit.customer);
  const custProperty = property?.includes('05') ? 'Hospitals' : transport?.includes('0') ? 'bus' : '';
  return REQUEST_FORMS[requestFormFor({ totalCreditAmount: totalOf(limit), businessUnit, custProperty })];
}

/**
 * Both numbers count days back, so the larger is the earlier: an approval 500 days ago precedes an
 * application 450 days ago. A limit without approval counts as 0 and does not qualify.
 */
const hadLimits = ({ customer, applied }: Limit): boolean =>
  limits.some((one) => one.customer === customer && (one.approved ?? 0) > applied);

/**
 * Length of the whole term: 12 instalments every 3 months give 36, and 4 instalments every 90 days
 * give 360 / 30 = 12. Days are rounded to whole months of 30.
 */
const monthsOf = ({ every, terms }: Limit['terms']): number =>
  'months' in every ? Number(every.months) * terms : Math.round((Number(every.days) * terms) / 30);

export const examples = limits.map((limit) => {
  const { customer, total, terms, kinds } = limit;
  const { manager, businessUnit } = companyOf(customer);
  // The request is dated four days after the application: applied 450 days back gives -446.
  // Ratings, figures and shareholders are all read as of this day.
  const on = -limit.applied + 4;
  const { history, times } = ratedOn(on, customer);
  const { code } = formOf(limit);
  const custName = nameOf(customer);
  // `existAmt` is 0, so the requested amount is also the total. The row goes into just one of the
  // two request lists, depending on the form code.
  const row = {
    id: limit.id,
    uniqueId: limit.id,
    sysCreate: true,
    custName,
    existAmt: 0,
    applyAmt: total,
    totalAmt: total,
  };
  // Shared by the customer's row and the total row; with a single customer row the two must agree.
  const amounts = { existingLimits: 0, limitChange: total, newLimits: total };
  const own = { id: `${limit.id}_${customer}`, uniqueId: `${limit.id}_${customer}`, sysCreate: true };
  // `customerInterestRate` shows the limit's own rate only for type '0', so 6.5 appears as
  // "6.50%"; other types get the fixed sentence.
  const formData = {
    limitId: limit.id,
    applyId: limit.apply,
    applyDate: day(on, '|MM-DD-YYYY'),
    custId: customer,
    custName,
    schemaCode: code,
    salesName: SALES[manager],
    requestedLimit: total,
    limitAmount: total,
    obligor: hadLimits(limit) ? '2' : '1',
    period: `${monthsOf(terms)} months`,
    nextDate: '12 months (month end) after rating approval',
    typeOfContract: kinds,
    currentROE: 'Subject to standardized pricing or approval',
    customerInterestRate:
      limit.type === '0' ? `${terms.rate.toFixed(2)}%` : 'Subject to standardized pricing or approval',
    Cat: 'CatA1',
    [code === 'CreditRequestIND' ? 'creditRequstList1' : 'creditRequstList2']: [row],
    limitOverviewList: [
      { ...own, obligor: customer, custId: customer, custName, bu: businessUnit, limitType: 'F', ...amounts },
      {
        id: 'total',
        uniqueId: 'total',
        _sum: true,
        sysCreate: true,
        disabled: true,
        obligor: 'total',
        custName: 'Total',
        ...amounts,
      },
    ],
    obligorRatingHistory: [{ id: customer, uniqueId: customer, role: '债务人', custName, ...history }],
    obligorTimeList: times,
    ...groupRatedOn(on, limit),
    ...figuresOn(on, limit, 3),
    ...standingBehind(on, limit),
    applyReason: REASONS[endingOf(limit)],
    _isValidate: true,
  };
  const origin = { by: manager, on, schemaUniqueCode: code };
  return (limit.approved ? released : written)(`creditrequest${endingOf(limit)}`, formData, origin);
});
