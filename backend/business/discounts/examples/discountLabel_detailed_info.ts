/*
 * Turns each discount of the story into a released label record. One whose until lies below 0 has
 * run out and gets state 0, all others 1; the release is dated 2 before the start.
 */
import { discounts } from '@backend/story/discounts';
import { day, released } from '@backend/story/records';

export const examples = discounts.map(({ id, code, name, english, from, until, mode, value, meantFor }) => {
  const formData = {
    discountLabelCode: code,
    discountLabelName: name,
    discountLabelEnglishName: english,
    effectiveDate: day(from),
    dueDate: day(until),
    discountMode: mode,
    discountValue: value,
    scopeApplication: '2',
    scopeCustList: meantFor,
    discountLabelState: until < 0 ? '0' : '1',
    _isValidate: true,
  };
  return released(id, formData, { by: 'wutong', on: from - 2, schemaUniqueCode: 'DiscountLabelInfo' });
});
