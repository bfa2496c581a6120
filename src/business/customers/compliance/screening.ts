/**
 * Screening looks whether what the firm relies on has changed in a customer since it was screened last. Each screening is a
 * record of its own, which somebody then assesses.
 */

import { sortBy } from 'lodash-es';
import { keptBy } from '@/admin/templates';
import { businessDate } from '@/core/clock';
import { type BusinessDocument, type FormValues, strict } from '@/core/documents';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { openForm } from '@/forms/openForm';
import type { ListHandle, ListRow, QueryListHandle } from '@/lists/contract';
import { pickDocuments } from '@/lists/pickDocuments';
import { COMPANY, type Company, type CustomerId, creditCodeOf } from '../records';
import { selectedIn } from '../selection';

/**
 * Earlier screenings are read from the same place that new ones are written to. If the two
 * differed, each screening would look like the first.
 */
const place = () => keptBy('cusomertInformation', { collectionName: 'customer_screen_info', serviceName: 'customer' });
/** Its result was assessed, and stays as it is. */
const ASSESSED = 'B';

/**
 * One compared point. It counts as changed when its two texts differ.
 */
interface ScreenedItem {
  id: string;
  /** A code of the parameter type `screenItem`. */
  item: string;
  /**
   * What the previous screening had as its present text, or the same as now where there is nothing
   * earlier.
   */
  before: string;
  /**
   * Kept because the next screening compares with it.
   */
  now: string;
}

/**
 * The content of one stored record. Its items are the whole memory of a screening: the next one
 * needs nothing else from it.
 */
export interface Screening extends FormValues {
  custId: CustomerId;
  custName?: string;
  screenedOn: string;
  screenResult: 'change' | 'same';
  items: ScreenedItem[];
}

/**
 * The company with the records that belong to it, as far as the comparison reads them.
 */
type Released = Readonly<Record<'shareholders' | 'managers' | 'accounts', readonly FormValues[]>> & {
  company: Company & { legalPerson?: string };
};

/** What is compared, as it reads in the released customer. */
const ITEMS: Readonly<Record<string, (customer: Released) => string | undefined>> = {
  actualControllerName: ({ company }) => company.realControlPerson,
  legalName: ({ company }) => company.legalPerson,
  // All managers count as one text. With Wu and Li it reads "Li、Wu", whichever of them was stored
  // first, so a new order alone is no change.
  functionaryName: ({ managers }) => listed(managers.map(({ name }) => name)),
  // The share is part of the text: when "A 60%、B 40%" becomes "A 70%、B 30%", that is a change
  // although the shareholders are the same.
  equityStructure: ({ shareholders }) =>
    listed(shareholders.map((one) => `${one.custShareholderName} ${one.shareholdingRatio}%`)),
  bankAccount: ({ accounts }) => listed(accounts.map((one) => `${one.openingBank} ${one.bankAccountNo}`)),
  hareInstituCreditCode: ({ company }) => creditCodeOf(company),
};

/** In whatever order they are kept. */
const listed = (texts: unknown[]): string => texts.map(String).sort().join('、');

/** Screens these customers and answers how many have changed. */
export async function screen(ids: readonly CustomerId[]): Promise<number> {
  // Everything is read and compared before anything is written. If one customer can't be read, the
  // whole call fails and no screening is stored for the others either.
  const screenings = await Promise.all(ids.map(screeningOf));
  await strict.createDocuments({
    ...(await place()),
    documents: screenings.map((formData) => ({ schemaUniqueCode: 'cusomertInformation', content: { formData } })),
  });
  return screenings.filter(({ screenResult }) => screenResult === 'change').length;
}

/**
 * Compares the released customer with its latest screening and answers the new record, which the
 * caller stores.
 */
async function screeningOf(custId: CustomerId): Promise<Screening> {
  const [customer, earlier] = await Promise.all([
    readReleased(custId),
    strict.getDocuments<BusinessDocument<Screening>>({ ...(await place()), condition: { custId } }),
  ]);
  // Sorted by ascending time, so the last one is the latest. Without earlier screenings this is
  // undefined.
  const last = sortBy(earlier, ({ createdTime }) => createdTime).at(-1)?.content.formData.items;
  // If the last screening had "Li" as the legal person and the customer now says "Wu", the item
  // holds before "Li" and now "Wu", and the result is a change. An item that the last screening
  // didn't have yet counts as unchanged.
  const items = Object.entries(ITEMS).map(([item, read]) => {
    // A value that isn't there is compared as the empty text, so filling it in later, or clearing
    // it, is a change.
    const now = read(customer) ?? '';
    // The first screening has nothing to compare with.
    return { id: item, item, before: last?.find((one) => one.item === item)?.now ?? now, now };
  });
  return {
    custId,
    custName: customer.company.custName,
    screenedOn: businessDate(),
    screenResult: items.some(({ before, now }) => before !== now) ? 'change' : 'same',
    items,
  };
}

/**
 * Gathers the company and its belongings at once. The company is found by its own id, the others
 * by the customer's id that they hold.
 */
async function readReleased(id: CustomerId): Promise<Released> {
  const belonging = async (collectionName: string) => {
    const place = { collectionName, serviceName: 'customer', condition: { customerId: id } };
    return (await strict.getReleasedDocuments(place)).map(({ content }) => content.formData);
  };
  const [customer, shareholders, managers, accounts] = await Promise.all([
    strict.getReleasedDocumentByUniqueId({ ...COMPANY, id }),
    belonging('customer_shareholder_info'),
    belonging('customer_manage_info'),
    belonging('customer_account_info'),
  ]);
  // Without a released company there is nothing to compare. The error ends the screening of all
  // customers picked with this one, and screenAndTell reports it.
  if (!customer) throw new Error(trStr('客户尚未发布，不能筛查', 'The customer has not been released yet'));
  return { company: customer.content.formData, shareholders, managers, accounts };
}

/** Screens customers that the user picks. */
export async function screenOthers(list: QueryListHandle): Promise<void> {
  const picked = await pickDocuments({
    list: 'custBasicInfoQuery',
    service: 'customer',
    title: ['选择要筛查的客户', 'Customers to screen'],
    props: { queryRelease: true },
  });
  // Nothing is screened and the list stays as it is when the dialog answers nothing.
  if (picked)
    await screenAndTell(
      list,
      picked.map(({ uniqueId }) => uniqueId),
    );
}

/** Screens the customers of the selected rows anew. */
export async function screenAgain(list: QueryListHandle): Promise<void> {
  const rows = selectedIn(list) as unknown as BusinessDocument<Screening>[];
  // The customer's id is in the content; the row's own uniqueId is that of the screening.
  const ids = rows.map(({ content }) => content.formData.custId);
  if (ids.length) await screenAndTell(list, ids);
}

/**
 * Both ways of screening end here: it screens, tells the outcome and brings the list up to date.
 */
async function screenAndTell(list: QueryListHandle, ids: readonly (CustomerId | undefined)[]): Promise<void> {
  try {
    // Several selected screenings may be of the same customer, who is to be screened once. From a,
    // a, undefined and b, the set leaves out the second a and flatMap the undefined, so a and b
    // remain.
    const changed = await screen([...new Set(ids)].flatMap((id) => id ?? []));
    message.success(trStr(`筛查完成，${changed}个客户信息有变化`, `Screened. Customers with changes: ${changed}`));
  } catch (error) {
    // The failure is told and not thrown on, so the selection is cleared and the list read again
    // in either case.
    tellFailure(error);
  }
  list.onSelectChange([], []);
  await list.onQuery();
}

/** What was found, to be assessed once. */
export async function openResult(row: ListRow, list: ListHandle): Promise<void> {
  const { uniqueId, content } = row as unknown as BusinessDocument<Screening>;
  // An assessed screening opens for reading and gets no data to append, so its result and date are
  // not set anew. Any other gets the mark and today's date along with the form.
  const readonly = content.formData.result === ASSESSED;
  const saved = await openForm({
    code: 'screenDatil',
    service: 'customer',
    id: uniqueId,
    title: ['筛查明细', 'Result of the screening'],
    size: 'full',
    readonly,
    props: {
      refData: { screenResult: content.formData.screenResult, row },
      appendData: readonly ? undefined : { result: ASSESSED, screenDate: businessDate() },
    },
  });
  // Read again only after saving, as closing the form otherwise has changed nothing in the list.
  if (saved) await list.onQuery();
}
