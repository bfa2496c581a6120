/*
 * Adds two pages to the reports menu, for whole report templates and for single sheets, both for
 * admin and CA.
 */
import { menu } from '../../exampleAccess';

export const examples = menu('menu-reports', [
  [
    'menu-report-templates',
    ['财报模板', 'Report templates'],
    '',
    '/system/FinancialReportTemplateSuiteList',
    ['admin', 'CA'],
  ],
  [
    'menu-sheet-templates',
    ['报表页模板', 'Sheet templates'],
    '',
    '/system/FinancialReportTemplateList',
    ['admin', 'CA'],
  ],
]);
