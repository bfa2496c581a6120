/** A customer's report: opened, begun from a template, or merged with others for an analysis. */
import type { ReactNode } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { strict } from '@/core/documents';
import { RequestFailure } from '@/core/request';
import { dispatch } from '@/core/store';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { SheetCell } from '@/forms/grid/sheet';
import '../models/financialReportInstanceSuite';
import { computeSheet } from '../analysis';
import { merge, prepared } from '../merging';
import { withOpenCells, withOpeningFigures } from '../openingFigures';
import { isAnalysis, type SheetPane } from '../panes';
import { samePeriodAmong } from '../periods';
import { brokenCheck, wrongSum } from '../releaseChecks';
import {
  CUSTOMER_SUITE,
  ofCustomer,
  SUITES,
  type Suite,
  type SuiteHeader,
  suiteName,
  TEMPLATE_SUITES,
} from '../suites';
import { exportSuite } from '../workbook';
import { useSuiteParams } from './params';
import { type Draft, SuiteEditor } from './SuiteEditor';

/**
 * Either `id` or `templateId` has to lead to something: the look-up throws when there is neither a
 * stored suite nor a released template.
 */
interface Props {
  custId: string;
  /** The suite to open. */
  id?: string;
  /** The template suite, by its `uniqueId`, that a new one begins with. */
  templateId?: string;
  /**
   * Closes the editor for good: not even a new version is offered, and the suite is shown as
   * stored, without fresh opening figures.
   */
  readonly?: boolean;
  onBack: () => void;
}

/**
 * Loads the stored suite, its template and the customer's other suites in one look-up, then leaves
 * editing to `SuiteEditor`. The callbacks handed over hold what is particular to customers:
 * carried figures, one report per period, and sums.
 */
export function CustomerSuite({ custId, id, templateId: chosen, readonly, onBack }: Props): ReactNode {
  const params = useSuiteParams();
  const { value, ...lookUp } = useLookUp(`${id} ${chosen}`, async () => {
    const stored = id ? await strict.getDocumentById<Suite>({ ...SUITES, id }) : undefined;
    // Without this, an unknown `id` that came with a `templateId` would quietly become a new
    // suite.
    if (id && !stored) throw new RequestFailure('missing');
    // The template a stored suite began with goes before the one chosen by the caller.
    const templateId = stored?.content.templateId ?? chosen;
    // Imported reports have no template.
    const template = templateId
      ? await strict.getReleasedDocumentByUniqueId<Suite>({ ...TEMPLATE_SUITES, id: templateId })
      : undefined;
    const suites = await suitesOf(custId);
    // A stored suite can do without its template, since its sheets are its own; a new one has
    // nothing else to begin with.
    if (!stored && !template) throw new Error(`there is no template "${templateId}"`);
    return { stored, templateId, template: template ?? undefined, suites };
  });
  if (!value) return <Unanswered {...lookUp} />;
  const { templateId, template, suites } = value;
  const stored = value.stored ?? undefined;
  // `SuiteEditor` takes this only as its first state, so working it out again at later drawings
  // changes nothing there. A stored suite that can be edited passes through `follow` first, while
  // a released or read-only one is shown untouched.
  const start = stored ? draftOf(stored) : begun(template, custId);

  // Works out what a header change does to the sheets. A new `name` leaves them alone, a new
  // `year` rewrites the marked period cells, and a field of `CARRYING` fetches the opening figures
  // again.
  const follow = (draft: Draft, changed: SuiteHeader): Draft => {
    const header = withoutIssueOfYears(draft.header);
    const panes = 'year' in changed ? withPeriod(draft.panes, header.year) : draft.panes;
    // An empty `changed` stands for a fresh start, as on opening or at a new version, and so
    // carries the figures too.
    const isOtherPeriod = !Object.keys(changed).length || CARRYING.some((name) => name in changed);
    return { header, panes: isOtherPeriod ? withOpeningFigures(panes, header, suites) : panes };
  };
  return (
    <SuiteEditor
      place={CUSTOMER_SUITE}
      stored={stored}
      start={stored && (readonly || stored.status === 'RELEASE') ? start : follow(start, {})}
      templateId={templateId}
      isClosed={readonly}
      isShown={(pane) => !isAnalysis(pane)}
      follow={follow}
      // Somebody else may have entered the period since the page was opened.
      objection={async ({ header }, own, lost) => {
        const asked = { id: own, header, templateId };
        // If an unanswered creation had this same period, the report found may be the one this
        // page sent, so it is no objection. Once the user has picked another period, the usual
        // check applies.
        if (lost && samePeriodAmong([{ id: '', content: { formData: lost, templateId } }], asked)) return undefined;
        return samePeriodAmong(await suitesOf(custId), asked)
          ? trStr('本期财报已存在！', 'This period has a report already!')
          : undefined;
      }}
      kept={({ header, panes }) => ({
        header: {
          ...withoutIssueOfYears(header),
          custId,
          queryName: suiteName(header, params),
          primaryMG: signedInUser().currentUser?.id,
        },
        // The last sheet, an analysis as a rule, is computed when reports are merged.
        panes: withOpenCells(panes).map((pane, at) => (at < panes.length - 1 ? computed(pane, panes) : pane)),
      })}
      checkRelease={async ({ panes }) => {
        // Sums are checked as they stand, before `computed` replaces them below. The template's
        // own checks are asked only when no sum is wrong; they are read from the template because
        // `begun` leaves them out of the header.
        const objection = wrongSum(panes) ?? brokenCheck(template?.content.formData.checks ?? [], panes);
        return { panes: panes.map((pane) => computed(pane, panes)), objection };
      }}
      onExport={({ header, panes }) => {
        const suite = { content: { formData: header, panes, templateId } } as Suite;
        // It is computed now, as when reports are compared; the statements stay in their unit.
        const analysed = merge(prepared([suite], template ? [template] : []))?.content.panes ?? [];
        // Sheets are matched by position, so this counts on `merge` keeping their order. Where it
        // gives no sheet, the stored analysis is exported.
        const whole = panes.map((pane, at) => (isAnalysis(pane) ? (analysed[at] ?? pane) : pane));
        return exportSuite({ panes: whole, unit: header.unit }, suiteName(header, params));
      }}
      onBack={onBack}
    />
  );
}

const suitesOf = (custId: string) =>
  dispatch({ type: 'financialReportInstanceSuite/getList', queryCondition: ofCustomer(custId) });

/**
 * Header and sheets are shared with the suite, not copied, so whoever changes a draft has to build
 * new objects, as `withPeriod` and `computed` do.
 */
const draftOf = ({ content: { formData, panes = [] } }: Suite): Draft => ({ header: formData, panes });

/** The fields that decide which earlier report the opening figures come from, and how they are stated. */
const CARRYING = ['reportIssueYear', 'reportPeriod', 'reportIssue', 'reportProperties', 'isBeginPeriod', 'unit'];

function begun(template: Suite | undefined, custId: string): Draft {
  const { checks: _, ...header } = template?.content.formData ?? {};
  // The order matters: the template's header overrides the defaults, so a template with unit "2"
  // begins a suite in "2", but `custId` comes last and can't be overridden.
  return {
    header: {
      unit: '1',
      isBeginPeriod: '1',
      dataSource: '1',
      connectModel: template?.uniqueId,
      ...header,
      custId,
    },
    panes: structuredClone(template?.content.panes ?? []),
  };
}

/**
 * Drops the key itself, not just its value: "month" with issue "03" loses `reportIssue` once the
 * period becomes "year". An empty issue goes as well.
 */
const withoutIssueOfYears = ({ reportIssue, ...header }: SuiteHeader): SuiteHeader =>
  header.reportPeriod === 'year' || !reportIssue ? header : { ...header, reportIssue };

/** The first cell of each sheet that is marked for it says the period. */
const withPeriod = (panes: readonly SheetPane[], period: string | undefined): SheetPane[] =>
  panes.map((pane) => {
    const { sheetData = [] } = pane.content;
    const at = sheetData.findIndex((row) => row.some((cell) => cell.year));
    const marked = sheetData[at]?.find((cell) => cell.year);
    // Without a marked row `at` is -1, and `with(-1, row)` below would replace the last row; this
    // return prevents it.
    if (!marked) return pane;
    const row = sheetData[at]?.map((cell) => (cell === marked ? { ...cell, value: period } : cell)) ?? [];
    return { ...pane, content: { ...pane.content, sheetData: sheetData.with(at, row) } };
  });

/** With its sums as the formulas give them, and numbers without thousands separators. */
function computed(pane: SheetPane, panes: readonly SheetPane[]): SheetPane {
  if (isAnalysis(pane)) return pane;
  // `computeSheet` writes its results into the grid, so every cell is copied first and the draft's
  // own stay as they were.
  const grid = (pane.content.sheetData ?? []).map((row) => row.map(withPlainNumber));
  computeSheet(grid, panes);
  return { ...pane, content: { ...pane.content, sheetData: grid } };
}

/**
 * Only text in number cells is changed: "1,234.50" becomes "1234.50". Other cells are merely
 * copied, which `computed` relies on.
 */
const withPlainNumber = (cell: SheetCell): SheetCell =>
  cell.type === 'number' && typeof cell.value === 'string'
    ? { ...cell, value: cell.value.replaceAll(',', '') }
    : { ...cell };

interface MergedProps {
  merged: Suite;
  onBack: () => void;
}

/** Several periods side by side, with their analysis. */
export const MergedSuite = ({ merged, onBack }: MergedProps): ReactNode => (
  <SuiteEditor
    place={CUSTOMER_SUITE}
    start={draftOf(merged)}
    isClosed
    title={trStr('多期分析', 'Several periods')}
    onExport={({ panes }) =>
      exportSuite({ panes, unit: merged.content.formData.unit }, trStr('多期分析', 'Several periods'))
    }
    onBack={onBack}
  />
);
