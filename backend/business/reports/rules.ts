import type { CollectionRule, Rules } from '@backend/server/collectionRules';
import { ofCustomer } from '@backend/server/customerRights';
import { samePeriodAmong } from '@/business/reports/periods';
import type { Suite } from '@/business/reports/suites';

/** Credit analysts keep the templates of statements, besides those who keep all templates. */
const template = { write: ['CA', 'template:edit'] } as const;

/** Figures that were released stay, also for a list that still shows them as a draft. */
const isKept: CollectionRule['isKept'] = ({ status, content }) => status !== 'NEW' || content.serviceName === 'hiden';

/** Two people may enter the same period at the same moment. What was imported has no template, and is asked about later. */
const entered: CollectionRule['objection'] = ({ id, content }, store) => {
  const { templateId, formData: header } = content as Suite['content'];
  if (!templateId) return undefined;
  const reports = store.all('financialReportInstanceSuite') as readonly Suite[];
  const isOfCustomer = ({ content: { formData } }: Suite) => formData.custId === header.custId;
  return samePeriodAmong(reports.filter(isOfCustomer), { id, header, templateId })
    ? '本期财报已存在！ / This period has a report already!'
    : undefined;
};

/** What customers report, and how the firm reads it, is shown to the staff only. */
export const rules: Rules = {
  financialReportTemplate: template,
  financialReportTemplateSuite: { ...template, isKept },
  financial_report_mapping: template,
  brindova_statements: { write: 'staff' },
  financialReportInstance: {},
  financialReportInstanceSuite: { ...ofCustomer('Finance'), isKept, objection: entered },
};
