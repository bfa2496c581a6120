/** Which office documents requests and reports become. */
import type { FormValues } from '@/core/documents';
import { FLOW } from '../records';
import { isShortReport, REQUEST_FORMS, reportCodeFor, requestFormFor } from './records';

/** The catalogue of the file, and what it is called by. */
export type PaperKind = 'request' | 'report';

/** Under these keys of the process later steps find which template was used. */
export const SIGN_KEYS = { request: 'requestTemplateSign', report: 'reportTemplateSign' } as const;

function reportSignFor({ totalCreditAmount, custProperty }: FormValues): string {
  return isShortReport(reportCodeFor(totalCreditAmount, custProperty)) ? 'CreditReportLess' : 'creditReport';
}

/** The template for an application, by what its process knows. */
export function signFor(kind: PaperKind, procDefId: string, context: FormValues): string {
  if (kind === 'request') return REQUEST_FORMS[requestFormFor(context)].sign;
  return procDefId === FLOW.amendment ? 'AddendumReport' : reportSignFor(context);
}
