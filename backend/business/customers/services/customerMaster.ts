/** Stands in for Nurel, the customer master of the group, which the platform searches and fills for its users. */
import { value } from '@backend/server/calls';
import type { Call, Routes, Store } from '@backend/server/contract';
import { companies } from '@backend/story/customers';

export const callers = 'staff';

/** What it has learnt from here. */
const ENTRIES = '_nurel';

/** Its replies bear their code as a text. */
const reply = (code: '200' | '500', response: object) => ({ code, response });

export const routes: Routes = {
  'GET /api/contract/NurelCell/NurelCustomerSearchById': (call) => {
    // Compared whole and case-sensitively, unlike the search by name, so part of an id finds
    // nothing.
    const code = value(call, 'localSystemId');
    return reply('200', { results: entries(call).filter(({ LocalSystemId }) => LocalSystemId === code) });
  },
  'GET /api/contract/NurelCell/NurelCustomerSearchByName': (call) => {
    // Both sides are put in lower case, so the search ignores case and finds any part of a name.
    const name = value(call, 'name').toLowerCase();
    return reply('200', { results: entries(call).filter(({ Name }) => Name.toLowerCase().includes(name)) });
  },
  'POST /api/contract/NurelCell/NurelCustomerCreate': (call) => {
    const { store } = call.internals;
    const customer = call.store.find('customer_basic_info', value(call, 'custId'))?.content.formData;
    // A customer that isn't found gets the same reply as one without the two fields. The failure
    // is returned as a normal answer with code 500 in its body, not thrown.
    if (!customer?.custEnglishName || !customer.licenseNum) {
      return reply('500', {
        message: '缺少英文名称或统一社会信用代码 / The English name or the credit code is missing',
      });
    }
    // The number is drawn only after the check above, so a refused request uses none up.
    const entry = entryOf(
      `N${store.nextNumber('nurel', 200001)}`,
      String(customer.custEnglishName),
      String(customer.licenseNum),
      String(customer.registeredAddress ?? ''),
    );
    // Kept under its own NurelId in the collection that learnt reads, so both searches find the
    // new entry from then on.
    store.put(ENTRIES, { id: entry.NurelId, content: { formData: entry } }, call.user.id);
    return reply('200', entry);
  },
};

type Entry = ReturnType<typeof entryOf>;

/**
 * The local id joins the 9th to 16th characters of the licence with the 17th: 91110000ABCDEFGH1X
 * gives ABCDEFGH-1. The city is what stands before the first 市, so 北京市朝阳区 gives 北京; a street
 * without 市 is taken whole.
 */
const entryOf = (NurelId: string, Name: string, licence: string, Street: string) => ({
  NurelId,
  Name,
  LocalSystemId: `${licence.slice(8, 16)}-${licence.slice(16, 17)}`,
  Street,
  City: Street.split('市')[0] ?? '',
  CountryOfLocation: 'CN',
});

/** The group has long known the customers of the larger deals. */
const KNOWN = 10_000;

/**
 * Put together anew for each search: the story's companies that pass both conditions come first,
 * then what was created here. A company number ending in 1004 gets the id N101004.
 */
const entries = ({ internals }: Call): Entry[] => [
  ...companies
    .filter(({ capital, creditCode }) => capital >= KNOWN && creditCode.startsWith('91'))
    .map(({ number, english, creditCode, address }) => entryOf(`N10${number.slice(-4)}`, english, creditCode, address)),
  ...learnt(internals.store),
];

const learnt = (store: Store): Entry[] => store.all(ENTRIES).map(({ content }) => content.formData as Entry);
