/** Amounts and shares that must fit to what other documents hold. Each look-up rejects when it could not ask. */
import { type FormValues, where } from '@/core/documents';
import { addAmounts, numFormat, readAmount, subtractAmounts, sumOf } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { isOwnDocument } from '@/engine/rules/ownDocument';
import type { PluginServices, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { compareAmountsBy, fillTemplate } from '@/engine/rules/ruleTexts';
import { compareTo, operator } from '@/forms/plugins/comparisons';

/** The form data of the first document with this id; nothing where there is no id to ask for. */
async function creditDocument({ strict }: PluginServices, collectionName: string, uniqueId: unknown) {
  if (isEmptyValue(uniqueId)) return undefined;
  const searchFactors = where({ uniqueId });
  const payLoad = { serviceName: 'credit', collectionName, searchFactors };
  const [found] = await strict.getDocumentsByCondition({ payLoad });
  return found?.content.formData;
}

/** What a process adds to the part of a limit that can't be taken back. */
const ADDED: Record<string, string | undefined> = {
  'LimitAddition:LimitAddition': 'applyLimitAmountAdd',
  'LimitAmend:LimitAmend': undefined,
};

/** Shares are typed with four decimals at most. */
const WHOLE = 100.0001;

export const validators: Rules['validators'] = {
  /** The shares of all holders of a customer. */
  async shareholdingValidate(call, { strict }) {
    const { value, rule, refData } = call;
    if (isEmptyValue(value)) return undefined;
    const customerId = (refData?.custBasicInfo as FormValues | undefined)?.id;
    const place = { serviceName: 'customer', collectionName: 'customer_shareholder_info' };
    const stored = customerId ? await strict.getDocuments({ ...place, condition: { customerId } }) : [];
    const others = stored.filter((holder) => !isOwnDocument(holder, call));
    const sum = addAmounts(
      value,
      sumOf(others, ({ content }) => content.formData[rule.field]),
    );
    if (sum <= WHOLE) return undefined;
    const said = stored.length
      ? trStr('所有股东持股比例%之和不能大于100', 'The shares of all holders may not add up to more than 100%')
      : trStr('持股比例%不能大于100', 'A share may not exceed 100%');
    return `${said}!`;
  },

  /** A customer's part of a shared limit covers what is available and used. */
  async checkMaxAmountShare(call, { strict, taskGuide }) {
    const { value, rule, rootFormData, parentFormData, refData } = call;
    const { availableAmount, usedAmount, custId } = rootFormData;
    if ([value, availableAmount, usedAmount].some(isEmptyValue)) return undefined;
    const applyId = parentFormData?.applyId;
    const place = { serviceName: 'credit', collectionName: 'limit_credit_info' };
    const shares = applyId ? await strict.getDocuments({ ...place, condition: { applyId } }) : [];
    const share = shares.find(({ content }) => content.formData.custId === custId)?.content.formData;
    const page = refData?._rootComponent;
    const processDefinitionId = (page && taskGuide().getProcDefId(page)) ?? '';
    const added = processDefinitionId in ADDED ? ADDED[processDefinitionId] : 'forfaitingAmount';
    const floor = addAmounts(availableAmount, usedAmount, added && share?.[added]);
    if (!(readAmount(value) < floor)) return undefined;
    const offered = { rule, value, rootFormData, parentFormData, processDefinitionId };
    return fillTemplate(trStr(String(rule.messagevalue ?? '')), { ...offered, forfaitingAmount: numFormat(floor) });
  },

  /** What the customers of a shared limit borrow together, with what the limit holds besides leasing. */
  borrowSumLimit({ value, rule, rootFormData, parentFormData = rootFormData }) {
    const compared = parentFormData[String(rule.compareTo)];
    if (isEmptyValue(compared)) return undefined;
    const { shareCustomers, totalLimitAmount, leasingAmount } = parentFormData;
    const borrowed = sumOf(shareCustomers as FormValues[] | undefined, ({ uniqueId, borrowAmount }) =>
      uniqueId === rootFormData.uniqueId ? value : borrowAmount,
    );
    const sum = addAmounts(borrowed, subtractAmounts(totalLimitAmount, leasingAmount));
    return !compareAmountsBy(rule.operator, sum, compared) && (trStr(rule.message) ?? '');
  },

  /** The total of the credit application behind the customer's limit. */
  async checkMaxAmount({ value, rule, refData }, services) {
    const limitId = rule.id ?? refData?.limitId;
    if (isEmptyValue(limitId)) {
      services.message.error(`${trStr('该客户无额度信息', 'This customer has no credit limit')}!`);
      return undefined;
    }
    const limit = await creditDocument(services, 'limit_credit_info_res', limitId);
    const application = await creditDocument(services, 'limit_credit_apply_res', limit?.applyId);
    const highest = addAmounts(application?.totalCreditAmount);
    if (!(readAmount(value) > highest)) return undefined;
    const isHighest = trStr('最高额度为', 'The highest amount is ');
    return `${isHighest}${numFormat(highest)},${trStr('请重新输入', ' please enter another')}!`;
  },
};

export const settings: RuleSettings = {
  validators: {
    checkMaxAmountShare: { messagevalue: { kind: 'lines', label: ['提示模板', 'Message with places to fill'] } },
    borrowSumLimit: { operator, compareTo },
    checkMaxAmount: { id: { kind: 'text', label: ['额度编号', 'Id of the limit'], isComputed: true } },
  },
};

export const titles: RuleTitles = {
  validators: {
    shareholdingValidate: ['持股比例合计', 'Total of all shares'],
    checkMaxAmountShare: ['共享额度中的份额足够', 'Part of a shared limit is enough'],
    borrowSumLimit: ['共享额度的借用合计', 'Borrowed of a shared limit'],
    checkMaxAmount: ['不超过授信申请总额', 'Within the credit application'],
  },
};
