/** Documents that belong to a customer are released together with it. */
import { type Company, companies } from '@backend/story/customers';
import { idOf, released } from '@backend/story/records';

/** For each company the rows of one kind, tied to it. */
export const childrenOf = (
  kind: string,
  schemaUniqueCode: string,
  rowsOf: (company: Company) => readonly Record<string, unknown>[],
) =>
  companies.flatMap((company) =>
    rowsOf(company).map((row, at) => {
      const link = { customerId: company.id, customerUniqueId: company.id, custName: company.name };
      const origin = { by: company.manager, on: -company.known, schemaUniqueCode };
      return released(idOf(kind, company.id, at), { ...link, ...row, _isValidate: true }, origin);
    }),
  );
