/** How claims end in bankruptcy and before court: what is paid to whom, and what is still to be filled in elsewhere. */
import type { FormValues } from '@/core/documents';
import { sumOf } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { refusing } from '@/engine/rules/refusing';

/**
 * Spread into trStr, so Chinese must come first.
 */
type Said = readonly [chinese: string, english: string];

interface Plan {
  /**
   * Name of the form field that holds the rows of the plan.
   */
  list: string;
  isMissing: Said;
  differs: Said;
}

const SETTLEMENT: Plan = {
  list: 'compromiseInfo',
  isMissing: ['和解金额支付计划表为空,请重新维护', 'There is no payment plan for the settlement: please fill it in'],
  differs: [
    '计划和解金额（元）之和与和解金额（元）不相等，请重新维护',
    "The planned payments don't add up to the settlement amount: please correct them",
  ],
};
const TRANSFER: Plan = {
  list: 'plansTopayInfo',
  isMissing: [
    '转让价款支付计划表为空,请重新维护',
    'There is no payment plan for the transfer price: please fill it in',
  ],
  differs: [
    '计划支付金额（元）之和与转让价款（元）不相等，请重新维护',
    "The planned payments don't add up to the transfer price: please correct them",
  ],
};
/**
 * Ways without an entry, such as "2", have no plan to compare and are saved without this check.
 */
const PLANS: Readonly<Record<string, Plan | undefined>> = {
  1: SETTLEMENT,
  3: TRANSFER,
  4: SETTLEMENT,
  5: SETTLEMENT,
};

/**
 * A function, so that the text is chosen when it is shown and not when the module loads.
 */
const planIsElsewhere = () =>
  trStr('请到和解页面中输入付款计划', 'Please enter the payment plan on the page of the settlement');

export const beforeSave: Rules['beforeSave'] = {
  /** The amount is compared as it was written: 100.00 isn't 100. */
  compromise: refusing('error', ({ state }) => {
    // The other fields stay together in `form`, because which of them holds the plan is known only
    // from the way of settlement.
    const { waysOfResslution, causeOfBankruptcy, ...form } = state.currentFormData;
    const plan = PLANS[String(waysOfResslution)];
    if (!plan) return false;
    const rows = form[plan.list] as FormValues[] | null | undefined;
    // Only null or undefined counts as missing here; an empty list goes on to the comparison.
    if (!rows) return trStr(...plan.isMissing);
    const sum = sumOf(rows, ({ compensationAmount }) => compensationAmount);
    // An amount that isn't set is compared as '', which no sum equals, so the save is refused.
    // Payments of 60 and 40 match 100 and '100' alike.
    return String(sum) !== String(causeOfBankruptcy ?? '') && trStr(...plan.differs);
  }),

  bankruptSave: refusing('error', ({ state }, { message }) => {
    const { waysOfResolution, settlementInfo } = state.currentFormData;
    // Way '1' only brings a notice and the save goes on; way '2' is refused while its table is
    // undefined or empty.
    if (waysOfResolution === '1') message.success(planIsElsewhere());
    const isMissing = waysOfResolution === '2' && !(settlementInfo as FormValues[] | undefined)?.length;
    return isMissing && trStr('请维护受偿金额支付表', 'Please fill in the table of the amounts received');
  }),

  // Only reminds: both warnings can appear for one judgment, and true is returned in each case, so
  // the save isn't held up.
  savejudgment({ state }, { message }) {
    const { isApplyExecute, documentType } = state.currentFormData;
    if (isApplyExecute === '1')
      message.warning(trStr('请维护强制执行信息', 'Please fill in the information on the enforcement'));
    if (documentType === '2') message.warning(planIsElsewhere());
    return true;
  },
};

export const titles: RuleTitles = {
  beforeSave: {
    compromise: ['和解或转让计划合计相符', 'Planned payments add up'],
    bankruptSave: ['破产受偿表已填', 'Payments of a bankruptcy are there'],
    savejudgment: ['判决后的提醒', 'Reminder after a judgment'],
  },
};
