/** Gives customers their pricing labels. The newest assignment of a customer is the one in force. */
import { orderBy } from 'lodash-es';
import { COMPANY, type Company, type CustomerId, releasedParty } from '@/business/customers';
import {
  type BusinessDocument,
  type FormValues,
  formFields,
  released,
  strict,
  where,
  whereForm,
} from '@/core/documents';
import { formatAmountByScale } from '@/core/money';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { sendMessage } from '@/home/messages/service';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import {
  ASSIGNMENT,
  type Assignment,
  type AssignmentDocument,
  IN_FORCE,
  LABEL,
  OVER,
  PRICED_ONCE,
  type PriceLabel,
} from './records';

/** For which factoring a customer gets a label: "0,1", or one of them. */
export function kindsIn(businessType = ''): string[] {
  // One known kind comes back alone. Everything else, such as "0,1", an empty text or an unknown
  // code, gives both '0' and '1', so PRICED_ONCE comes out just when it was passed in.
  return ['0', '1', PRICED_ONCE].includes(businessType) ? [businessType] : ['0', '1'];
}

/**
 * Two identifiers meet here: custId is the one handed in, by which assignments are searched, while
 * custCode takes the custId field of the company record. Without a business unit the segment is an
 * empty text, not "undefined".
 */
export const fieldsOf = (custId: CustomerId, company: Company, businessType: readonly string[]): Assignment => ({
  custId,
  custName: company.custName,
  custCode: company.custId,
  custProperty: company.custProperty,
  segment: String(company.businessUnit ?? ''),
  businessType,
});

/** What the form of an assignment is told of its customer. */
export async function handedFor(custId: unknown) {
  const company = await releasedParty('BP', String(custId ?? ''));
  // For an unknown customer the empty record leaves the names undefined and the segment empty,
  // while the kinds are still "0,1". The custId given to fieldsOf is dropped again, so its text
  // doesn't matter here.
  const { custName, custCode, custProperty, segment } = fieldsOf(String(custId), company ?? {}, []);
  return { custName, custCode, custProperty, segment, businessType: kindsIn().join() };
}

/** Ends what the customer had before, and tells whoever looks after it. */
export async function updateState(custId: CustomerId): Promise<void> {
  if (!custId) return;
  const found = await strict.getDocumentsByCondition({
    payLoad: {
      ...ASSIGNMENT,
      searchFactors: whereForm({ custId, state: IN_FORCE }),
      sortFactors: [{ field: ['createdTime'], direction: 'ascend' }],
    },
  });
  // Relies on the ascending sort by createdTime above: the last one found is the newest. Turning
  // the sort round would end the wrong assignments.
  const newest = found.at(-1);
  if (!newest) return;
  if (found.length > 1) {
    // The condition picks what ends, not the list just read. With A, B and C in force, created in
    // this order, C is spared by its uniqueId and A and B become OVER; one whose kind is
    // PRICED_ONCE keeps its state.
    await strict.updateFields({
      ...ASSIGNMENT,
      searchFactors: [
        ...whereForm({ custId, state: IN_FORCE }),
        ...whereForm({ businessType: [PRICED_ONCE] }, 'ne'),
        ...where({ uniqueId: newest.uniqueId }, 'ne'),
      ],
      fieldFactors: formFields({ state: OVER }),
    });
  }
  // Reached also when nothing had to end, so a first assignment is reported too. A repeated call
  // reports the same assignment again.
  await tellManager(custId, newest);
}

async function tellManager(custId: CustomerId, { content: { formData } }: AssignmentDocument): Promise<void> {
  const { primaryMG, custEnglishName = '' } = (await releasedParty('BP', custId)) ?? {};
  // Neither an unknown customer nor one without a manager is an error: the assignments are already
  // updated, just nobody is told.
  if (!primaryMG) return;
  const [rate, xirr] = [formData.annualinterestrate, formData.xirr].map((one) => formatAmountByScale(one, 4));
  await sendMessage({
    title: '分配定价标签',
    enTitle: 'Allocation pricing tab',
    content: `<${formData.custName}>已分配标签，年利率为<${rate}%>,XIRR为<${xirr}%>`,
    enContent: `Pricing tag for <${custEnglishName}> has been assigned, annual rate <${rate}%>, XIRR <${xirr}%>`,
    recvUserIdList: [primaryMG],
    messageType: 'priceLableMessage',
  });
}

/** The newest first. Those by which contracts were priced, and those that have ended, stay as they are. */
export async function withUse(rows: ListRow[]): Promise<ListRow[]> {
  const named = rows.filter(({ content }) => content?.formData.labelName);
  // Without rows there is nothing to look for, and the search below would get an empty list for
  // its 'in'.
  if (!named.length) return [];
  const contracts = await strict.getDocumentsByCondition<BusinessDocument<{ PricingLabel?: string }>>({
    payLoad: {
      collectionName: 'contract_main_info',
      serviceName: 'contract',
      searchFactors: whereForm({ PricingLabel: named.map(({ uniqueId }) => uniqueId) }, 'in'),
    },
  });
  // Contracts hold the uniqueId of the assignment, not its labelId, so the same label given to
  // another customer isn't locked by them.
  const used = new Set(contracts.map(({ content }) => content.formData.PricingLabel));
  return orderBy(named, 'createdTime', 'desc').map((row) => ({
    ...row,
    disabled: used.has(row.uniqueId) || row.content?.formData.state !== IN_FORCE,
  }));
}

/**
 * The position is the stored code: assign turns the first name into '0' and the second into '1',
 * the codes that kindsIn knows. Reordering the names would swap the kinds of every imported row.
 */
const LASTING = ['Quorlen保理', '第三方循环额度保理'];
const ONCE = '第三方非循环额度保理';

/** Gives each customer of a workbook the label that stands beside it. */
export async function importAllocation(list: QueryListHandle, sheet: readonly FormValues[]): Promise<void> {
  // The number is for the messages: the sheet's own if it has one, otherwise the position counted
  // from 1.
  const rows = sheet.map((row, at) => ({ ...row, no: row.no ?? row.序号 ?? at + 1 }) as SheetRow);
  // Every kind in the cell must be a lasting one. An empty cell splits into one empty text, which
  // is none, so such a row is not wanted.
  const wanted = rows.filter((row) => kindsOf(row).every((kind) => LASTING.includes(kind)));
  const refused = rows.filter(({ businessTypeDisplay }) => businessTypeDisplay === ONCE);
  if (!wanted.length && !refused.length) {
    message.warning(trStr('没有可导入的数据！', 'There is nothing to import!'));
    return;
  }
  const [customers, labels] = await Promise.all([
    strict.getDocumentsBySqlCodeAndNotPage<Allocated>(storedQuery(released(COMPANY), 'allocationPricingTab')),
    strict.getDocumentsByCondition({ payLoad: { ...LABEL, searchFactors: whereForm({ state: IN_FORCE }) } }),
  ]);
  const unknown: SheetRow[] = [];
  // One row after the other, since each assignment ends the earlier ones. If a customer stands in
  // the sheet twice, the later row is created last and stays in force.
  for (const row of wanted) {
    // The check for an empty code keeps a row without one from matching a customer who has none
    // either; the label below is guarded in the same way.
    const customer = customers.find(({ custCode }) => row.custCode && custCode === row.custCode);
    const label = labels.find(({ content }) => row.labelName && content.formData.labelName === row.labelName);
    if (customer && customer.businessType !== PRICED_ONCE && label) await assign(row, customer, label);
    else unknown.push(row);
  }
  // True as soon as one row was assigned: with 5 wanted and 2 unknown, success and the warning
  // about those 2 both appear.
  if (wanted.length > unknown.length) message.success(trStr('导入成功！', 'Imported!'));
  const numbers = (some: readonly SheetRow[]) => some.map(({ no }) => `${no} `).join('');
  if (unknown.length) {
    message.warning(
      trStr(
        `第${numbers(unknown)}行没有对应的客户或生效的定价标签，未导入`,
        `Not imported, since customer or pricing label aren't known: rows ${numbers(unknown)}`,
      ),
    );
  }
  if (refused.length) {
    message.warning(
      trStr(
        `导入的第${numbers(refused)}行数据业务分类为第三方非循环,不可导入`,
        `Not imported, since each of their limits has its own price: rows ${numbers(refused)}`,
      ),
    );
  }
  await list.onQuery();
}

/**
 * Splits at the comma and at the Chinese enumeration mark. Sorting puts the Latin letter before
 * the Chinese ones, so both orders of the two lasting kinds end as ['0', '1'].
 */
const kindsOf = ({ businessTypeDisplay = '' }: SheetRow) => String(businessTypeDisplay).split(/[,、]/).sort();

interface SheetRow {
  no: unknown;
  custCode?: string;
  labelName?: string;
  businessTypeDisplay?: string;
}

/**
 * The stored query gives the kinds as one text, whereas an assignment holds them as a list.
 */
type Allocated = Omit<Assignment, 'businessType'> & { custId: CustomerId; businessType: string };

async function assign(row: SheetRow, customer: Allocated, { uniqueId, content }: BusinessDocument<PriceLabel>) {
  const { custId, custName, custCode, custProperty, segment } = customer;
  const { labelName, standardAIR, standardXIRR } = content.formData;
  // Rates are copied from the label into the assignment, where tellManager reads them. No kind can
  // become "-1", because importAllocation lets just rows with lasting kinds through.
  const formData: Assignment = {
    ...{ custId, custName, custCode, custProperty, segment },
    businessType: kindsOf(row).map((kind) => String(LASTING.indexOf(kind))),
    labelId: uniqueId,
    labelName,
    annualinterestrate: standardAIR,
    xirr: standardXIRR,
    state: IN_FORCE,
  };
  // Must be finished before updateState, which searches the stored assignments for the newest and
  // would otherwise keep the previous one.
  await strict.createDocuments({ ...ASSIGNMENT, documents: [{ content: { formData } }] });
  await updateState(custId);
}
