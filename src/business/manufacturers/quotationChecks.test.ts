/*
 * Checks how leased things are folded into a quotation and which fault is reported for a set of
 * quotations. The helper builds a complete quotation with a principal of 100, and the cases
 * override single fields of it, so that the expected message can be traced to that one change.
 */
import { expect, test } from 'vitest';
import type { BusinessDocument } from '@/core/documents/types';
import { faultOfQuotations, withThings } from './quotationChecks';
import type { LeasedThing, LesseeQuotation } from './records';

const quotation = (fields: LesseeQuotation = {}): BusinessDocument<LesseeQuotation> => ({
  id: 'quotation',
  uniqueId: 'quotation',
  content: {
    formData: {
      ...{ custName: '仁康诊所', selectQuotationCode: '24期', assetsAmount: 100, principal: 100 },
      ...{ leasePeriodStr: '24', annualInterestRate: 6.5, leasesName: '超声' },
      ...fields,
    },
  },
});

test('things of one name count once in names and price, and each in the number', () => {
  const thing = (unitPrice: number, count0: number): BusinessDocument<LeasedThing> => ({
    ...{ id: String(unitPrice), uniqueId: String(unitPrice) },
    content: {
      formData: { projectQuotationUniqueId: 'quotation', leasesName: '超声', modelLeaseItem: 'U60', unitPrice, count0 },
    },
  });
  // Both things share a name, so the price is that of the first, 100 and not 300, while the number
  // is 1 + 2 = 3.
  const [whole] = withThings([quotation()], [thing(100, 1), thing(200, 2)]);
  expect(whole?.content.formData).toMatchObject({
    leasesName: '超声',
    modelLeaseItem: 'U60',
    unitPrice: 100,
    count0: 3,
  });
  // The quotation's own leasesName is overwritten even when no thing belongs to it.
  expect(withThings([quotation()], [])[0]?.content.formData).toMatchObject({ leasesName: '', count0: 0 });
});

/**
 * 300 − 100 leaves 200: two principals of 100 just fit, while 100 + 100.01 is too much.
 */
const LEFT = { creditAvailableAmount: 300, creditUsedAmount: 100 };

// An empty custName passes because just null and undefined count as missing there; for leasesName
// an empty text counts too.
test.each([
  ['nobody', [], LEFT, '承租人信息不能为空！'],
  ['an empty name', [quotation({ custName: '' })], LEFT, undefined],
  ['no rate', [quotation({ annualInterestRate: undefined })], LEFT, '请维护年利率（%）!'],
  ['nothing leased', [quotation({ leasesName: '' })], LEFT, '请维护租赁物信息!'],
  ['all that is left', [quotation(), quotation()], LEFT, undefined],
  ['a cent more', [quotation(), quotation({ principal: 100.01 })], LEFT, '承租人的融资金额和大于授信额度200.00!'],
  ['no limit', [quotation()], undefined, '承租人的融资金额和大于授信额度0.00!'],
])('quotations with %s', (_, quotations, credit, fault) => {
  expect(faultOfQuotations(quotations, credit)?.[0]).toBe(fault);
});
