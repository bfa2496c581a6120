/*
 * Puts the quotation of a project into a larger page that saves it through a handle. The stored
 * form is loaded by its project and hands its page to a frame, which builds the schedule, the
 * agreed details and the figures around the same form. One quotation state feeds the tabs as well
 * as the handle, so what the outer page checks and saves is what the user sees.
 */
import { type ReactNode, type Ref, useImperativeHandle, useState } from 'react';
import { Actions } from '@/components/Actions';
import { PageTabs } from '@/components/PageTabs';
import { Section } from '@/components/Section';
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle, TaskGuideProps } from '@/engine/contract';
import { FoldSwitch } from '@/forms/document/FoldSwitch';
import { SysDocument } from '@/forms/SysDocument';
import type { Quotation } from '../terms';
import { CashFlowTable, ProjectIncomeTable } from './Figures';
import { downloading, ScheduleSection } from './ScheduleTable';
import type { ScheduleKind } from './scheduleKinds';
import { useQuotation } from './useQuotation';
import styles from './view.module.css';

/**
 * Goes to the quotation's state only; the form is found by its project instead.
 */
const COLLECTION = 'project_quotation_info';

/** What the page of the project asks of its quotation. */
export interface QuotationHandle {
  /**
   * Taken from the form at the moment of the call, not from a copy kept here.
   */
  terms(): Quotation;
  /** Looks at all that was typed, and shows what is to be mended. */
  isRight(): Promise<boolean>;
  /** Whether it is stored with a schedule that fits it. */
  save(): Promise<boolean>;
}

interface Props {
  /** The form of its terms. */
  code: string;
  kind: ScheduleKind;
  /** The project, once it is stored. */
  projectId?: string;
  /** What the quotation says of its project, asked at each save. */
  ofProject: () => FormValues;
  readonlyPage?: boolean;
  guide?: TaskGuideProps;
  ref?: Ref<QuotationHandle>;
}

/** The quotation of a project: its terms, what was agreed on them, and the schedule that comes of both. */
export default function ProjectQuotationTabs({ code, kind, projectId, ofProject, readonlyPage, guide, ref }: Props) {
  // Without a project there is no condition to look a record up by. What the project says is
  // spread after the form's own data and wins where names are equal. The guide is spread last, so
  // its props take precedence over those above it.
  return (
    <SysDocument
      code={code}
      serviceName="contract"
      condition={projectId ? { projectUniqueId: projectId } : undefined}
      wrapContent={(content) => ({ ...content, formData: { ...content.formData, ...ofProject() } })}
      readonlyPage={readonlyPage}
      hideButtons
      isFoldedAtFirst
      frame={({ page, form }) => <Parts {...{ page, form, kind, readonlyPage, guide, ref }} />}
      {...guide}
    />
  );
}

type Tab = 'schedule' | 'plan' | 'flows' | 'yields';

interface PartsProps extends Pick<Props, 'kind' | 'readonlyPage' | 'guide' | 'ref'> {
  page: FormPageHandle;
  form: ReactNode;
}

function Parts({ page, form, kind, readonlyPage, guide, ref }: PartsProps) {
  // What the user or a failed check asked for last. That tab may be gone by now, so rendering goes
  // by the open one below.
  const [chosen, setOpen] = useState<Tab>('schedule');
  const { schema } = page.state;
  const quotation = useQuotation({
    ...{ page, kind, readonlyPage, guide },
    collectionName: COLLECTION,
    // Only the agreed details need a change of tab to be seen: the form of the terms stands above
    // the tabs whichever is open.
    onWrong: (where) => where === 'plan' && setOpen('plan'),
  });
  const { source, schedule, plans, save, importing } = quotation;
  // There is no dependency list, so the handle is renewed with each render and its functions work
  // with the latest quotation.
  useImperativeHandle(ref, () => ({
    terms: () => page.getFormData(),
    // The plans are looked at only once the forms have passed; a wrong term ends the check with
    // false.
    isRight: async () => (await page.validateForms()) && quotation.arePlansRight(),
    save,
  }));
  const tabs: { key: Tab; text: string }[] = [
    { key: 'schedule', text: trStr(...kind.title) },
    ...(plans.length ? [{ key: 'plan' as const, text: trStr('约定明细', 'Agreed') }] : []),
    { key: 'flows', text: trStr('现金流', 'Cash flow') },
    { key: 'yields', text: trStr('收益', 'Yields') },
  ];
  // If the agreed details are open and a changed term leaves no plans, the schedule shows instead.
  // The choice itself is kept, so the details come back to the front when there are plans again.
  const open = tabs.some(({ key }) => key === chosen) ? chosen : 'schedule';
  const folding = <FoldSwitch page={page} more={trStr('更多条款', 'More terms')} />;
  // The form is rendered without waiting for the schema, while the tabs and all below them appear
  // only when it is there.
  return (
    <>
      {quotation.unsavedPlan}
      <Section title={trStr('报价', 'Quotation')} extra={schema && folding}>
        <div className={styles.terms}>{form}</div>
      </Section>
      {schema && (
        <>
          <PageTabs
            isInBody
            tabs={tabs}
            open={open}
            onOpen={(key) => setOpen(key as Tab)}
            actions={<Actions actions={[...importing, downloading(source, schedule)]} />}
          />
          <div>
            {open === 'schedule' && <ScheduleSection source={source} schedule={schedule} isBare />}
            {open === 'plan' && quotation.planPart}
            {open === 'flows' && <CashFlowTable profitList={schedule.value?.cashFlows} />}
            {open === 'yields' && (
              <Section>
                <ProjectIncomeTable info={schedule.value?.profit} />
              </Section>
            )}
          </div>
        </>
      )}
    </>
  );
}
