import type { StoredQuery } from '@backend/server/contract';
import { AGENCIES, CASES, isOver } from '@/business/litigation/records';

/** The cases in which a law firm has worked on these agreements of a debtor. Those that are over come first. */
export const query: StoredQuery = ({ debtorUniqueId, vendorID, singleFactorProtocolCode }, { store }) => {
  const codes = String(singleFactorProtocolCode ?? '').split(',');
  return store
    .all(AGENCIES.collectionName)
    .filter(({ content: { formData } }) => formData.debtorUniqueId === debtorUniqueId && formData.vendorID === vendorID)
    .flatMap(({ content }) => store.find(CASES.collectionName, String(content.formData.litigationUniqueId ?? '')) ?? [])
    .filter(({ content }) => {
      return String(content.formData.singleFactorProtocolCode ?? '')
        .split(',')
        .some((code) => codes.includes(code));
    })
    .map(({ id, content }) => ({ id, caseOver: isOver(content.formData) ? '01' : '00' }))
    .sort((one, other) => Number(other.caseOver) - Number(one.caseOver));
};
