import { written } from '@backend/story/records';
import { statementPanes } from '@backend/story/statements';

/** The sheets of the commercial statements, each by itself. */
export const examples = statementPanes().map(({ key, content: { formData = {}, sheetData } }) =>
  written(`sheetTemplate${key}`, formData, {
    by: 'lina',
    on: -900,
    schemaUniqueCode: 'FinancialReportTemplate',
    content: { sheetData },
  }),
);
