/*
 * Checks the rules of the rating choice on plain objects, without a server. The cases cover which
 * kinds fit a customer and an amount, which kind a row starts with, what refuses a save and who is
 * named as authority.
 */
import { expect, test } from 'vitest';
import { holdersIn, kindToStart, type RatingRow, refusalOf } from './ratingChoice';
import { kindsFor } from './ratingKinds';

const HOSPITAL = { businessUnit: '1', custProperty: ['05'] };
const AUTHORISED = { whetherAuthByQVB: '1' };

// The bounds are inclusive: a private hospital keeps its own kind at 20,000,000 and gets LRM one
// cent above. In the same way Express rating is offered at 4,000,000 but no longer at
// 4,000,000.01.
test.each([
  [{ ...HOSPITAL, custClassify: '1' }, 30_000_000.01, 'Public hospital'],
  [{ ...HOSPITAL, custClassify: '2' }, 20_000_000, 'Private hospital'],
  [{ ...HOSPITAL, custClassify: '2' }, 20_000_000.01, 'LRM'],
  [{ ...HOSPITAL, ...AUTHORISED, businessUnit: '0' }, 20_000_000, 'Quorlen distributor,Manufacturer'],
  [{ businessUnit: '1', ...AUTHORISED }, 4_000_000, 'Quorlen distributor,Express rating'],
  [{ businessUnit: '0', ...AUTHORISED }, 20_000_000.01, 'LRM'],
  [{ businessUnit: '4', ...AUTHORISED }, 0, 'Express rating'],
  [{ businessUnit: '1' }, 4_000_000.01, 'Manufacturer'],
])('%j with limits of %d', (customer, totalAmount, kinds) => {
  expect(kindsFor({ ...customer, totalAmount }).join()).toBe(`${kinds},No Rating`);
});

test('without a review or a known amount there is no kind', () => {
  expect(kindsFor({ totalAmount: 1, RatingReview: '1' })).toEqual(['']);
  for (const totalAmount of [undefined, '', 'x']) expect(kindsFor({ totalAmount })).toEqual(['']);
});

test('what was chosen stays, unless the amount has changed', () => {
  const row = { businessUnit: '1', ...AUTHORISED, totalAmount: 4_000_000, ratingTemplate: 'Express rating' };
  const rating = { content: { formData: { ratingTemplate: '3' } } };
  expect(kindToStart(row, 4_000_000, rating)).toBe('Express rating');
  // The amount went from 5,000,000 to 4,000,000, so the kind of the rating is tried first. If it
  // didn't fit, 'Express rating' would stay.
  expect(kindToStart(row, 5_000_000, rating)).toBe('Quorlen distributor');
  // LRM isn't allowed at this amount and there is no rating to ask, so the first allowed kind is
  // taken.
  expect(kindToStart({ ...row, ratingTemplate: 'LRM' }, 4_000_000, undefined)).toBe('Quorlen distributor');
});

/**
 * A reviewed row that lacks nothing but its report.
 */
const ready = {
  RatingReview: '0',
  isEqual: true,
  schemaCode: 'RatingReportExpressRating',
  ratingTemplate: 'Express rating',
};
const rows = (...some: object[]) => some.map((one) => ({ custId: 'a', custRole: '1', ...one })) as RatingRow[];

// The order of the checks matters: somebody must be reviewed, not all chosen kinds may be No
// Rating, then each reviewed row needs its page and its report. Empty kinds are dropped first, so
// No Rating beside an empty kind still counts as all. LRM passes without a report.
test.each([
  [[{ RatingReview: '1' }], '本次年审的客户不能全部选择不需要Rating Review'],
  [
    [
      { ...ready, ratingTemplate: 'No Rating' },
      { ...ready, ratingTemplate: '' },
    ],
    '本次年审的客户不能全部选择No Rating',
  ],
  [[{ ...ready, isExitPageOffice: true, isEqual: false }], '请维护操作页面信息！'],
  [[{ ...ready, isExitPageOffice: true, schemaCode: '' }], '请维护操作页面信息！'],
  [[{ RatingReview: '1' }, ready], '请点击Rating Report报告！'],
  [[{ ...ready, ratingTemplate: 'LRM' }], undefined],
  [[{ ...ready, isExitPageOffice: true }], undefined],
])('%j', (some, said) => {
  expect(refusalOf(rows(...some))?.[0]).toBe(said);
});

test('who holds the authority is named once, and not before the choice is complete', () => {
  const ratingCustomerChooseList = rows(
    { RatingReview: '0', ratingAuthHolder: ['u1', 'u2'] },
    { RatingReview: '0', ratingAuthHolder: ['u1'] },
    { RatingReview: '1', ratingAuthHolder: ['u3'] },
  );
  // 'u1' stands in two rows but is named once; 'u3' is left out because its row isn't reviewed.
  expect(holdersIn({ ratingCustomerChooseList, _isValidate: true })).toBe('u1,u2');
  expect(holdersIn({ ratingCustomerChooseList })).toBe('');
});
