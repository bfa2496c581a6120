/** Collectors note each contact with a customer who is late, and make a report of a visit. */
import { COMPANY } from '@/business/customers';
import { type FormValues, strict } from '@/core/documents';
import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { requestMap } from '@/files/office/request';
import { collectionReportDownload } from '@/files/service';
import { openForm } from '@/forms/openForm';
import type { ListRow } from '@/lists/contract';
import { COLLECTION_DETAIL } from '../records';

/** Whom collectors call. */
const COLLECTION_CONTACT = '2';

interface Contact {
  contact?: string;
  cellNum?: string;
  contactRole?: string;
}

/**
 * Takes one text or a list of them and gives the last that is not empty: ['a', 'b', ''] gives 'b',
 * a lone 'a' gives 'a', and nothing at all gives ''.
 */
const lastOf = (texts: unknown): string => [texts].flat().findLast(Boolean)?.toString() ?? '';

/** Opens a new record of the customer in a row of the worksheet. It stays open once it is saved, for the visit report. */
export async function noteContact(row: ListRow): Promise<void> {
  // The worksheet names its ids differently from a record: bPNo is what a customer is looked up by
  // and becomes the record's custId, while the row's custId becomes its uniqueId. Swapping them
  // would tie the record to the wrong customer.
  const { bPNo, custId, customerName_CN, collector, overdueAmount } = row;
  const [customer] = await strict.getDocuments({ ...COMPANY, condition: { custId: String(bPNo) } });
  if (!customer) {
    message.warning(trStr('没有找到该客户的基本信息', 'There is no record of this customer'));
    return;
  }
  // Neither request needs the other, so they run together. Without a collector there is nothing to
  // look up; the empty list leaves found undefined and the collector's name becomes ''.
  const [contacts, [found]] = await Promise.all([
    strict.getDocuments<{ content: { formData: Contact } }>({
      collectionName: 'customer_contact_info',
      serviceName: 'customer',
      condition: { customerId: customer.uniqueId },
    }),
    collector ? strict.userDefinedQuery<{ USERNAME?: string }>('queryTableRows', [collector]) : [],
  ]);
  // Where several contacts have the role, the last one in the answer wins. Where none has it,
  // person and phone start out empty.
  const called = contacts.findLast(({ content }) => content.formData.contactRole === COLLECTION_CONTACT);
  const { contact = '', cellNum = '' } = called?.content.formData ?? {};
  const { lastPaymentDate, outstandingAmount, remainingAmount, custClassify, sales, city } = row;
  const { belongToSector, officeAdd }: FormValues = { ...customer.content.formData };
  const figures = { lastPaymentDate, overdueAmount, outstandingAmount, remainingAmount, custClassify, sales, city };
  // Filled by onLoaded and read when the report is asked for, not when the form opens. That way
  // the button sees the id that the form has at that moment.
  let page: FormPageHandle | undefined;
  await openForm({
    code: 'collectionDetailAdd',
    title: ['新增催收记录', 'A new contact'],
    size: 'full',
    values: {
      ...aboutCustomer({ ...row, uniqueId: custId, custId: bPNo, custName: customerName_CN }),
      ...{ collectorName: found?.USERNAME ?? '', contactPerson: contact, contactPhone: cellNum },
    },
    props: {
      appendData: { ...figures, belongToSector, officeAdd },
      onLoaded: (loaded) => {
        page = loaded;
      },
      onDataCreate: () => undefined,
      offered: { downloadVisitReport: () => downloadVisitReport(page?.state.id) },
    },
  });
}

/**
 * Needs a stored record. Without an id no request is made, and a missing id and a record that is
 * not found end in the same warning.
 */
export async function downloadVisitReport(id: string | undefined): Promise<void> {
  const record = id && (await strict.getDocumentById({ ...COLLECTION_DETAIL, id }));
  if (!record) {
    message.warning(trStr('请先点击保存', 'Please save first'));
    return;
  }
  const { collectionReportType, custName } = record.content.formData;
  // The work has two stages: the dispatch answers with a key, and the download then fetches the
  // file by that key. Report type '0' takes the template ending in ForH, every other value the
  // plain one.
  const key = await dispatch({
    type: 'loan/apiPath',
    docPath: requestMap({
      templateSign: collectionReportType === '0' ? 'CollectionVisitReportForH' : 'CollectionVisitReport',
      flowId: record.id,
      taskGuideContextId: 'taskGuideContextId',
      workItemId: signedInUser().currentUser?.id,
      uniqueId: record.id,
    }),
  });
  // Without a key nothing is downloaded.
  if (key) await collectionReportDownload({ redisKey: String(key), fileName: `${custName}-催收报告.docx` });
}

/** What a new record says of its customer, a row of those who are late. */
export const aboutCustomer = (row: FormValues): FormValues => {
  // Both ways to a new record come through here, the picker of RecordFormPage and noteContact.
  // maxArrear is renamed to overdueMaxDay, and phone and contact, which may be lists, are cut down
  // to one text by lastOf.
  const { uniqueId, custId, custName, collector, overdueAmount, maxArrear } = row;
  return {
    ...{ uniqueId, custId, custName, collector, overdueAmount, overdueMaxDay: maxArrear },
    ...{ cellNum: lastOf(row.cellNum), contact: lastOf(row.contact), traceCreator: signedInUser().currentUser?.id },
  };
};

/** Puts right what the user has noted. The figures become those of today. */
export const mendContact = ({ id, content }: ListRow, { cellNum, contact, maxArrear, ...customer }: ListRow) => {
  // These come from the customer's row and not from the record, which is how old figures give way
  // to current ones.
  const { custId, custName, collector, overdueAmount } = customer;
  const known = { custId, custName, collector, overdueMaxDay: maxArrear, overdueAmount };
  // What the user entered is carried over from the stored record. A row without content spreads to
  // nothing, so these fields are then undefined instead of raising an error.
  const { traceCreator, collectionMethod, traceType, traceDetails, fileUploadId }: FormValues = {
    ...content?.formData,
  };
  return openForm({
    code: 'collectionDetailEdit',
    title: ['催收记录修改', 'Change a record'],
    size: 'full',
    id,
    values: {
      ...{ ...known, cellNum1: cellNum, contact1: contact },
      ...{ traceCreator, collectionMethod, traceType, traceDetails, fileUploadId },
    },
    props: {
      // The loaded document is changed in place, so the row's figures replace the stored ones
      // there too. Here phone and contact go under their own names, whereas the values above use
      // cellNum1 and contact1.
      onDataInit: (document) => {
        Object.assign(document.content.formData, { ...known, cellNum, contact });
      },
    },
  });
};
