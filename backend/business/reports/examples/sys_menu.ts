/*
 * Lists the menu entries for reports under menu-reports, each with its titles, its address and the
 * roles it is for.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * CRO gets the key figures only: the four entries for templates and mapping name just admin and
 * CA.
 */
const ANALYSTS = ['admin', 'CA', 'CRO'];

export const examples = menu('menu-reports', [
  ['menu-report-figures', ['客户经营数据', 'Key figures'], '', '/FinancialReport/operations', ANALYSTS],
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
  ['menu-report-mapping', ['财报科目映射', 'Subject mapping'], '', '/FinancialReport/mapping', ['admin', 'CA']],
  ['menu-rating-templates', ['评级模板', 'Rating templates'], '', '/system/RatingTemplates', ['admin', 'CA']],
]);
