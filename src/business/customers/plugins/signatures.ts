/** Processors that begin the details of leases, payees and signatures with what is known of the parties. */
import { readAmount } from '@/core/money';
import { isEmptyValue } from '@/core/values';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field } from '@/engine/settings';

/** The customer sizes "small" and "micro", by code and by name. */
const SMALL = ['02', '03', '小型', '微型'];
const LARGEST_SMALL_LEASE = 10_000_000;
/** Direct lease and leaseback, with the codes that they have for small firms. */
const SMALL_LEASE: Readonly<Record<string, string>> = { 0: '2', 1: '3' };

/** Stands in fields that don't apply. */
const APART = '--';

const named = (params: unknown, setting: string, formData: Readonly<Record<string, unknown>>) =>
  formData[(params as Record<string, string>)[setting] ?? ''];

interface Project {
  content?: { formData?: { customerSize?: string } };
}

export const linkCalc: Rules['linkCalc'] = {
  smallMicroLeaseType({ formData: { leaseType, principal }, refData }) {
    const project = refData?.projectBasicInfo as Project | undefined;
    if (!project) return leaseType;
    const small = SMALL_LEASE[String(leaseType)];
    if (!small) return '';
    const isSmall = SMALL.includes(project.content?.formData?.customerSize ?? '');
    const isWithin = isEmptyValue(principal) || readAmount(principal) <= LARGEST_SMALL_LEASE;
    return isSmall && isWithin ? small : String(leaseType);
  },

  /** What is collected comes from the customer; what is paid goes to the manufacturer. */
  payeeNameByDirection({ formData: { collectOrExpend }, parentFormData, refData }) {
    if (isEmptyValue(collectOrExpend)) return '';
    if (collectOrExpend === '1') return parentFormData?.custName;
    return parentFormData?.manufacturerName || refData?.manufacturerName;
  },

  /** What applies to all customers names none. */
  scopeCustList: ({ params, formData }) =>
    named(params, 'scopeApplication', formData) === '1' ? [] : named(params, 'custList', formData),

  clearSealPersonFields: () => ['', '', '', ''],

  /** The signatory, and five details of the signature. Only those who sign by themselves name one. */
  signatureFieldDefaults({ params, formData, parentFormData }) {
    const { custType } = (formData.content as { formData?: { custType?: string } } | undefined)?.formData ?? {};
    const isOwn = custType === 'BLGS' || (custType === 'ZQR' && parentFormData?.businessType === '0');
    const isNamed = isOwn && named(params, 'signatureMethod', formData) === '1';
    return [isNamed ? '' : APART, ...Array(5).fill(APART)];
  },
};

export const settings: RuleSettings = {
  linkCalc: {
    scopeCustList: {
      'params.scopeApplication': field('适用范围字段', 'Field with the scope'),
      'params.custList': field('客户列表字段', 'Field with the customers'),
    },
    signatureFieldDefaults: { 'params.signatureMethod': field('签署方式字段', 'Field with the method') },
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    smallMicroLeaseType: ['小微企业租赁类型', 'Kind of lease for small firms'],
    payeeNameByDirection: ['按收支方向带出收款人', 'Payee by the direction'],
    scopeCustList: ['按适用范围清空客户', 'Customers by the scope'],
    clearSealPersonFields: ['清空用印人信息', 'Empties the details of who seals'],
    signatureFieldDefaults: ['签署信息初始值', 'What details of a signature begin with'],
  },
};
