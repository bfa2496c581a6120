/** What was said to the customers who are late. */
import { companyOf } from '@backend/story/customers';
import { day, idOf, userId, written } from '@backend/story/records';

/**
 * Days count from today: on is -93 for a contact 93 days ago, and next is 1 for a follow-up that
 * is due tomorrow.
 */
type Row = readonly [
  on: number,
  by: string,
  collectionMethod: string,
  traceType: string,
  contactPerson: string,
  traceDetails: string,
  /** The rents and days that were late on that day. */
  overdue: readonly [amount: number, days: number],
  next?: number,
];

/**
 * The day of a contact less the days late gives the same day in each row of a customer: -93 - 2
 * and -5 - 90 are both -95. Keep to this when adding rows, or the history contradicts itself. The
 * plan in the last row of cust1005 adds up too: 4 × 51,350 = 205,400.
 */
const ROWS: Readonly<Record<string, readonly Row[]>> = {
  cust1005: [
    [-93, 'xulin', '1', '1', '谭丽', '谭丽承诺尽快还款，资金在等客户回款。', [122_000, 2], -86],
    [-80, 'makai', '2', '1', '孟强', '现场仍在正常经营，孟强承诺月底前还款。', [122_000, 15], -66],
    [-64, 'xulin', '3', '5', '谭丽', '已向客户和担保人孟强寄出催收函。', [283_100, 31], -50],
    [-50, 'xulin', '9', '9', '谭丽', '电话和催收函均无结果，移交马凯上门催收。', [283_100, 45]],
    [-25, 'zhaolei', '4', '6', '孟强', '已向法院起诉客户和担保人孟强。', [443_300, 70]],
    [
      -5,
      'makai',
      '1',
      '2',
      '孟强',
      '孟强提出分四个月偿还205,400.00元，每月51,350.00元，不付违约金。',
      [443_300, 90],
      1,
    ],
  ],
  cust1003: [[-5, 'xulin', '1', '1', '向阳', '向阳承诺四天内支付逾期利息和违约金。', [21_600, 2], -1]],
};

/**
 * The place of a row goes into the id of its record, so a row put in between shifts the ids of
 * those after it.
 */
export const examples = Object.entries(ROWS).flatMap(([id, rows]) => {
  // The key of ROWS becomes uniqueId, by which contacts are looked up, while custId holds the
  // customer's number.
  const { number, name } = companyOf(id);
  // Where no follow-up was agreed, nextTraceDate is left out altogether. The test is for
  // undefined, so that a follow-up today, 0, would still count.
  return rows.map(([on, by, collectionMethod, traceType, contactPerson, traceDetails, [amount, days], next], at) =>
    written(
      idOf('collectionrecord', id, at),
      {
        uniqueId: id,
        custId: number,
        custName: name,
        traceCreator: userId(by),
        traceDate: day(on),
        ...{ collectionMethod, traceType, contactPerson, traceDetails },
        ...{ overdueAmount: amount, overdueMaxDay: days },
        ...(next !== undefined && { nextTraceDate: day(next) }),
        _isValidate: true,
      },
      { by, on, schemaUniqueCode: 'collectionDetailEdit' },
    ),
  );
});
