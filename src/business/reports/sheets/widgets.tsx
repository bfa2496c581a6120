/** What the pages of reports draw for one sheet: `data` is the content of its pane. */
import type { ReactNode } from 'react';
import SysDocument from '@/forms/SysDocument';
import { newPane, type PaneContent } from '../panes';
import { FinancialReportSheetEditor, type ReportSheetProps } from './FinancialReportSheetEditor';

interface PaneProps extends Pick<ReportSheetProps, 'panes' | 'onPanesChange' | 'readonlyPage'> {
  data: PaneContent;
  /** Receives what has changed of the content: the form or the grid. */
  onChange?: (changed: PaneContent) => void;
}

/** A sheet of a template: its header form above the sheet to design. */
export const FinancialReportTemplateSheet = ({ data, onChange, ...report }: PaneProps): ReactNode => (
  <>
    <SysDocument
      code="FinancialReportTemplate"
      serviceName="customer"
      initFormData={data.formData}
      readonlyPage={report.readonlyPage}
      hideButtons
      isKeptByOwner
      onFormChange={(before, changed) => onChange?.({ formData: { ...before, ...changed } })}
    />
    <FinancialReportSheetEditor
      {...report}
      hideToolbar={report.readonlyPage}
      grid={gridOf(data)}
      onChange={(sheetData) => onChange?.({ sheetData })}
    />
  </>
);

/** A sheet of a customer's report, to fill in. */
export const FinancialStatementSheet = ({ data, onChange, ...report }: PaneProps): ReactNode => (
  <FinancialReportSheetEditor
    {...report}
    isNotTemplate
    hideToolbar
    isEdit
    grid={gridOf(data)}
    onChange={(sheetData) => onChange?.({ sheetData })}
  />
);

const gridOf = ({ sheetData }: PaneContent) => sheetData ?? EMPTY;
const EMPTY = newPane().content.sheetData ?? [];
