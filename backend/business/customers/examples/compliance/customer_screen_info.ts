/*
 * Example screenings of two customers, one with changes that have been assessed and one without.
 * Each sets the company's details beside those of its earlier version, item by item.
 */
import { type Company, companyOf } from '@backend/story/customers';
import { day, written } from '@backend/story/records';

/**
 * Sorted, so that the same shareholders in another order don't count as a change. The sort works
 * on the new array from map and leaves the story's list alone.
 */
const sharesIn = ({ shareholders }: Pick<Company, 'shareholders'>) =>
  shareholders
    .map(([name, share]) => `${name} ${share}%`)
    .sort()
    .join('、');

/** What was found, and compared with the version before where the company has one. */
function itemsOf(company: Company) {
  const now = {
    actualControllerName: company.controller?.name ?? '',
    legalName: company.legalPerson,
    equityStructure: sharesIn(company),
    hareInstituCreditCode: company.creditCode,
  };
  // Only the shareholders can differ; a company without an earlier version is compared with itself
  // and shows no change.
  const before = { ...now, equityStructure: sharesIn(company.before ?? company) };
  return Object.entries(now).map(([item, found]) => {
    return { id: item, item, before: before[item as keyof typeof now], now: found };
  });
}

const hospital = companyOf('cust1001');
const buses = companyOf('cust1002');

/**
 * Only screen1 carries a result, a date and an opinion, as screen2 has not been assessed.
 */
export const examples = [
  written(
    'screen1',
    {
      custId: hospital.id,
      custName: hospital.name,
      screenedOn: day(-100),
      screenResult: 'change',
      items: itemsOf(hospital),
      result: 'B',
      screenDate: day(-99),
      opinion: '陆建平受让20%股权，实际控制人未变，不影响授信。',
    },
    { by: 'lina', on: -100, schemaUniqueCode: 'cusomertInformation' },
  ),
  written(
    'screen2',
    {
      custId: buses.id,
      custName: buses.name,
      screenedOn: day(-30),
      screenResult: 'same',
      items: itemsOf(buses),
    },
    { by: 'lina', on: -30, schemaUniqueCode: 'cusomertInformation' },
  ),
];
