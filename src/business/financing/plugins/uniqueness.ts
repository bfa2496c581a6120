/** Codes that one lender or one financing contract holds. */
import { trStr } from '@/core/utilsI18n';
import { holding } from '@/engine/rules/holding';
import { isOwnDocument } from '@/engine/rules/ownDocument';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';

const FINANCING_CONTRACTS = 'financing_contract_info';

/**
 * Both rules give a message when the code is taken and something falsy otherwise. An empty value
 * is passed without asking the service.
 */
export const validators: Rules['validators'] = {
  async creditCode({ value, rule, rootFormData }, services) {
    if (!value) return undefined;
    const place = { serviceName: 'financing', collectionName: 'financing_customer_info' };
    // The search uses the name of the field on which the rule stands, so that name is not fixed
    // here.
    const found = await holding(services, place, { [rule.field]: value });
    // Lenders are told apart by custCode: a credit code found on other documents with the same
    // custCode is not taken, one found under a different custCode is.
    const isTaken = found.some(({ content }) => content.formData.custCode !== rootFormData.custCode);
    return isTaken && trStr('统一信用代码重复，请重新输入！', 'This credit code is taken, please enter another!');
  },

  async financingContractCodeValidator(call, services) {
    const { value, rule, rootFormData } = call;
    if (!value) return undefined;
    const { contractCode } = rootFormData;
    const place = { serviceName: 'contract', collectionName: FINANCING_CONTRACTS };
    // The document being edited is removed first, or it would block its own number.
    const others = (await holding(services, place, { [rule.field]: value })).filter(
      (document) => !isOwnDocument(document, call),
    );
    // A contract without a contractCode yet counts each remaining document as a clash; otherwise
    // those with the same contractCode are passed over.
    return (
      others.some(({ content }) => !contractCode || content.formData.contractCode !== contractCode) &&
      trStr('融资合同编号重复，请重新输入！', 'This financing contract number is taken, please enter another!')
    );
  },
};

export const titles: RuleTitles = {
  validators: {
    creditCode: ['统一社会信用代码未重复', 'Credit code is free'],
    financingContractCodeValidator: ['融资合同编号未重复', 'Financing contract number is free'],
  },
};
