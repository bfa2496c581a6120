/** How business events are booked. */
import { type Title, text } from '@backend/server/texts';
import { released } from '@backend/story/records';
import { BOOKED, type Booked, PK, type TemplateLine } from '@/business/accounting/records';

/**
 * Account numbers as they stand in the lines. voucher_entity looks their names up in the list of
 * subjects, so a number missing there would show as itself.
 */
const BANK_IN = '100202';
const BANK_OUT = '100201';
const LEASES = '112201';
const FACTORING = '112202';
const LAW_FEES = '122101';
const DEPOSITS = '220501';
const UNCLAIMED = '224101';
const BALANCES = '220301';
const EXPENSES = '660201';
const WAIVED = '671101';
const LOST = '671102';
const RECOVERED = '630101';

/**
 * The amount field is a key of an event's `amounts`, not an amount; a misspelt one finds nothing
 * there.
 */
type Line = readonly [side: 'debit' | 'credit', subjectNumber: string, amountField: string, summary: string];

/**
 * The id joins side, account and amount field, so no two lines of a template may share all three.
 * Deposits occur twice in `collected` and still differ: `debit220501deposit` and
 * `credit220501margin`.
 */
const line = ([side, subjectNumber, amountField, summary]: Line): TemplateLine & { id: string } => {
  return { id: `${side}${subjectNumber}${amountField}`, PK: PK[side], subjectNumber, amountField, summary };
};

/**
 * An empty `filter` means the template fits every kind of its event. `schemaUniqueCode` is the
 * code of the editing form in sys_template, so the two have to agree.
 */
const template = (
  id: string,
  name: Title,
  [functionName, filter, documentType]: readonly [Booked, readonly string[], string],
  lines: readonly Line[],
) =>
  released(
    id,
    { name: text(name), functionName, filter, documentType, entryList: lines.map(line), _isValidate: true },
    { by: 'wangqiang', on: -600, schemaUniqueCode: 'VoucherTemplate' },
  );

/**
 * Leases and factoring share these lines and differ in the accounts for principal and interest.
 * The list covers each way money can come in, while one event fills just a few fields: a deposit
 * of 5000 brings `bank` and `margin`, so 5000 debit on 100202 and 5000 credit on 220501. Debits
 * come first, by where the money is from, then credits, by what it pays.
 */
const collected = (principal: string, interest: string): Line[] => [
  ['debit', BANK_IN, 'bank', '收到款项'],
  ['debit', UNCLAIMED, 'unclaimed', '认领暂收款'],
  ['debit', BALANCES, 'balance', '使用客户余款'],
  ['debit', DEPOSITS, 'deposit', '保证金抵扣'],
  ['credit', principal, 'principal', '收回本金'],
  ['credit', RECOVERED, 'recovered', '收回已核销款项'],
  ['credit', interest, 'interest', '利息收入'],
  ['credit', '605103', 'charge', '手续费收入'],
  ['credit', '605104', 'lateCharge', '违约金收入'],
  ['credit', DEPOSITS, 'margin', '收到保证金'],
];

/** Interest isn't in the books before it is paid. */
const relieved = (principal: string): Line[] => [
  ['debit', WAIVED, 'waived', '减免本金'],
  ['debit', LOST, 'writtenOff', '核销本金'],
  ['credit', principal, 'principal', '减免或核销本金'],
];

/** What was held back from the payment is lent, too. */
const lent = (account: string, what: string): Line[] => [
  ['debit', account, 'loan', what],
  ['credit', BANK_OUT, 'amount', what],
  ['credit', '605103', 'charge', '内扣手续费'],
  ['credit', DEPOSITS, 'margin', '内扣保证金'],
];

/**
 * Both lines use the same field, so such an entry balances by itself, unlike a payout, where
 * `loan` has to equal `amount` plus charge and margin: 100000 lent with 2000 charge and 3000
 * margin pays out 95000.
 */
const paid = (account: string, what: string): Line[] => [
  ['debit', account, 'amount', what],
  ['credit', BANK_OUT, 'amount', what],
];

/**
 * Each pair of event and kind fits one template at most, so their order doesn't decide which is
 * found; a second one for the same pair would be hidden by the first. Kinds are compared as whole
 * strings, so '0' doesn't catch '0factoring'. They have to be codes of `bookedKind` in pm_param,
 * and the types codes of `documentType`. An unclaimed receipt uses `bank` on both sides, as the
 * whole sum waits on one account until it is claimed.
 */
export const examples = [
  template(
    'voucherlease',
    ['租赁收款', 'Receipt on a lease'],
    [BOOKED.collected, ['lease'], 'DZ'],
    collected(LEASES, '605101'),
  ),
  template(
    'voucherfactoring',
    ['保理收款', 'Receipt on factoring'],
    [BOOKED.collected, ['factoring'], 'DZ'],
    collected(FACTORING, '605102'),
  ),
  template(
    'voucherrelievedlease',
    ['租赁减免核销', 'Waiver or write-off on a lease'],
    [BOOKED.relieved, ['lease'], 'SA'],
    relieved(LEASES),
  ),
  template(
    'voucherrelievedfactoring',
    ['保理减免核销', 'Waiver or write-off on factoring'],
    [BOOKED.relieved, ['factoring'], 'SA'],
    relieved(FACTORING),
  ),
  template(
    'voucherunclaimed',
    ['未认领收款', 'Unclaimed receipt'],
    [BOOKED.unclaimed, [], 'DA'],
    [
      ['debit', BANK_IN, 'bank', '收到待认领款项'],
      ['credit', UNCLAIMED, 'bank', '收到待认领款项'],
    ],
  ),
  template(
    'voucherbalance',
    ['收款余额', 'Rest of a receipt'],
    [BOOKED.balance, [], 'DA'],
    [
      ['debit', BANK_IN, 'bank', '客户多付款项'],
      ['debit', UNCLAIMED, 'unclaimed', '客户多付款项'],
      ['credit', BALANCES, 'balance', '客户多付款项'],
    ],
  ),
  template('voucherpayment0', ['放款付款', 'Payout of a lease'], [BOOKED.paid, ['0'], 'KZ'], lent(LEASES, '支付放款')),
  template(
    'voucherpayment0f',
    ['保理放款付款', 'Payout of factoring'],
    [BOOKED.paid, ['0factoring'], 'KZ'],
    lent(FACTORING, '支付保理款'),
  ),
  template(
    'voucherpayment1',
    ['保证金退还', 'Deposit refund'],
    [BOOKED.paid, ['1'], 'KZ'],
    paid(DEPOSITS, '退还保证金'),
  ),
  template('voucherpayment2', ['法律费用付款', 'Law fee'], [BOOKED.paid, ['2'], 'KZ'], paid(LAW_FEES, '支付法律费用')),
  template('voucherpayment3', ['其他退款', 'Other refund'], [BOOKED.paid, ['3'], 'KZ'], paid(BALANCES, '退还客户余款')),
  template('voucherpayment4', ['其他付款', 'Other payment'], [BOOKED.paid, ['4'], 'KZ'], paid(EXPENSES, '支付费用')),
];
