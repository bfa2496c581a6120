/*
 * Joins each received report with the name of its customer, for the list of key figures.
 */
import type { StoredQuery } from '@backend/server/contract';

/** What customers have reported, each report as `received`. */
export const query: StoredQuery = (_, { store }) =>
  store.all('financialReportInstanceSuite_res').map((received) => {
    const { custId, reportIssueYear } = received.content.formData;
    // A report whose customer is not found still gets its row, with custName undefined.
    const customer = store.find('customer_basic_info', String(custId));
    const formData = { custId, custName: customer?.content.formData.custName, reportIssueYear };
    return { id: received.id, uniqueId: received.uniqueId, content: { formData }, received };
  });
