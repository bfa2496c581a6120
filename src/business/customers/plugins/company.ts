/** Processors of the company form: who looks after a customer, who controls it, where it belongs. */
import { judgeRole } from '@/admin/access/checks';
import { paramUtil } from '@/admin/params';
import { released, whereForm } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { orTold } from '@/engine/rules/answers';
import { changeDocument } from '@/engine/rules/changeDocument';
import type { Aliases, PluginServices, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { isOneIndustryMeant, ONE_INDUSTRY } from '../companyRules';
import { COMPANY, type Company, hasRole, ROLE } from '../records';

const isOn = (flag: unknown) => [true, 1, '1'].includes(flag as never);

/** Whether a parameter type lists a role of the user. */
const isListed = async (type: string, { user }: PluginServices): Promise<boolean> => {
  const userRole = user().userRole?.flatMap(({ code }) => code ?? []);
  return (await judgeRole({ roleParameter: await paramUtil.get(type), userRole })) === '1';
};

const SECTORS: Readonly<Record<string, string>> = { 0: 'IND', 1: 'HC' };

/** The tax data of a document, and where a customer's record has them. */
const TAX_FIELDS = {
  vatType: 'billType',
  taxIdentNum: 'taxIdentNum',
  taxAdd: 'taxAdd',
  taxLandline: 'taxLandline',
  taxAccOpenName: 'taxBank',
  taxAccBankAcc: 'taxAccBankAcc',
} as const satisfies Record<string, keyof Company>;

const RELEASED = released(COMPANY);

export const linkCalc: Rules['linkCalc'] = {
  /** Falls while those who must name a relationship manager leave the field empty. */
  async salesManagerCheckFlag({ formData: { _isValidateSa: flag, _isValidate, primaryMG } }, services) {
    const isMissing = isOn(_isValidate) && isEmptyValue(primaryMG) && (await isListed('roleParameter02', services));
    return isMissing ? false : isOn(flag) || flag;
  },

  /** The same for whoever develops the business, whom introducers need. */
  async bdManagerCheckFlag({ formData }, services) {
    const { _isValidate, _isValidateBD: flag, bdMG } = formData;
    if (!isOn(_isValidate)) return flag;
    const isNeeded = hasRole(formData as Company, ROLE.introducer) && isEmptyValue(bdMG);
    return !(isNeeded && (await isListed('roleParameter01', services)));
  },

  /**
   * Stands on the roles and on the name. Whoever has the role "controls itself" is its own controller; who loses it gets
   * back the one that was released. A controller whom the user has chosen stays otherwise.
   */
  async realControlPersonByRole(call, services) {
    const { changedValue, formData, auditFormData } = call;
    const { custId, custName, realControlPerson: now = '' } = formData as Company;
    const own = auditFormData?.uniqueId;
    const setTo = (name: unknown, realControlPersonId: unknown) => {
      void changeDocument(call, 'realControlPersonByRole', 0, () => ({ realControlPersonId }));
      return name;
    };
    if (!Array.isArray(changedValue)) {
      return hasRole(formData as Company, ROLE.ownController) ? setTo(changedValue, own) : now;
    }
    if (changedValue.includes(ROLE.ownController)) return custName ? setTo(custName, own) : now;
    if (!custName || now !== custName) return now;
    const released = custId ? await orTold(releasedCompany(custId, services), services) : {};
    return released && setTo(released.realControlPerson ?? '', released.realControlPersonId);
  },

  /** Takes over the tax data of the chosen customer. */
  async customerTaxInfo(call, services) {
    const id = call.formData.customerId;
    if (isEmptyValue(id)) return;
    const found = await orTold(services.strict.getDocumentById({ ...RELEASED, id: String(id) }), services);
    const header = found?.content?.formData;
    if (!header) return;
    const values = Object.entries(TAX_FIELDS).map(([name, own]) => [name, header[own]]);
    void changeDocument(call, 'customerTaxInfo', 0, () => Object.fromEntries(values));
  },

  sectorByBusinessUnit(call) {
    const { businessUnit } = call.formData;
    const belongToSector = isEmptyValue(businessUnit) ? '' : (SECTORS[String(businessUnit)] ?? 'TEC');
    void changeDocument(call, 'sectorByBusinessUnit', 0, ({ publicInstitutionCode }) => ({
      belongToSector,
      // Public institutions have no licence.
      ...(!isEmptyValue(publicInstitutionCode) && { licenseNum: '' }),
    }));
  },

  singleIndustryCheck({ changedValue, formData }, { message }) {
    const isTooMany = Array.isArray(changedValue) && changedValue.length > 1 && isOneIndustryMeant(formData as Company);
    if (isTooMany) message.error(trStr(...ONE_INDUSTRY));
    return isTooMany ? [] : changedValue;
  },
};

async function releasedCompany(custId: string, { strict }: PluginServices): Promise<Company> {
  const searchFactors = whereForm({ custId });
  const [found] = await strict.getDocumentsByCondition({ payLoad: { ...RELEASED, searchFactors } });
  return found?.content.formData ?? {};
}

/** Stored schemas also name some of these by the field that they set. */
export const aliases: Aliases = {
  linkCalc: {
    belongToSector: 'sectorByBusinessUnit',
    transportationSubtype: 'singleIndustryCheck',
    _isValidateSa: 'salesManagerCheckFlag',
    _isValidateBD: 'bdManagerCheckFlag',
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    salesManagerCheckFlag: ['主管户经理校验标记', 'Flag: relationship manager is named'],
    bdManagerCheckFlag: ['BD经理校验标记', 'Flag: business developer is named'],
    realControlPersonByRole: ['按客户角色带出实际控制人', 'Real controller by the roles'],
    customerTaxInfo: ['带出客户税务信息', 'Tax data of the customer'],
    sectorByBusinessUnit: ['按业务领域带出板块', 'Sector by the business field'],
    singleIndustryCheck: ['相关行业只能选一个', 'One related industry only'],
  },
};
