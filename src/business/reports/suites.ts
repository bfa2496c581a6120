/** Suites of financial reports: a customer's statements for one period, or the template that they begin with. */
import { paramUtil } from '@/admin/params';
import type { ParamItem } from '@/admin/params/types';
import { type BusinessDocument, whereForm } from '@/core/documents';
import { englishIfKnown, isEnglish, trStr } from '@/core/utilsI18n';
import type { SheetPane } from './panes';

/** What a release of a customer's suite checks; kept with the template suite. */
export interface ReleaseCheck {
  /** The number of the sheet whose cells the equation names, counted from 1. */
  sheet?: number;
  /** "B53=B93" */
  equation?: string;
  /** Said when both sides differ; "${'1'!B53-'1'!B93}" in it becomes the figure. */
  message?: string;
}

/** The header form; templates may ask for more. */
export interface SuiteHeader {
  custId?: string;
  name?: string;
  /** The kind of statements. */
  displayName?: string;
  reportIssueYear?: string | number;
  reportPeriod?: string;
  /** The part of the year, a code of the parameter type that is called like the period; years have none. */
  reportIssue?: string;
  reportProperties?: string;
  /** What the sheets say of their period. */
  year?: string;
  /** "1" yuan, "2" ten thousand, "3" thousand. */
  unit?: string;
  /** The user who saved it last. */
  primaryMG?: string;
  /** "1": opening figures come from earlier suites, those of the template suite `connectModel`. */
  isBeginPeriod?: string;
  connectModel?: string;
  /** "1": the same period of other customers doesn't count as entered. */
  dataSource?: string;
  queryName?: string;
  checks?: ReleaseCheck[];
  [other: string]: unknown;
}

export interface Suite extends BusinessDocument<SuiteHeader> {
  content: {
    formData: SuiteHeader;
    /** In the order of their tabs. */
    panes?: SheetPane[];
    /** The template suite that a customer's suite began with. */
    templateId?: string;
    /** "hiden" forbids to delete it. */
    serviceName?: string;
  };
}

export const SUITES = { collectionName: 'financialReportInstanceSuite', serviceName: 'customer' };
export const TEMPLATE_SUITES = { collectionName: 'financialReportTemplateSuite', serviceName: 'customer' };
/** With the forms of their headers. */
export const CUSTOMER_SUITE = { ...SUITES, form: 'FinancialReportInstanceSuite' };
export const TEMPLATE_SUITE = { ...TEMPLATE_SUITES, form: 'FinancialReportTemplateSuite' };
export const TEMPLATES = { collectionName: 'financialReportTemplate', serviceName: 'customer' };

/** The question for a customer's reports; without a customer there are none. */
export const ofCustomer = (custId = '') => ({
  ...SUITES,
  templateCode: CUSTOMER_SUITE.form,
  searchFactors: whereForm({ custId }),
});

/** The statements of customers that are no hospitals. */
export const NON_HOSPITAL = '非医院财务报表';

type Params = Readonly<Record<string, readonly ParamItem[] | undefined>>;

/** The parameter types that say what a suite covers. */
export const PERIOD_PARAMS = ['halfYear', 'quarter', 'month', 'ReportNature', 'ReportPeriod', 'auditOpinion', 'years'];

/** "2025年非医院财务报表上半年单体报表" */
export function suiteName(header: SuiteHeader, params: Params): string {
  const { reportIssueYear, name, reportPeriod = '', reportIssue, reportProperties } = header;
  const shown = (type: string, code: string | undefined) =>
    code ? String(paramUtil.display(params[type] ?? [], code) ?? '') : '';
  const parts = [
    reportIssueYear ? trStr(`${reportIssueYear}年`, `${reportIssueYear}`) : '',
    englishIfKnown(name ?? ''),
    shown(reportPeriod, reportIssue),
    shown('ReportNature', reportProperties),
  ];
  return parts.filter(Boolean).join(isEnglish() ? ', ' : '');
}
