import type { ReactNode } from 'react';
import { later } from '@/components/later';

export const CreditReportLink = later(async () => ({
  default: (await import('./CreditReportLink')).CreditReportLink,
}));

const BASICS = '基本信息';

/** For the reference data of a form: its basics lead to the report on which the limit was granted. */
export const reportBesideBasics = (limitId: string | undefined) => ({
  _panelExtraWrapper: (panel: string, items: ReactNode[]) =>
    panel === BASICS ? [...items, <CreditReportLink key="report" limitId={limitId} />] : items,
});
