/** What follows from the amount of a payment: its charges, what reaches the payees, and whether the plan still fits. */
import { compareAmounts, readAmount, roundTo, subtractAmounts, sumOf } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue, listIn } from '@/core/values';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field } from '@/engine/settings';
import { feeIn, heldBack, withFee } from '../paymentCharges';

/**
 * Both collections that the fee is worked out from are asked of this one service.
 */
const serviceName = 'contract';

/**
 * The params of a rule hold the names of fields, not their values; the values are looked up in the
 * form data by them.
 */
type Names = Readonly<Record<string, string>>;

export const linkCalc: Rules['linkCalc'] = {
  // The fee is shared out by what this payment takes of the whole sum. It is reckoned from the
  // stored contract and its stored invoices, not from the fee that already stands in the form.
  async drawdownFactoringFee({ formData }, { strict, message }) {
    const { chargeList, singleFactorProtocolCode, transferPaymentSum, NowAmount1, invoiceInfo } = formData;
    const condition = { singleFactorProtocolCode };
    const ask = (collectionName: string) =>
      // Without its code there is no agreement, and not everybody's.
      isEmptyValue(singleFactorProtocolCode) ? [] : strict.getDocuments({ serviceName, collectionName, condition });
    // The two requests don't depend on each other and run together; if one fails, the rule fails
    // too. Without a contract the first list is empty, `contract` is undefined, and the optional
    // chain below hands on no charges.
    const [[contract], invoices] = await Promise.all([ask('contract_main_info_res'), ask('contract_invoice_info_res')]);
    // With a fee of 1000, 300 charged, a total of 10,000 and 2000 taken, an amount of 4000 gives
    // 400. An amount of 8000 reaches the total and gets the remaining 700, so that the shares add
    // up to the fee.
    const charges = withFee(chargeList, {
      fee: feeIn(contract?.content.formData.chargeList),
      charged: sumOf(invoices, ({ content }) => feeIn(content.formData.chargeList)),
      total: readAmount(transferPaymentSum || 0),
      taken: sumOf(listIn(invoiceInfo), 'invoicedFactorAmount'),
      amount: readAmount(NowAmount1 || 0),
    });
    if (!charges) message.warning(trStr('drawdown可用额不足!', 'Not enough is left to draw on!'));
    // When not enough is left, the user keeps the list as it was, with its former fee.
    return charges ?? chargeList;
  },

  // Deposits and charges are both taken off: a loan of 1000 with 100 and 20 held back pays out
  // 880. An amount that isn't filled in counts as 0.
  netDrawdownAmount({ params, formData }, { message }) {
    const { loanAmount = '', marginList = '', chargeList = '' } = params as Names;
    const held = heldBack(formData[chargeList], formData[marginList]);
    const net = subtractAmounts(readAmount(formData[loanAmount] || 0), held);
    // Zero passes, for a payment may be held back as a whole; only a negative rest is refused.
    if (compareAmounts(net, 0) >= 0) return roundTo(net);
    message.error(trStr('内扣金额大于本次放款金额！', 'More is held back than is paid out!'));
    return '';
  },

  plannedPaymentTotal({ params, formData }, { message }) {
    const { grantPlan = '', selledReceivables = '' } = params as Names;
    // The plan is added up from its rows. The receivables are merely its upper limit and never the
    // result.
    const planned = sumOf(listIn(formData[grantPlan]), 'payAmount');
    // Equal sums fit: payments of 300 and 200 pass against 500, but against 400 the result is ''.
    if (compareAmounts(readAmount(formData[selledReceivables] || 0), planned) >= 0) return planned;
    message.error(
      trStr(
        '计划付款金额合计大于转让的应收账款,请重新维护分次付款明细',
        'The planned payments exceed the receivables that were sold. Please correct the plan',
      ),
    );
    return '';
  },
};

/**
 * The part of each key after "params." has to match the name that the rule reads from its params.
 * The rule for the factoring fee has no entry, since its field names are fixed in the code.
 */
export const settings: RuleSettings = {
  linkCalc: {
    netDrawdownAmount: {
      'params.loanAmount': field('放款金额字段', 'Field with the amount'),
      'params.marginList': field('保证金字段', 'List of deposits'),
      'params.chargeList': field('费用字段', 'List of charges'),
    },
    plannedPaymentTotal: {
      'params.grantPlan': field('放款计划字段', 'List of payments'),
      'params.selledReceivables': field('转让应收账款字段', 'Field with the receivables'),
    },
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    drawdownFactoringFee: ['按本次放款分摊保理费', "This payment's share of the factoring fee"],
    netDrawdownAmount: ['内扣后的放款金额', 'Paid out after deductions'],
    plannedPaymentTotal: ['计划付款合计', 'Planned payments in total'],
  },
};
