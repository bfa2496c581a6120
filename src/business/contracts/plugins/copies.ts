/** How often a contract is signed, and why what was cleared differs from what was invoiced. */
import { roundTo } from '@/core/money';
import { isEmptyValue } from '@/core/values';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field } from '@/engine/settings';

/** For the lessor, the lessees and the registration. */
const COPIES = ['ContractNumLesser', 'ContractNumLessess', 'ContractNumRegistration'] as const;

/**
 * Both rules only return a value and change nothing in the form data.
 */
export const linkCalc: Rules['linkCalc'] = {
  /** Stands on each of the three counts. One that was emptied leaves no total. */
  contractCopiesTotal({ changedValue, params, formData }) {
    // currentKey says which count the rule stands on. The rest maps each count to the name of its
    // form field.
    const { currentKey, ...fields } = params as Record<string, string>;
    if (!COPIES.some((key) => key === currentKey)) return '';
    // The count being changed is taken from the call, because the form data may still hold its
    // former value.
    const counts = COPIES.map((key) => (key === currentKey ? changedValue : formData[fields[key] ?? '']));
    // A count that is missing adds 0, but an empty text parses to NaN, and one NaN makes the whole
    // sum NaN. So 2, 3 and nothing give 5, while 2, 3 and '' give NaN.
    const total = counts.reduce<number>((sum, count) => sum + Number.parseFloat(String(count ?? 0)), 0);
    return Number.isNaN(total) ? 0 : total;
  },

  // Gives a single space, which is not the same as an empty text.
  blankDiscountMode: () => ' ',
};

/**
 * The values may come as numbers or as texts, so they are turned into strings or rounded before
 * they are compared.
 */
interface Difference {
  difference?: unknown;
  explain?: unknown;
  contractBillType?: unknown;
  rentalFrequency?: unknown;
}

const MONTHLY = '1';
const ON_CLEARING = '0';

/**
 * Clearing is looked at first, and only a positive difference counts there. With bill type 0, a
 * difference of 5 gets the clearing reason, while -5 goes on to the rental frequency: monthly
 * gives the general reason, anything else the one about timing.
 */
function reasonFor(difference: number, { contractBillType, rentalFrequency }: Difference): string {
  if (String(contractBillType) === ON_CLEARING && difference > 0) return '清账开票未收款';
  return String(rentalFrequency) === MONTHLY ? '其他' : '非月度合同时间差异';
}

export const afterQuery: Rules['afterQuery'] = {
  /** What somebody has explained stays. */
  differenceExplain({ response }) {
    // A response that isn't a list is passed on as it came.
    if (!Array.isArray(response)) return response;
    for (const row of response as Difference[]) {
      // Rounding comes first, so that a tiny remainder such as 0.004 counts as no difference and
      // gets no reason.
      const difference = roundTo(row.difference ?? 0);
      // Fills the row in place, so the list returned below is the one that came in.
      if (difference && isEmptyValue(row.explain)) row.explain = reasonFor(difference, row);
    }
    return response;
  },
};

/**
 * The choices of currentKey use the same three keys as COPIES. A choice that isn't in COPIES would
 * give an empty total.
 */
export const settings: RuleSettings = {
  linkCalc: {
    contractCopiesTotal: {
      'params.ContractNumLesser': field('出租人份数字段', 'Field with the copies of the lessor'),
      'params.ContractNumLessess': field('承租人份数字段', 'Field with the copies of the lessees'),
      'params.ContractNumRegistration': field('登记份数字段', 'Field with the copies for registration'),
      'params.currentKey': {
        kind: 'choice',
        label: ['所在字段', 'Stands on'],
        choices: [
          ['ContractNumLesser', '出租人份数', 'Copies of the lessor'],
          ['ContractNumLessess', '承租人份数', 'Copies of the lessees'],
          ['ContractNumRegistration', '登记份数', 'Copies for registration'],
        ],
      },
    },
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    contractCopiesTotal: ['合同总份数', 'Copies of a contract'],
    blankDiscountMode: ['贴息方式留空', 'No way of discounting'],
  },
  afterQuery: {
    differenceExplain: ['清账与开票差异说明', 'Why clearing and invoices differ'],
  },
};
