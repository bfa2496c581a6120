import type { CollectionRule, Rules } from '../rules';

/** Credit analysts keep the templates of statements, besides those who keep all templates. */
const template = { write: ['CA', 'template:edit'] } as const;

/** Figures that were released stay, also for a list that still shows them as a draft. */
const isKept: CollectionRule['isKept'] = ({ status, content }) => status !== 'NEW' || content.serviceName === 'hiden';

/** What customers report, and how the firm reads it, is shown to the staff only. */
export const rules: Rules = {
  financialReportTemplate: template,
  financialReportTemplateSuite: { ...template, isKept },
  financial_report_mapping: template,
  brindova_statements: {},
  financialReportInstance: {},
  financialReportInstanceSuite: { isKept },
};
