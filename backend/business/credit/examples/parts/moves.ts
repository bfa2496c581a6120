/** Splitting a limit into its parts, and borrowing from limits that a customer shares. */
import { amount, apart, type FieldRow, form, innerList } from '@backend/exampleData/templates';
import type { DocumentSchema } from '@/admin/templates/types';

/**
 * The amount options are spread last, so they win over "disabled" should both ever name the same
 * key.
 */
const shown = { disabled: true, ...amount };
/**
 * Options in "more" come last and can override those of a shown amount. Left out, it spreads to
 * nothing.
 */
export const readOnly = (name: string, chinese: string, english: string, more?: object): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { ...shown, ...more },
];

/**
 * Zero is allowed, as one part may take the whole limit; a negative part is not.
 */
const isPart = { min: 0 };
/** Plain "+" and "-" would leave traces behind the cents. */
export const exactly = (one: string, operation: 'add' | 'subtract', other: string): string =>
  `numeral(+formData.${one} || 0).${operation}(+formData.${other} || 0).value()`;

/** The parts make up the total. */
export const totalOf = (target: string, one: string, other: string) => ({
  linkCalc: [{ function: 'expressionProcessor', params: exactly(one, 'add', other), target }],
});

/**
 * Both parts carry this same calculation, so either of them can bring the total up to date. With
 * 600000.10 and 399999.90 it gives 1000000; an empty part counts as 0, since +undefined is NaN and
 * falls through to "|| 0".
 */
const total = totalOf('totalLimitAmountNew', 'forfaitingAmountNew', 'leasingAmountNew');

/**
 * Rules given in "more" replace the list here and are not added to it. A caller with a rule of its
 * own must repeat isPart, as forfaitingAmountNew does.
 */
export const part = (name: string, chinese: string, english: string, more: object): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { must: true, ...amount, rules: [isPart], ...more },
];

/** A customer may have several limits. */
const WHICH: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { disabled: true }],
  ['limitCode', '额度编号', 'Limit no.', 'InputWidget', { disabled: true }],
];

/**
 * The amounts before stay fixed and only the two new parts are typed; the new total comes from
 * their linkCalc. checkCreditSplit hangs on the factoring part alone, while checkSplit runs for
 * the document before it is saved.
 */
export const splitSchema: DocumentSchema = {
  ...form([
    ...WHICH,
    readOnly('forfaitingUsedAmount', '保理已用额', 'Used for factoring'),
    readOnly('forfaitingAmount', '保理额度', 'Factoring part'),
    readOnly('leasingAmount', '短融额度', 'Short-term part'),
    readOnly('totalLimitAmount', '额度总额', 'Total'),
    part('forfaitingAmountNew', '拆分后保理额度', 'Factoring part after', {
      ...total,
      rules: [isPart, { validator: 'checkCreditSplit' }],
    }),
    part('leasingAmountNew', '拆分后短融额度', 'Short-term part after', total),
    readOnly('totalLimitAmountNew', '拆分后额度总额', 'Total after'),
  ]),
  beforeSave: [{ function: 'checkSplit' }],
};

/**
 * Takes the look of a read-only amount and also closes the cell to editing within the list.
 */
const lent = (name: string, chinese: string, english: string): FieldRow =>
  readOnly(name, chinese, english, { editableInList: false, width: 150, ...apart });
/** What the list shows; a row opened says how the free amount comes about. */
const LENT = { custName: {}, limitCode: {}, limitFreeAmount: {}, borrowAmount: {} };
/**
 * Names and codes get this instead of "shown", which would bring the number options along.
 */
const text = { disabled: true, editableInList: false };
/**
 * Only borrowAmount can be typed. It isn't a must, so a limit from which nothing is borrowed may
 * stay empty. LENT picks four of these seven columns for the list.
 */
const LENDING: FieldRow[] = [
  ['custName', '出借客户', 'Lender', 'InputWidget', { ...text, width: 320, ...apart }],
  ['limitCode', '额度编号', 'Limit no.', 'InputWidget', { ...text, width: 150, ...apart }],
  lent('limitTotalLimitAmount', '额度总额', 'Total'),
  lent('limitLeasingAmount', '短融额度', 'Short-term part'),
  lent('limitForfaitingUsedAmount', '保理已用额', 'Used for factoring'),
  lent('limitFreeAmount', '可借调金额', 'Can lend'),
  [
    'borrowAmount',
    '借调金额',
    'Borrowed',
    'InputNumberWidget',
    { editableInList: true, ...amount, width: 150, rules: [isPart], ...apart },
  ],
];

/**
 * Rows can be neither added nor removed: people only fill in amounts for the limits offered.
 * borrowAmount exists twice, as the net sum in the form and as the amount within a row. Unlike in
 * the split, no field here has a linkCalc, so this schema doesn't work out the amounts after.
 */
export const borrowSchema: DocumentSchema = form([
  ...WHICH,
  readOnly('totalLimitAmount', '额度总额', 'Total'),
  readOnly('forfaitingAmount', '保理额度', 'Factoring part'),
  readOnly('borrowAmount', '已借调净额', 'Borrowed so far'),
  innerList(
    'shareCustomers',
    '可借调的额度',
    'Limits to borrow from',
    LENDING,
    { noAddButton: true, noRemoveButton: true },
    {
      displayColumns: LENT,
    },
  ),
  readOnly('totalLimitAmountNew', '借调后额度总额', 'Total after'),
  readOnly('forfaitingAmountNew', '借调后保理额度', 'Factoring part after'),
  readOnly('borrowAmountNew', '借调后净额', 'Borrowed after'),
  readOnly('forfaitingAvailableAmountNew', '借调后保理可用额', 'Free for factoring after'),
]);
