/*
 * Edits or shows a quotation as a full page, for phones and wide screens. The document loads the
 * terms and hands its page to a frame; there the kind of schedule is derived from the current form
 * data, and one quotation state supplies plans, schedule, saving and importing. A wide screen sets
 * yields and plans beside the schedule, where a phone spreads them over tabs. Releasing goes
 * through saving first.
 */
import { FileTextOutlined } from '@ant-design/icons';
import { useState } from 'react';
import type { Action } from '@/components/Actions';
import { Foot, type HeadProps, Page } from '@/components/Page';
import { PageTabs } from '@/components/PageTabs';
import { Section } from '@/components/Section';
import { WrongFields } from '@/components/WrongFields';
import { usePhone } from '@/core/device';
import { message } from '@/core/notices';
import type { RecordPlace } from '@/core/routing/location';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { downloadDocument } from '@/files/office/road';
import { SysDocument } from '@/forms/SysDocument';
import { CashFlowTable, ProjectIncomeTable } from './Figures';
import { downloading, ScheduleSection } from './ScheduleTable';
import { kindOfTerms } from './scheduleKinds';
import { useQuotation } from './useQuotation';
import styles from './view.module.css';

interface Props {
  id?: string;
  /**
   * Told the id when a new record is created, so the surrounding page can follow it.
   */
  place?: RecordPlace;
  readonlyPage?: boolean;
  /** Where the quotation is stored: those of limits have a collection of their own. */
  collectionName?: string;
  /** One version of it, which is only shown. */
  commitId?: string;
}

/** A quotation: its terms, what was agreed on them, and the schedule that comes of both. */
export function QuotationEditor({ id, place, commitId, collectionName = 'quotation_collection', ...props }: Props) {
  // Naming a version makes the page read-only, even if the caller did not ask for that.
  const readonlyPage = props.readonlyPage || Boolean(commitId);
  // The collection is written into the form's template and also given to the frame, so that terms
  // and schedule refer to the same place. Both must change together.
  return (
    <SysDocument
      code="quotationBasicInfo"
      serviceName="rent"
      id={id}
      commitId={commitId}
      readonlyPage={readonlyPage}
      hideButtons
      wrapSchema={(template) => ({ ...template, content: { ...template.content, collectionName } })}
      onDataCreate={(stored) => place?.onStored(stored.id)}
      frame={({ page, head, form }) => (
        <Frame {...{ page, head, form, readonlyPage, collectionName, commitId }} isNew={!id} />
      )}
    />
  );
}

type Tab = 'terms' | 'plan' | 'schedule' | 'flows';

interface FrameProps extends Pick<Props, 'readonlyPage' | 'commitId'> {
  page: FormPageHandle;
  head: HeadProps;
  form: React.ReactNode;
  collectionName: string;
  /**
   * Follows from the id the editor was given, not from the page's state: it stays true after the
   * first save until the caller passes the new id.
   */
  isNew: boolean;
}

function Frame({ page, head, form, readonlyPage, collectionName, commitId, isNew }: FrameProps) {
  const isPhone = usePhone();
  const { id, schema } = page.state;
  // Read once at mounting: a new quotation starts with its terms, a stored one with its schedule.
  const [chosen, setOpen] = useState<Tab>(isNew ? 'terms' : 'schedule');
  const kind = kindOfTerms(page.state.currentFormData);
  // Wrong input opens the tab it belongs to. A wide screen has no tab for plans, so there a wrong
  // plan leads to the schedule, which has the plans beside it.
  const quotation = useQuotation({
    ...{ page, kind, collectionName, commitId, readonlyPage },
    onWrong: setOpen,
    // Stored quotations leave the user on the tab where they are.
    onGenerated: () => isNew && setOpen('schedule'),
  });
  const { record, source, schedule, plans, planPart, save } = quotation;
  // Nothing is released unless saving succeeded. From the release itself only an explicit false
  // holds back the message; an answer of undefined counts as done.
  const release = async () => {
    if (!(await save()) || (await page.release()) === false) return;
    message.success(trStr('发布成功!', 'Released!'));
  };

  // A copy, because the push below would otherwise add to the array that belongs to the
  // quotation's state.
  const making = [...quotation.importing];
  const { quotationName } = record;
  // A proposal needs rows that fit the present terms. It is not offered for a single version,
  // since the download is asked for by id alone and names no version.
  if (schedule.value?.rentCells?.length && !schedule.outdated && !commitId) {
    making.push({
      text: trStr('报价单', 'Proposal'),
      icon: <FileTextOutlined />,
      onClick: () => downloadDocument({ templateSign: 'pricingProposal', uniqueId: id }, { fileName: quotationName }),
    });
  }
  const scheduleSection = (
    <ScheduleSection source={source} schedule={schedule} name={quotationName} actions={making} isBare={isPhone} />
  );
  const yields = (
    <Section title={trStr('收益', 'Yields')}>
      <ProjectIncomeTable info={schedule.value?.profit} />
    </Section>
  );

  // On a phone the schedule comes first and the plans have a tab of their own, present only while
  // there are some.
  const tabs: { key: Tab; text: string }[] = isPhone
    ? [
        { key: 'schedule', text: trStr('租金支付表', 'Schedule') },
        ...(plans.length ? [{ key: 'plan' as const, text: trStr('约定明细', 'Agreed') }] : []),
        { key: 'flows', text: trStr('现金流', 'Cash flow') },
        { key: 'terms', text: trStr('报价信息', 'Terms') },
      ]
    : [
        { key: 'terms', text: trStr('报价信息', 'Terms') },
        { key: 'schedule', text: trStr('还款计划', 'Repayment') },
        { key: 'flows', text: trStr('现金流', 'Cash flow') },
      ];
  // A choice without a tab falls back to the schedule: 'plan' on a wide screen, or on a phone once
  // the last plan is gone.
  const open = tabs.some(({ key }) => key === chosen) ? chosen : 'schedule';
  // A phone shows the schedule without its own buttons, so they move to the foot while that tab is
  // open. For a reader on a wide screen the list is empty, and the foot is left out.
  const actions: Action[] = [
    ...(isPhone && open === 'schedule' ? [...making, downloading(source, schedule, quotationName)] : []),
    ...(readonlyPage
      ? []
      : [
          { text: trStr('发布', 'Release'), onClick: release },
          { text: trStr('保存', 'Save'), kind: 'main' as const, onClick: save },
        ]),
  ];
  // The form is hidden and not unmounted while another tab is open, so its fields stay in place
  // for checking and saving. Until the schema is there it shows whatever tab was chosen. On a
  // phone, slice(2, 4) keeps the third and fourth facts.
  return (
    <Page
      {...head}
      // The amount stands in the schedule; a phone has room for the rate and the months besides.
      facts={isPhone ? head.facts?.slice(2, 4) : head.facts}
      parts={schema && <PageTabs tabs={tabs} open={open} onOpen={(key) => setOpen(key as Tab)} />}
      foot={
        schema &&
        actions.length > 0 && (
          <Foot actions={actions}>
            <WrongFields count={page.state.wrongFields ?? 0} onClick={() => setOpen('terms')} />
          </Foot>
        )
      }
    >
      {quotation.unsavedPlan}
      <div hidden={open !== 'terms' && Boolean(schema)}>{form}</div>
      {schema && open === 'schedule' && isPhone && scheduleSection}
      {schema && open === 'plan' && planPart}
      {schema && open === 'schedule' && !isPhone && (
        <div className={styles.panes}>
          <div className={styles.pane}>
            {yields}
            {planPart}
          </div>
          <div className={styles.pane}>{scheduleSection}</div>
        </div>
      )}
      {schema && open === 'flows' && (
        <div className={styles.pane}>
          {isPhone && yields}
          <CashFlowTable profitList={schedule.value?.cashFlows} />
        </div>
      )}
    </Page>
  );
}
