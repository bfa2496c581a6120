/** What other areas do with customers. */
import { later } from '@/components/later';

export { stepsToChange } from './changing';
export { checkCustomerData } from './checks';
export { COLLECTION_RECORD, collectionRecordOf } from './collectionRecord';
export { companiesOf } from './companies';
export { notTheirs } from './companyRules';
export { checkAntiIntercept } from './compliance/antiIntercept';
export { askForControllers } from './controllerNotice';
export { checkCustomerDocumentListUpload, deleteCustomerDocumentList } from './documents/documentLists';
export { DOCUMENT_LISTS, type DocumentFlags, type DocumentList, SCHEDULES } from './documents/records';
export { getCustomerDocumentType } from './documentType';
export { updateCollection } from './problemMark';
export * from './records';
export { releasedParties, releasedParty } from './released';
export { releaseChildren, releaseCompany, releasePerson } from './releasing';
export { selectedIn } from './selection';
export { updateProhibitedRelationship } from './stoppedNotice';
export { refuseAsStopped, wrapColumnsRealControl } from './stoppedPicks';

/** What several customers hand in for an application, as a step of its process. */
export const PartyPapers = later(() =>
  import('./documents/PartyPapers').then(({ PartyPapers }) => ({ default: PartyPapers })),
);
/** The documents of a list, with their files. */
export const SavedDocuments = later(() =>
  import('./documents/SavedLists').then(({ SavedDocuments }) => ({ default: SavedDocuments })),
);
/** The documents of a customer: those of one application, or all lists that there are. */
export const CustomerDocumentListShow = later(() => import('./documents/CustomerDocumentListShow'));
export { industryOf } from './industry';
