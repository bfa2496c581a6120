import type { Rules } from '../rules';

/** Credit analysts keep the templates of statements, besides those who keep all templates. */
const template = { write: ['CA', 'template:edit'] } as const;

/** What customers report, and how the firm reads it, is shown to the staff only. */
export const rules: Rules = {
  financialReportTemplate: template,
  financialReportTemplateSuite: template,
  financial_report_mapping: template,
  brindova_statements: {},
  financialReportInstance: {},
  financialReportInstanceSuite: {},
};
