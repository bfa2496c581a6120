/** Processors that ask public registers: of companies, persons and addresses. */
import { get as valueAt } from 'lodash-es';
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { orTold } from '@/engine/rules/answers';
import type { PluginServices, ProcessorCall, RuleSettings, Rules } from '@/engine/rules/pluginContract';
import type { Setting } from '@/engine/settings';
import { hasRole, ROLE } from '../../records';
import { enterpriseDataApi, isOperation } from '../client';
import { enterpriseInfoProcessor, isFromRegister } from '../filling';
import { inPercent, readFraction } from '../transformers';

interface Share {
  name?: string;
  percent?: unknown;
}

const TOAST = 'queryTianYanChaFinal';

export const linkCalc: Rules['linkCalc'] = {
  /** For fields that tell the company by something else than its name. */
  custNameEnterpriseInfo: (call) =>
    call.changedValue === call.rootFormData.custName ? undefined : enterpriseInfoProcessor(call),

  /**
   * For the name: the credit code tells the company better, unless the register itself has given it, which was for the
   * name before.
   */
  licenseNumEnterpriseInfo(call) {
    const { custName, licenseNum } = call.rootFormData;
    if (call.changedValue !== custName) return undefined;
    const isTyped = licenseNum && !isFromRegister(call, 'licenseNum', licenseNum);
    return enterpriseInfoProcessor({ ...call, changedValue: isTyped ? licenseNum : custName });
  },

  /** How much of the profit reaches the real controller in the end, in percent. */
  async finalBeneficiaryShare({ changedValue, params, formData }, { message }) {
    const { isRole, apiName, tianYanChaDataSourceLocation: place = '' } = (params ?? {}) as FormValues;
    const { custName, realControlPerson, finalEarningsShare } = formData;
    const isAsked = String(isRole) !== '1' || hasRole({ custRole: changedValue as string[] }, ROLE.ownController);
    if (!isAsked) return finalEarningsShare;
    if (!custName || !isOperation(apiName)) return undefined;

    const subject = [`读取${custName}天眼查最终受益股份数据`, `final beneficiary share of ${custName}`] as const;
    const loading = trStr(`${subject[0]}...`, `Reading the ${subject[1]} …`);
    message.loading({ key: TOAST, duration: 0, content: loading });
    const answer = await enterpriseDataApi[apiName](String(custName));
    const items = (valueAt(answer, `${place}.items`) ?? []) as Share[];
    const share = items.findLast(({ name }) => name === realControlPerson);
    if (share) {
      message.success({ key: TOAST, content: trStr(`${subject[0]}完成`, `Read the ${subject[1]}`) });
      return inPercent(readFraction(share.percent));
    }
    const none = trStr('未查询到最终受益股份(%)信息', 'No final beneficiary share was found');
    message.error({ key: TOAST, content: answer ? none : trStr('请求失败', 'The service did not answer') });
    return undefined;
  },

  /** Who is known by this identity number: the name, the kind of document and the nationality. */
  async personCustomerByIdNum({ formData: { idNum } }, services) {
    if (!/^\d{17}[\dX]$/i.test(String(idNum ?? ''))) return undefined;
    const person = await orTold(searchPerCustInfoByIdNum(String(idNum), services), services);
    return person?.custName ? [person.custName, person.typeCertify, person.nation] : undefined;
  },

  /** Province and city of an address. */
  async findAddressRegion({ params, formData }, services) {
    const region = await regionOf(formData[nameIn(params, 'location1')], services);
    return region === null ? undefined : (region ?? [null, null]);
  },

  /**
   * Where receipts go: with another customer the region is that of its address, and the contact is nobody yet. The name of
   * the form's own customer brings back the own region and contact.
   */
  async receiptAddressRegion({ changedValue, params, formData }, services) {
    const { custName, receiptProvinces, receiptCity, custUniqueId, contactName, contactPhone, contactAdd } = formData;
    const contact = [contactName, contactPhone, contactAdd];
    if (changedValue === custName) return [receiptProvinces, receiptCity, undefined, ...contact];
    const region = await regionOf(formData[nameIn(params, 'location')], services);
    if (region) return [...region, custUniqueId, null, null, null];
    return [receiptProvinces, receiptCity, custUniqueId, ...contact];
  },
};

interface PersonFound {
  custName?: string;
  typeCertify?: string;
  nation?: string;
}

const searchPerCustInfoByIdNum = async (idNum: string, { get }: PluginServices) =>
  (await get(`/api/contract/personCustomerInfo/searchCustInfoByIdCardNum/${encodeURIComponent(idNum)}`)) as
    | PersonFound
    | undefined;

const nameIn = (params: ProcessorCall['params'], setting: string) => String((params as FormValues)?.[setting] ?? '');

/** The first two levels of an address; nothing where it has none, and `null` when nobody could be asked. */
async function regionOf(
  address: unknown,
  services: PluginServices,
): Promise<[province: string, city: string] | null | undefined> {
  if (isEmptyValue(address)) return undefined;
  const path = `/api/financing/findAddress/home?name=${encodeURIComponent(String(address))}`;
  const found = await services.post(path, undefined).catch((error: unknown) => {
    services.tellFailure(error);
    return null;
  });
  if (found === null) return null;
  const [province = '', city = province, ...further] = String(found ?? '').split('/');
  return province && further.length < 2 ? [province, city] : undefined;
}

const operation: Setting = { kind: 'text', label: ['查询接口', 'Operation of the service'] };
const place: Setting = { kind: 'text', label: ['数据位置', 'Place of the data in the answer'] };
const fills = {
  'params.apiName': operation,
  'params.tianYanChaDataSourceLocation': place,
  'params.mapValues': { kind: 'json', label: ['字段对应', 'Fields, and where their values lie'] },
  'params.transforms': { kind: 'json', label: ['值的转换', 'How values are read'] },
} as const;

export const settings: RuleSettings = {
  linkCalc: {
    custNameEnterpriseInfo: fills,
    licenseNumEnterpriseInfo: fills,
    finalBeneficiaryShare: {
      'params.apiName': operation,
      'params.tianYanChaDataSourceLocation': place,
      'params.isRole': { kind: 'switch', label: ['字段为客户角色', 'The field holds the roles'] },
    },
    findAddressRegion: { 'params.location1': { kind: 'field', label: ['地址字段', 'Field with the address'] } },
    receiptAddressRegion: { 'params.location': { kind: 'field', label: ['地址字段', 'Field with the address'] } },
  },
};
