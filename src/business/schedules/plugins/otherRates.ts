/** Rates of exchange and of taxes, and how a SHIBOR rate moves. */
import type { RateRecord } from '@/admin/params';
import dayjs from '@/core/dayjs';
import { readAmount, subtractAmounts } from '@/core/money';
import { isEmptyValue, orEmpty } from '@/core/values';
import { EMPTIED, inTime, orTold } from '@/engine/rules/answers';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { Aliases, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';

/** By tax plan, and by kind of asset where that matters. Each has its place among the three. */
const TAX_RATES: Readonly<Record<string, readonly (string | undefined)[]>> = {
  0: ['6', undefined, undefined],
  '1 0': [undefined, '13', '13'],
  '1 1': [undefined, '9', '9'],
  2: ['0', undefined, undefined],
  3: [undefined, '0', '0'],
};

export const linkCalc: Rules['linkCalc'] = {
  /** How a SHIBOR rate differs from the one before it, which for a stored rate is the second of its kind. */
  async calShiborRateChange({ formData: { rateType, rateValue }, refData }, services) {
    if (isEmptyValue(rateType) || isEmptyValue(rateValue)) return undefined;
    // A stored rate is expected at the head of the list itself, so its predecessor is at index 1.
    // A rate not yet stored is compared with index 0.
    const isStored = refData?.id || refData?._rootComponent?.state.id;
    const place = { serviceName: 'archive', collectionName: 'pm_shibor_rate' };
    const question = storedQuery(place, 'ShiborRate-byType', { rateType });
    const rates = await orTold(inTime(services.strict.getDocumentsBySqlCodeAndNotPage<RateRecord>(question)), services);
    // Without a list there is nothing to compare, and EMPTIED is answered. A missing type or value
    // above gives undefined instead.
    if (!rates) return EMPTIED;
    const before = readAmount(rates[isStored ? 1 : 0]?.rateValue);
    const change = subtractAmounts(readAmount(rateValue), before);
    // The change comes first as a difference, then as a fraction of the rate before: 2.5 after 2
    // gives 0.5 and 0.25.
    return [orEmpty(change), orEmpty(change / before)];
  },

  async queryExchangeRate({ params, formData }, services) {
    // The parameter holds the name of the field with the currency, not the currency.
    const currency = formData[(params as { currency: string }).currency];
    if (isEmptyValue(currency)) return '';
    const rates = await orTold(inTime(services.post('/api/param/exchangerate/condition', { currency })), services);
    // Covers a request without a usable answer as well as one of another shape.
    if (!Array.isArray(rates)) return '';
    // The order of the answer doesn't matter, as the latest startDate is sorted to the front.
    // toSorted leaves the received array alone.
    const [newest] = (rates as { startDate: string; middleRate: number }[]).toSorted(
      (one, other) => dayjs(other.startDate).valueOf() - dayjs(one.startDate).valueOf(),
    );
    // An empty list ends in an empty string, while a rate of 0 is kept because ?? replaces only
    // null and undefined.
    return newest?.middleRate ?? '';
  },

  queryVatRate: async (_, services) => (await orTold(inTime(services.get('/api/contract/getVatRate')), services)) ?? '',

  // The plan alone is looked up first, then plan and asset type together. Plan 1 with asset type 0
  // misses on '1' and finds '1 0', which gives 13 in the second and third place. Unknown pairs
  // give EMPTIED.
  calTaxRates: ({ formData: { taxPlanType, assetType } }) =>
    TAX_RATES[String(taxPlanType)] ?? TAX_RATES[`${taxPlanType} ${assetType}`] ?? EMPTIED,
};

/**
 * Further names under which a rule can be called. The values must follow if a rule is renamed.
 */
export const aliases: Aliases = {
  linkCalc: { getVatRate: 'queryVatRate', caldisctInterestRate: 'expressionProcessor' },
};

export const settings: RuleSettings = {
  linkCalc: {
    queryExchangeRate: { 'params.currency': { kind: 'field', label: ['币种字段', 'Field with the currency'] } },
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    calShiborRateChange: ['SHIBOR 利率变动', 'Move of a SHIBOR rate'],
    queryExchangeRate: ['汇率', 'Rate of exchange'],
    queryVatRate: ['增值税率', 'VAT rate'],
    calTaxRates: ['税率', 'Tax rates'],
  },
};
