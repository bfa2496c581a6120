/** What the people of a case would have filled in, for tests that are about how it goes on. */
import { gradeOf, returnOnEquity } from '@backend/business/credit/returnOnEquity';
import type { Store, Stored } from '@backend/server/contract';
import { findTemplate, withFields } from '@backend/store/versions';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import { multiply } from '@/core/money';
import type { ProcessDefinition, Subject } from './workflow/definition';
import { definitions, documentsOf } from './workflow/definitions';
import { isNothing } from './workflow/pageFields';
import { processes } from './workflow/records';

/** Gives the documents of a process, which are made if need be, whatever their forms ask for. */
export function fillInAll(store: Store, processId: string): void {
  // The form data of this record link each document of the process by its key. The process has to
  // exist: the casts here only silence the compiler, and an unknown id ends in an error further
  // down.
  const record = store.find('flow_business_record', processId) as Stored;
  const definition = definitions.get(processes.find(store, processId)?.key ?? '') as ProcessDefinition;
  const ids: Record<string, string> = {};
  for (const { key, collection, pages } of documentsOf(definition)) {
    const known = store.find(collection, String(record.content.formData[key] ?? ''));
    // What the server alone names isn't there in every case.
    if (!known && definition.keeps?.[key] === null) continue;
    const document = known ?? store.put(collection, { status: 'NEW', content: { formData: {} } }, record.createdUserId);
    // The order matters: what a document says already wins over the placeholders. `saidIn` leaves
    // out empty values first, as these would otherwise cover the placeholders again.
    store.put(collection, withFields(document, { ...asked(store, pages), ...saidIn(document) }));
    ids[key] = document.id;
  }
  // The links are written once all documents have their ids. The two steps below go by these ids,
  // so they run just for processes that have such a document.
  store.put('flow_business_record', withFields(record, ids));
  if (ids.applyId) fillInLimits(store, ids.applyId, record.createdUserId);
  if (ids.specialPriceApplyId) quote(store, ids.specialPriceApplyId);
}

/** A special price is that of a quotation, and earns what the pricing engine says. */
function quote(store: Store, id: string): void {
  const price = store.find('pricing_special_apply', id) as Stored;
  const { custId, annualInterestRate = 1, xirr = 1 } = price.content.formData;
  // The id is derived from that of the application, so filling in the same one twice leads to the
  // same quotation, not to a second one.
  const { id: pricingUniqueId } = store.put('quotation_collection_res', {
    id: `quotationOf${id}`,
    content: { formData: { annualInterestRate, xirr } },
  });
  // The return is stored times 100: 0.12 becomes 12.
  const roe = multiply(returnOnEquity(annualInterestRate, gradeOf(store, custId)), 100);
  store.put('pricing_special_apply', withFields(price, { annualInterestRate, xirr, roe, pricingUniqueId }));
}

/** Each limit of an application is complete, and all that is written about it is there. */
function fillInLimits(store: Store, applyId: string, by?: string): void {
  // Reads the store anew at each call, so the loop over the limits below also finds the one that
  // is added just before.
  const ofApplication = (collection: string) =>
    store.all(collection).filter(({ content }) => content.formData.applyId === applyId);
  for (const one of ofApplication('limit_amend_info')) {
    store.put('limit_amend_info', withFields(one, { _isValidate: true }));
  }
  // Without any limit the last loop would have nothing to go through, and there would be neither
  // request nor report.
  if (!ofApplication('limit_credit_info').length) {
    store.put('limit_credit_info', { status: 'NEW', content: { formData: { applyId } } }, by);
  }
  const papers = [
    ...['limit_analysis_info', 'limit_annual_review', 'limit_annual_choose'],
    ...['limit_credit_approvePost', 'limit_annual_approvePost'],
  ];
  const approvePosts = [{ choosed: true }];
  for (const collection of papers) {
    // A paper that is there is put back unchanged; just a missing one gets the approving posts and
    // the mark of being complete.
    const [known] = ofApplication(collection);
    store.put(collection, known ?? { content: { formData: { applyId, approvePosts, _isValidate: true } } }, by);
  }
  for (const limit of ofApplication('limit_credit_info')) {
    const { applyLimitAmountAdd, applyLimitAmount = 0 } = limit.content.formData;
    // An added amount counts even if it is 0, since `??` passes over null and undefined alone: 0
    // beside an amount of 500 gives 0. With neither, the limit is 0.
    const formData = {
      limitId: limit.id,
      applyId,
      limitAmount: applyLimitAmountAdd ?? applyLimitAmount,
      _isValidate: true,
    };
    store.put('limit_credit_info', withFields(limit, { _isValidate: true }));
    for (const collection of ['limit_credit_request', 'limit_credit_report']) {
      // Without a match the id is undefined, and a new document is made. A known one is written
      // under its own id with these four fields, not merged with what it said.
      const { id } = store.all(collection).find(({ content }) => content.formData.limitId === limit.id) ?? {};
      store.put(collection, { id, content: { formData } }, by);
    }
  }
}

const saidIn = ({ content }: Stored) =>
  Object.fromEntries(Object.entries(content.formData).filter(([, value]) => !isNothing(value)));

/**
 * Collects the required fields of all forms on the pages. A page is written as the code of a form,
 * or as an object with a list of codes; "own" forms and missing entries add nothing. A form whose
 * template isn't found makes this fail.
 */
function asked(store: Store, pages: Subject['pages']): Record<string, unknown> {
  const forms = Object.values(pages).flatMap((written) =>
    typeof written === 'string' ? written : written?.forms === 'own' ? [] : (written?.forms ?? []),
  );
  const schemas = forms.map((code) => findTemplate(store, code)?.content.schema as DocumentSchema);
  return Object.fromEntries(
    schemas.flatMap(({ required = [], properties = {} }) => required.map((name) => [name, valueFor(properties[name])])),
  );
}

/**
 * The date is checked before the type, because a date field would otherwise get the text "1". So a
 * list gives [], a date 2030-01-01, a number 1, and everything else "1", also a required name
 * without a property.
 */
function valueFor({ type, uiSchema }: FieldSchema = {}): unknown {
  if (type === 'array') return [];
  if (uiSchema?.uiWidget?.widgetName === 'DateWidget') return '2030-01-01';
  return type === 'number' || type === 'integer' ? 1 : '1';
}
