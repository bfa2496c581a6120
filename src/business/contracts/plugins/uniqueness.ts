/** Numbers that only one contract may hold. */
import { trStr } from '@/core/utilsI18n';
import { holding, isHeldByAnother } from '@/engine/rules/holding';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';

const FINANCING_CONTRACTS = 'financing_contract_info';
/**
 * Main and loan contracts are stored apart, so a loan contract's number has to be looked up in
 * both places.
 */
const MAIN_CONTRACTS = { serviceName: 'contract', collectionName: 'contract_main_info' };
const LOAN_CONTRACTS = { serviceName: 'contract', collectionName: 'contract_loan_info' };

/**
 * Shared by the checks of paper, main and loan contract numbers, and built on each call so that it
 * follows the current language.
 */
const contractNumberIsTaken = () =>
  trStr('当前录入的合同编号已被占用，请重新录入！', 'This contract number is taken, please enter another!');

/**
 * Each validator looks at the name of the field it was called for and leaves others alone. An
 * empty value isn't looked up, so whether a number is required must be settled elsewhere.
 */
export const validators: Rules['validators'] = {
  async paperContractCode(call, services) {
    const { value, rule } = call;
    if (rule.field !== 'paperContractCode' || !value) return undefined;
    const place = { serviceName: 'customer', collectionName: FINANCING_CONTRACTS };
    // Gives the message if another document holds the number, and false if it is free.
    return (await isHeldByAnother(call, services, place, { paperContractCode: value })) && contractNumberIsTaken();
  },

  /** A loan contract may bear the number of its own main contract. */
  async ContractCode(call, services) {
    // Serves two fields whose names differ only in the case of the first letter: ContractCode is
    // looked up among main contracts, contractCode among main and loan contracts.
    const { value, rule, rootFormData, auditFormData } = call;
    if (!value) return undefined;
    if (rule.field === 'ContractCode')
      return (
        (await isHeldByAnother(call, services, MAIN_CONTRACTS, { ContractCode: value })) && contractNumberIsTaken()
      );
    if (rule.field !== 'contractCode') return undefined;
    // The id of the main contract comes from the audited document's form where there is one,
    // otherwise from the form at hand.
    const { contractId } = auditFormData?.content?.formData ?? rootFormData;
    // Asks for the holders themselves and not just whether there are any, because the loan's own
    // main contract has to be left out.
    const main = await holding(services, MAIN_CONTRACTS, { ContractCode: value });
    // If main contract m1 holds the number, a loan under m1 may bear it, but one under m2 may not.
    // The loan contracts are searched only if no foreign main contract was found.
    const isTaken =
      main.some(({ uniqueId }) => uniqueId !== contractId) ||
      (await isHeldByAnother(call, services, LOAN_CONTRACTS, { contractCode: value }));
    return isTaken && contractNumberIsTaken();
  },

  async accessoryCode(call, services) {
    const { value, rule } = call;
    if (rule.field !== 'accessoryCode' || !value) return undefined;
    const place = { serviceName: 'contract', collectionName: 'contract_accessory_info' };
    // Accessory contracts are compared only among themselves, so a number that a main contract
    // bears doesn't count here.
    const isTaken = await isHeldByAnother(call, services, place, { accessoryCode: value });
    return isTaken && trStr('合同编号重复，请重新输入', 'This contract number is taken, please enter another');
  },
};

export const titles: RuleTitles = {
  validators: {
    paperContractCode: ['纸质合同编号未重复', 'Paper contract number is free'],
    ContractCode: ['合同编号未重复', 'Contract number is free'],
    accessoryCode: ['附属合同编号未重复', 'Accessory contract number is free'],
  },
};
