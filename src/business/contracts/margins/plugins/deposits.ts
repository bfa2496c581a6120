/** Amounts of deposits and fees that follow from each other. */
import type { FormValues } from '@/core/documents';
import { multiply, readAmount, toCent } from '@/core/money';
import { isEmptyValue } from '@/core/values';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field } from '@/engine/settings';
import { sumOfDeducted } from '../deductions';

/** What a deposit is a share of, by the code that the user chose. */
const BASES: Readonly<Record<string, string>> = { contractAmount: 'principal', loanAmount: 'loanAmount' };

/** Half a cent counts upwards; without both amounts there is no share. */
function shareOf(amount: unknown, whole: unknown): number | null {
  const share =
    isEmptyValue(amount) || isEmptyValue(whole)
      ? Number.NaN
      : readAmount(amount as string) / readAmount(whole as string);
  return Number.isFinite(share) ? toCent(multiply(share, 100), Math.round) : null;
}

/** The full amounts, by the flag that says whether they have arrived. */
const FULL: Readonly<Record<string, string>> = {
  whetherArrived: 'marginCollectAmount',
  feeWhetherArrived: 'chargeAmount',
};

const arrived = (flag: string, formData: FormValues): unknown => {
  const name = FULL[flag];
  return name ? formData[name] : '0';
};

export const linkCalc: Rules['linkCalc'] = {
  /** Stands on the field with the base, and on the one with the amount. */
  marginScaleProcessor({ changedValue, params, formData, parentFormData = {} }) {
    const { calculationBase, marginCollectAmount } = params as Record<string, string>;
    if (calculationBase !== 'calculationBase') return undefined;
    const isBase = String(changedValue) in BASES;
    const base = BASES[String(isBase ? changedValue : formData.calculationBase)];
    const amount = isBase ? formData[marginCollectAmount ?? ''] : changedValue;
    return base && shareOf(amount, parentFormData[base]);
  },

  arrivedAmountProcessor({ changedValue, params, formData }) {
    if (changedValue === '0') return '0';
    return changedValue === '1' ? arrived((params as { flag: string }).flag, formData) : '';
  },

  deductedProcessor: ({ changedValue }) => sumOfDeducted(changedValue),
};

export const settings: RuleSettings = {
  linkCalc: {
    marginScaleProcessor: {
      'params.calculationBase': field('计算基数字段', 'Field with the base'),
      'params.marginCollectScale': field('比例字段', 'Field with the scale'),
      'params.marginCollectAmount': field('金额字段', 'Field with the margin'),
    },
    arrivedAmountProcessor: {
      'params.flag': {
        kind: 'choice',
        label: ['到账标志', 'What has arrived'],
        choices: [
          ['whetherArrived', '保证金', 'The deposit'],
          ['feeWhetherArrived', '手续费', 'The fee'],
        ],
      },
    },
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    marginScaleProcessor: ['按基数计算保证金比例', 'Share of the deposit in its base'],
    arrivedAmountProcessor: ['到账金额', 'Amount that has arrived'],
    deductedProcessor: ['抵扣合计', 'Deducted in all'],
  },
};
