import type { Stored, StoredQuery } from '@backend/server/contract';

/** Whom the sales can plan a talk with: released customers, and opportunities. The kinds are codes of `visitClassification`. */
export const query: StoredQuery = (_, { store }) => [
  ...store.all('Opportunity_Info').map((one) => named(one, '2', 'BPName', 'BPCode')),
  ...store.all('customer_basic_info_res').map((one) => named(one, '1', 'custName', 'custId')),
];

/** The same two fields for all. */
export function named(document: Stored, classification: string, name: string, number: string) {
  const { formData } = document.content;
  return {
    ...document,
    content: {
      formData: {
        classification,
        custName: formData[name],
        custId: formData[number],
        licenseNum: formData.licenseNum || formData.publicInstitutionCode,
      },
    },
  };
}
