/** What is known of the customers of an application when they are assessed. Only what was released counts. */
import { groupBy, maxBy } from 'lodash-es';
import { paramUtil } from '@/admin/params/paramUtil';
import type { ParamItem } from '@/admin/params/types';
import type { CompanyDocument, CustomerId } from '@/business/customers';
import { businessDate } from '@/core/clock';
import dayjs from '@/core/dayjs';
import { type BusinessDocument, type FormValues, type SearchFactor, strict, where, whereForm } from '@/core/documents';
import { roundTo, sumOf } from '@/core/money';

/**
 * Stands for any missing fact, here and in the defaults of the form.
 */
export const NOTHING = 'N/A';

/** Customers in the order of the ids; one that isn't released is left out. */
export async function getCustomerInfoByCustId(ids: readonly CustomerId[]): Promise<CompanyDocument[]> {
  const found = await read('customer_basic_info_res', where({ uniqueId: ids }, 'in'));
  // The service's answer may come in another order, so the order of the ids is restored here.
  // Callers number the customers by position. An id given twice yields its customer twice.
  return ids.flatMap((id) => found.filter(({ uniqueId }) => uniqueId === id));
}

/**
 * A customer without a number still takes a place in the comma-separated text, as in "C1,N/A".
 */
export const getBpNumberInfo = (customers: readonly CompanyDocument[]): string =>
  customers.map(({ content }) => content.formData.custId || NOTHING).join();

/** Whether one of them has moved. Who was last changed more than a year ago hasn't done so since. */
export async function getCustomerHisInfoByCustId(customers: readonly CompanyDocument[]) {
  // Written as text in the form that `alteredTime` has, so that comparing the two as texts
  // compares the times.
  const yearAgo = dayjs().subtract(1, 'year').format('YYYY-MM-DD HH:mm:ss');
  const moved: string[] = [];
  for (const { uniqueId, alteredTime = '', content } of customers) {
    const { registeredAddress = '', custName = '' } = content.formData as FormValues;
    // A customer without a time of change has '' here, which sorts before any date, so it is
    // skipped as well.
    if (alteredTime <= yearAgo) continue;
    // One earlier version with a different address is enough; how many there are doesn't matter.
    const others = await read('customer_basic_info_his', [
      ...where({ uniqueId }),
      ...whereForm({ registeredAddress }, 'ne'),
    ]);
    if (others.length) moved.push(String(custName));
  }
  // '0' stands for yes and '1' for no. `desc` names those who moved.
  return { registeredAddressIsChange: moved.length ? '0' : '1', desc: moved.join() };
}

/** Names with their shares, "石磊(55%),…". */
export async function getShareholderInfo(ids: readonly CustomerId[]) {
  const all = await childrenOf('customer_shareholder_info_res', 'customerId', ids);
  // Goes through the ids, not the records found, so that each customer has an entry at its own
  // position even without shareholders.
  return ids.map((custId) => {
    const own = all[custId] ?? [];
    // The time and the single name come from the last record in the order received, while `share`
    // covers all of them.
    const last = own.at(-1);
    const share = own
      .map(({ content: { formData } }) => `${formData.custShareholderName}(${percent(formData)}%)`)
      .join();
    return {
      custId,
      share: share || NOTHING,
      alteredTime: last?.alteredTime ?? '',
      custShareholderName: last?.content.formData.custShareholderName,
    };
  });
}

/**
 * Tests for the missing values one by one, because a share of 0 is a real value and has to show as
 * 0.
 */
const percent = ({ shareholdingRatio: ratio }: FormValues) =>
  ratio === undefined || ratio === null || ratio === '' ? NOTHING : roundTo(ratio);

/** The newest rating that isn't due for a review, by its names. */
export async function getRatingInfo(ids: readonly CustomerId[]) {
  const today = businessDate();
  const [all, results, methods] = await Promise.all([
    childrenOf('customer_rating_info_res', 'customerUniqueId', ids),
    paramUtil.get('obligorRating'),
    paramUtil.get('ratingMethod'),
  ]);
  return ids.map((custId) => {
    // A rating needs a rating date and a review date of today or later. Without a review date the
    // text is '', which is less than any date, so it doesn't count. The filter makes a new array,
    // so reversing it below leaves the grouped records as they were.
    const inForce = (all[custId] ?? []).filter(({ content: { formData } }) => {
      return formData.ratingDate && String(formData.nextReviewDate ?? '') >= today;
    });
    // Of equal ones the last counts.
    const newest = maxBy(
      inForce.reverse(),
      ({ alteredTime, content }) => `${content.formData.ratingDate} ${alteredTime}`,
    );
    // Without a rating in force both codes are undefined, which titleOf turns into N/A.
    const { ratingResult, ratingMethod } = newest?.content.formData ?? {};
    return { custId, ratingResult: titleOf(results, ratingResult), ratingMethod: titleOf(methods, ratingMethod) };
  });
}

export async function getContactInfo(ids: readonly CustomerId[]): Promise<string[]> {
  const [all, roles] = await Promise.all([
    childrenOf('customer_contact_info_res', 'customerId', ids),
    paramUtil.get('contactRole'),
  ]);
  return ids.map((id) => {
    // `maxBy` accepts undefined and then returns undefined, so a customer without contacts leaves
    // at the next line.
    const newest = maxBy(all[id], ({ alteredTime = '' }) => alteredTime);
    if (!newest) return NOTHING;
    const { contact, contactRole, cellNum, emailAdd } = newest.content.formData;
    const role = titleOf(roles, contactRole);
    const text = (value: unknown) => value || NOTHING;
    return `联系人:${text(contact)},联系人角色:${role},手机号码:${text(cellNum)},Email地址:${text(emailAdd)}`;
  });
}

/** The positions of those who lead a company. */
const LEADERS = ['00', '01'];

/**
 * Gives one line for each customer with the names of its leaders, along with all the records read.
 * The customers should be those of the ids, as records are read for the ids only.
 */
export async function getGaoGuanInfo(ids: readonly CustomerId[], customers: readonly CompanyDocument[]) {
  const all = await childrenOf('customer_manage_info_res', 'customerUniqueId', ids);
  const result = Object.values(all).flat();
  const lines = customers.map(({ uniqueId, content }) => {
    const leaders = all[uniqueId]?.filter(({ content: { formData } }) => {
      // The category may be one code or a list of them; wrapping and flattening treats both alike.
      return LEADERS.some((code) => [formData.executCategory].flat().includes(code));
    });
    return `${content.formData.custName}:${leaders?.map((one) => one.content.formData.name).join() ?? NOTHING}`;
  });
  return { targets: result.length ? lines.join('\n') : NOTHING, result };
}

/** What the customers wanted to sell last year. */
export async function getSellVolumeInfo(ids: readonly CustomerId[], customers: readonly CompanyDocument[]) {
  const all = await childrenOf('customer_sellvolume_info_res', 'customerUniqueId', ids);
  // With no records at all the text is N/A, rather than a row of customers with zero targets.
  if (!Object.keys(all).length) return { targets: NOTHING, sellTarget: 0, targetss: [] };
  // Counted from the business date: in 2026 the targets of 2025 are added up.
  const lastYear = Number(businessDate().slice(0, 4)) - 1;
  const targetss = customers.map(({ uniqueId, content }) => {
    // `age` holds a calendar year, possibly as text, hence the conversion.
    const own = (all[uniqueId] ?? []).filter((one) => Number(one.content.formData.age) === lastYear);
    return { name: content.formData.custName, value: sumOf(own, (one) => one.content.formData.sellTarget) };
  });
  return {
    targets: targetss.map(({ name, value }) => `${name}:${value}`).join('，'),
    sellTarget: sumOf(targetss, ({ value }) => value),
    targetss,
  };
}

const titleOf = (items: readonly ParamItem[], code: unknown): string => {
  // Tested like this and not by truthiness, so that a code of 0 is still looked up.
  const isNothing = code === undefined || code === null || code === '';
  return isNothing ? NOTHING : paramUtil.display(items, code);
};

/**
 * Reads from the customer service; callers give just the collection and the conditions.
 */
const read = (collectionName: string, searchFactors: SearchFactor[]): Promise<BusinessDocument[]> =>
  strict.getDocumentsByCondition({ payLoad: { serviceName: 'customer', collectionName, searchFactors } });

/** Records of the customers, by customer. */
async function childrenOf(collection: string, field: string, ids: readonly CustomerId[]) {
  const found = await read(collection, whereForm({ [field]: ids }, 'in'));
  // Customers without records have no key at all, so callers must allow for undefined.
  return groupBy(found, ({ content }) => content.formData[field]) as Partial<Record<CustomerId, BusinessDocument[]>>;
}
