/** What other areas do with customers. */
export { stepsToChange } from './changing';
export { checkCustomerData } from './checks';
export { notTheirs } from './companyRules';
export { CustomerDocumentListShow } from './documents/CustomerDocumentListShow';
export { checkCustomerDocumentListUpload, deleteCustomerDocumentList } from './documents/documentLists';
export { getCustomerDocumentType } from './documentType';
export { updateCollection } from './problemMark';
export * from './records';
export { releaseChildren, releaseCompany, releasePerson } from './releasing';
