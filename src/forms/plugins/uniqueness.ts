/** Codes and combinations of values that only one document may hold. */
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { isOwnDocument } from '@/engine/rules/ownDocument';
import type { PluginServices, Rules, RuleTitles, ValidatorCall } from '@/engine/rules/pluginContract';

/**
 * Together the two names say where to ask; the condition with the values is handed to holding
 * separately, so one Place serves several fields.
 */
export interface Place {
  serviceName: string;
  collectionName: string;
}

/** The documents whose form data hold these values. Rejects when it could not ask, so that nothing passes by luck. */
export const holding = ({ strict }: PluginServices, { serviceName, collectionName }: Place, condition: FormValues) =>
  strict.getDocuments({ serviceName, collectionName, condition });

/**
 * A stored document that is being edited turns up in its own search, so hits that isOwnDocument
 * recognises don't count. One other hit is enough, and an empty result gives false. A lookup that
 * fails is not caught here: the rejection passes on to the validator's caller.
 */
const isHeldByAnother = async (call: ValidatorCall, services: PluginServices, place: Place, condition: FormValues) =>
  (await holding(services, place, condition)).some((document) => !isOwnDocument(document, call));

const CUSTOMERS = { serviceName: 'customer', collectionName: 'customer_basic_info' };
const OPPORTUNITIES = { serviceName: 'customer', collectionName: 'Opportunity_Info' };

/**
 * A bare collection name and no Place, because its users pair it with different services:
 * paperContractCode with customer, financingContractCodeValidator with contract.
 */
const FINANCING_CONTRACTS = 'financing_contract_info';
const MAIN_CONTRACTS = { serviceName: 'contract', collectionName: 'contract_main_info' };
const LOAN_CONTRACTS = { serviceName: 'contract', collectionName: 'contract_loan_info' };

const contractNumberIsTaken = () =>
  trStr('当前录入的合同编号已被占用，请重新录入！', 'This contract number is taken, please enter another!');

/**
 * Keyed by the name of the field under check. The texts stay as pairs so that trStr runs only when
 * a clash is reported; a field without an entry here gets no message from checkCreditCode.
 */
const TAKEN: Record<string, readonly [chinese: string, english: string]> = {
  licenseNum: ['统一社会信用代码重复，请重新输入！', 'This credit code is taken, please enter another!'],
  publicInstitutionCode: [
    '事业单位唯一标识码重复，请重新输入！',
    'This institution code is taken, please enter another!',
  ],
  taxIdentNum: ['纳税人识别号重复，请重新输入！', 'This taxpayer number is taken, please enter another!'],
};

/** The firm's own companies share their codes. */
const isOwnCompany = ({ custName, custEnglishName }: FormValues) =>
  String(custName ?? '').includes('Quorlen') || !custEnglishName || String(custEnglishName).includes('Quorlen');

/**
 * A validator answers with the message to show, or with undefined or false when it has no
 * objection. Most leave early while a value they need is empty, which also saves the request.
 */
export const validators: Rules['validators'] = {
  async creditCode({ value, rule, rootFormData }, services) {
    if (!value) return undefined;
    const place = { serviceName: 'financing', collectionName: 'financing_customer_info' };
    const found = await holding(services, place, { [rule.field]: value });
    // Hits are told apart by custCode and not by document id, so several documents of one customer
    // may share the code. With custCode C1 in the form, a hit of C1 passes and a hit of C2 is a
    // clash.
    const isTaken = found.some(({ content }) => content.formData.custCode !== rootFormData.custCode);
    return isTaken && trStr('统一信用代码重复，请重新输入！', 'This credit code is taken, please enter another!');
  },

  async checkCreditCode({ value, rule: { field }, rootFormData }, services) {
    if (!value || isOwnCompany(rootFormData)) return undefined;
    const { custId } = rootFormData;
    // The empty fallback leaves chinese undefined for a field that TAKEN doesn't list, and the
    // tests on chinese below then keep such a field from being reported.
    const [chinese, english] = TAKEN[field] ?? [];
    const customers = await holding(services, CUSTOMERS, { [field]: value });
    if (customers.some(({ content }) => content.formData.custId !== custId) && chinese) return trStr(chinese, english);
    // Only licenseNum is looked up among the opportunities too; for other fields the answer of the
    // customers is final.
    if (field !== 'licenseNum') return undefined;
    const opportunities = await holding(services, OPPORTUNITIES, { [field]: value });
    // An opportunity refers to its customer by BPCode, so that is what must equal the custId of
    // the form.
    return (
      opportunities.some(({ content }) => content.formData.BPCode !== custId) && chinese && trStr(chinese, english)
    );
  },

  /** Other forms of a customer's code, which opportunities hold as well. */
  async checkCreditCodeSJ({ value, rule: { field }, rootFormData: { BPCode } }, services) {
    if (!value) return undefined;
    const message = trStr(
      '统一社会信用代码/事业单位唯一标识码重复，请重新输入',
      'This credit or institution code is taken, please enter another',
    );
    const customers = await holding(services, CUSTOMERS, { [field]: value });
    // In this form the customer's id stands in BPCode. It is compared with custId among customers
    // and with BPCode among opportunities, so records of the same customer don't clash with each
    // other. A clash here spares the second request.
    if (customers.some(({ content }) => content.formData.custId !== BPCode)) return message;
    const opportunities = await holding(services, OPPORTUNITIES, { [field]: value });
    return opportunities.some(({ content }) => content.formData.BPCode !== BPCode) && message + trStr('！', '!');
  },

  /** One entry in force for each company on the black list. */
  async checkBlackCreditCode(call, services) {
    const { rule, rootFormData } = call;
    const { blackStatus, unifiedCreditCode } = rootFormData;
    // The clash arises from two fields together, so the rule may sit on either one; on other
    // fields it stays silent.
    const isAsked = rule.field === 'blackStatus' || rule.field === 'unifiedCreditCode';
    if (!isAsked || !unifiedCreditCode || blackStatus !== 'in') return undefined;
    const place = { serviceName: 'customer', collectionName: 'black_customer' };
    // The status is part of the condition: an entry with the same code but another status is not
    // found and doesn't block this one.
    if (!(await isHeldByAnother(call, services, place, { unifiedCreditCode, blackStatus }))) return undefined;
    return rule.field === 'blackStatus'
      ? trStr(
          '当前统一信用代码重复，请重新输入或修改状态为失效!',
          'This credit code is taken: enter another, or set the status to lapsed!',
        )
      : trStr('统一信用代码重复，请重新输入!', 'This credit code is taken, please enter another!');
  },

  /** One credit application for each customer, trade structure and currency. */
  async creditType(call, services) {
    const { rule, rootFormData, refData } = call;
    const { tradeStructure, creditCurrency } = rootFormData;
    const isAsked = rule.field === 'tradeStructure' || rule.field === 'creditCurrency';
    // The customer is taken from the reference data and not from the form. Without it no request
    // is made.
    const custId = (refData?.custBasicInfo as FormValues | undefined)?.uniqueId;
    if (!isAsked || !custId || !tradeStructure || !creditCurrency) return undefined;
    const place = { serviceName: 'customer', collectionName: 'credit_application_info' };
    // All three values must agree for a clash: the same customer and trade structure in a second
    // currency is accepted.
    const isTaken = await isHeldByAnother(call, services, place, { custId, tradeStructure, creditCurrency });
    return isTaken && trStr(rule.message);
  },

  async paperContractCode(call, services) {
    const { value, rule } = call;
    if (rule.field !== 'paperContractCode' || !value) return undefined;
    const place = { serviceName: 'customer', collectionName: FINANCING_CONTRACTS };
    return (await isHeldByAnother(call, services, place, { paperContractCode: value })) && contractNumberIsTaken();
  },

  async financingContractCodeValidator(call, services) {
    const { value, rule, rootFormData } = call;
    if (!value) return undefined;
    const { contractCode } = rootFormData;
    const place = { serviceName: 'contract', collectionName: FINANCING_CONTRACTS };
    // The hits are needed themselves here, not just a yes or no, because their contractCode is
    // compared next; hence the filter instead of isHeldByAnother.
    const others = (await holding(services, place, { [rule.field]: value })).filter(
      (document) => !isOwnDocument(document, call),
    );
    // Financing contracts under one contractCode may share a number. If the form has contractCode
    // A, another document with A passes and one with B is a clash; if the form has none, another
    // document with the number is always a clash.
    return (
      others.some(({ content }) => !contractCode || content.formData.contractCode !== contractCode) &&
      trStr('融资合同编号重复，请重新输入！', 'This financing contract number is taken, please enter another!')
    );
  },

  /** A loan contract may bear the number of its own main contract. */
  async ContractCode(call, services) {
    const { value, rule, rootFormData, auditFormData } = call;
    if (!value) return undefined;
    // The two field names differ only in their first letter. ContractCode is checked among main
    // contracts alone, contractCode among main and loan contracts.
    if (rule.field === 'ContractCode')
      return (
        (await isHeldByAnother(call, services, MAIN_CONTRACTS, { ContractCode: value })) && contractNumberIsTaken()
      );
    if (rule.field !== 'contractCode') return undefined;
    // The stored document's contractId goes before the one in the form. It names the main contract
    // whose number may be repeated; when it is missing, a main contract with this number counts as
    // a clash.
    const { contractId } = auditFormData?.content?.formData ?? rootFormData;
    const main = await holding(services, MAIN_CONTRACTS, { ContractCode: value });
    // Loan contracts are asked only if no main contract clashes, since the second operand is then
    // skipped.
    const isTaken =
      main.some(({ uniqueId }) => uniqueId !== contractId) ||
      (await isHeldByAnother(call, services, LOAN_CONTRACTS, { contractCode: value }));
    return isTaken && contractNumberIsTaken();
  },

  async accessoryCode(call, services) {
    const { value, rule } = call;
    if (rule.field !== 'accessoryCode' || !value) return undefined;
    const place = { serviceName: 'contract', collectionName: 'contract_accessory_info' };
    const isTaken = await isHeldByAnother(call, services, place, { accessoryCode: value });
    return isTaken && trStr('合同编号重复，请重新输入', 'This contract number is taken, please enter another');
  },

  /** One plan in force for each department of a list. */
  departmentPlanUnique(call) {
    const { value, rule, parentFormData } = call;
    // The other plans are read from the parent form and not from the server, so this validator
    // needs no waiting. A missing list counts as empty.
    const plans = (parentFormData?.newDeptPlan ?? []) as FormValues[];
    // A row of the same department blocks the value only with KPIStatus 4, and the row under check
    // doesn't count against itself.
    const isTaken = plans.some(
      (plan) => plan.departmentName === value && plan.KPIStatus === '4' && !isOwnDocument(plan, call),
    );
    // An empty department is never reported, even if another row is empty as well.
    return Boolean(value) && isTaken && trStr(rule.message);
  },
};

export const titles: RuleTitles = {
  validators: {
    creditCode: ['统一社会信用代码未重复', 'Credit code is free'],
    checkCreditCode: ['客户证件代码未重复', 'Customer code is free'],
    checkCreditCodeSJ: ['商机客户代码未重复', 'Customer code is free, opportunities included'],
    checkBlackCreditCode: ['不在黑名单中重复', 'One entry on the black list'],
    creditType: ['授信申请未重复', 'One credit application of a kind'],
    paperContractCode: ['纸质合同编号未重复', 'Paper contract number is free'],
    financingContractCodeValidator: ['融资合同编号未重复', 'Financing contract number is free'],
    ContractCode: ['合同编号未重复', 'Contract number is free'],
    accessoryCode: ['附属合同编号未重复', 'Accessory contract number is free'],
    departmentPlanUnique: ['每个部门一个有效计划', 'One plan for each department'],
  },
};
