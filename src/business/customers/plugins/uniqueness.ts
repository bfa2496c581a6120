/** Codes that only one customer may hold. */
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { holding, isHeldByAnother } from '@/engine/rules/holding';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';

const CUSTOMERS = { serviceName: 'customer', collectionName: 'customer_basic_info' };
const OPPORTUNITIES = { serviceName: 'customer', collectionName: 'Opportunity_Info' };

/**
 * Keyed by the name of the checked field. A field that isn't listed has no message, and
 * `checkCreditCode` then lets its value pass.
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

export const validators: Rules['validators'] = {
  // Looks among the customers first and, for `licenseNum` alone, among the opportunities too. A
  // text refuses the value; undefined or false lets it pass.
  async checkCreditCode({ value, rule: { field }, rootFormData }, services) {
    if (!value || isOwnCompany(rootFormData)) return undefined;
    const { custId } = rootFormData;
    const [chinese, english] = TAKEN[field] ?? [];
    const customers = await holding(services, CUSTOMERS, { [field]: value });
    // Records with the customer's own `custId` don't count: for ZL1 a find of ZL1 passes, while
    // one of ZL2 refuses the code.
    if (customers.some(({ content }) => content.formData.custId !== custId) && chinese) return trStr(chinese, english);
    if (field !== 'licenseNum') return undefined;
    const opportunities = await holding(services, OPPORTUNITIES, { [field]: value });
    // An opportunity names its customer in `BPCode`, so that is what is compared with `custId`
    // here.
    return (
      opportunities.some(({ content }) => content.formData.BPCode !== custId) && chinese && trStr(chinese, english)
    );
  },

  /** Other forms of a customer's code, which opportunities hold as well. */
  async checkCreditCodeSJ({ value, rule: { field }, rootFormData: { BPCode } }, services) {
    if (!value) return undefined;
    // Ends without a mark, because only the refusal on account of an opportunity adds one below.
    const message = trStr(
      '统一社会信用代码/事业单位唯一标识码重复，请重新输入',
      'This credit or institution code is taken, please enter another',
    );
    const customers = await holding(services, CUSTOMERS, { [field]: value });
    // The form under check is known by `BPCode`, the customers found by `custId`; equal values
    // mean the same company. By the same rule several opportunities with one `BPCode` may share a
    // code.
    if (customers.some(({ content }) => content.formData.custId !== BPCode)) return message;
    const opportunities = await holding(services, OPPORTUNITIES, { [field]: value });
    return opportunities.some(({ content }) => content.formData.BPCode !== BPCode) && message + trStr('！', '!');
  },

  /** One entry in force for each company on the black list. */
  async checkBlackCreditCode(call, services) {
    const { rule, rootFormData } = call;
    const { blackStatus, unifiedCreditCode } = rootFormData;
    const isAsked = rule.field === 'blackStatus' || rule.field === 'unifiedCreditCode';
    // The rule may hang on other fields, where it does nothing. An entry whose status isn't 'in'
    // passes without a lookup.
    if (!isAsked || !unifiedCreditCode || blackStatus !== 'in') return undefined;
    const place = { serviceName: 'customer', collectionName: 'black_customer' };
    // Code and status are sought together, so an entry with the same code but another status is no
    // obstacle.
    if (!(await isHeldByAnother(call, services, place, { unifiedCreditCode, blackStatus }))) return undefined;
    // The finding is the same for both fields; only at the status does the text also offer to
    // change the status.
    return rule.field === 'blackStatus'
      ? trStr(
          '当前统一信用代码重复，请重新输入或修改状态为失效!',
          'This credit code is taken: enter another, or set the status to lapsed!',
        )
      : trStr('统一信用代码重复，请重新输入!', 'This credit code is taken, please enter another!');
  },
};

export const titles: RuleTitles = {
  validators: {
    checkCreditCode: ['客户证件代码未重复', 'Customer code is free'],
    checkCreditCodeSJ: ['商机客户代码未重复', 'Customer code is free, opportunities included'],
    checkBlackCreditCode: ['不在黑名单中重复', 'One entry on the black list'],
  },
};
