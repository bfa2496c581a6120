import { DownloadOutlined } from '@ant-design/icons';
import { Alert } from 'antd';
import { useEffect } from 'react';
import { type Action, Actions } from '@/components/Actions';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { roundTo } from '@/core/money';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { ALGORITHM, type Quotation } from '../terms';
import { ScheduleRows } from './ScheduleRows';
import { kindOfTerms, RENTS, REPAYMENT } from './scheduleKinds';
import { LOANS, readTerms } from './terms';
import { markUnit, type UnitProps } from './unit';
import { type ScheduleAtHand, type ScheduleSource, useSchedule } from './useSchedule';

export interface ScheduleTableProps extends ScheduleSource, UnitProps {
  readonlyPage?: boolean;
  contractId?: string;
  /** The terms, where the page has them; they are read otherwise. */
  record?: Quotation;
  /** How it comes about, where the codes of the terms are other ones; nothing here makes one when both are missing. */
  ways?: { isGenerated?: boolean; isImported?: boolean };
  /** Stands in the name of a downloaded workbook. */
  custName?: string;
  /** What was agreed when the deal was signed: the user is warned of a schedule that yields less. */
  xirr?: number;
  /** Told after the schedule was made or imported. */
  onMade?: (isMade: boolean) => void;
}

/** The schedule of a record, with what can be done with it. */
export default function ScheduleTable(props: ScheduleTableProps) {
  return <Schedule {...props} schedule={useSchedule(props)} />;
}

/** The same where the page shows more of it. */
export function Schedule({ schedule, ...props }: ScheduleTableProps & { schedule: ScheduleAtHand }) {
  const { readonlyPage, record, id, collectionName } = props;
  // Pages show all loans alike; what their amounts are called follows from the contract.
  const isUnnamed = !record && props.kind === RENTS && collectionName === LOANS;
  const isAsked = !record && Boolean(id) && (isUnnamed || !readonlyPage);
  const terms = useLookUp(isAsked ? `${collectionName} ${id}` : undefined, () => readTerms(props));
  const quotation = record ?? terms.value;
  const source = isUnnamed && terms.value ? { ...props, kind: kindOfTerms(terms.value) } : props;
  const xirr = schedule.value?.profit?.xirr;
  useEffect(() => {
    // Months have more days or fewer, and so the last digits differ with the day of the payout.
    if (xirr === undefined || props.xirr === undefined || roundTo(xirr) >= roundTo(props.xirr)) return;
    message.warning(
      trStr('XIRR值低于签约审批阶段约定的XIRR，请确认！', 'The XIRR is below the one that was agreed at the signing!'),
    );
  }, [xirr, props.xirr]);
  const after = async (isMade: boolean | undefined) => {
    if (isMade === undefined) return;
    await markUnit(props, isMade);
    props.onMade?.(isMade);
  };
  return (
    <ScheduleSection
      source={source}
      schedule={isUnnamed && terms.isLoading ? { ...schedule, value: undefined, isLoading: true } : schedule}
      name={props.custName ?? quotation?.quotationName}
      actions={readonlyPage ? [] : makingActions(props, schedule, props.ways ?? waysOf(quotation), after)}
    />
  );
}

type Ways = NonNullable<ScheduleTableProps['ways']>;

/** Schedules are made from their terms, or brought in a workbook. */
const waysOf = (quotation: Quotation | undefined): Ways => {
  const isImported = String(quotation?.algTemplate) === ALGORITHM.imported;
  return { isGenerated: !isImported, isImported };
};

function makingActions(
  { kind }: ScheduleSource,
  schedule: ScheduleAtHand,
  { isGenerated, isImported }: Ways,
  after: (isMade: boolean | undefined) => Promise<void>,
): Action[] {
  const generate = async () => after(await schedule.generate());
  const importFile = async () => after(await schedule.importFile());
  return [
    ...(isGenerated && kind.generate ? [{ text: trStr('生成', 'Generate'), onClick: generate }] : []),
    ...(isImported && kind.importTo ? [{ text: trStr('导入', 'Import'), onClick: importFile }] : []),
  ];
}

interface SectionProps {
  source: ScheduleSource;
  schedule: ScheduleAtHand;
  /** Whose it is. */
  name?: string;
  actions?: readonly Action[];
  /** A phone's page has the name in its tabs, and the buttons in its foot. */
  isBare?: boolean;
}

export const downloading = ({ kind }: ScheduleSource, schedule: ScheduleAtHand, name?: string): Action => ({
  text: trStr('下载', 'Download'),
  icon: <DownloadOutlined />,
  onClick: () => schedule.download(name && `${trStr(...kind.title)}(${name})`),
});

export function ScheduleSection({ source, schedule, name, actions = [], isBare }: SectionProps) {
  const { value, ...lookUp } = schedule;
  const head = !isBare && {
    title: trStr(...source.kind.title),
    extra: <Actions actions={[...actions, downloading(source, schedule, name)]} />,
  };
  const funding = value?.financeRentCells ?? [];
  return (
    <>
      <Section {...head} isFilling>
        {schedule.outdated && Boolean(value?.rentCells?.length) && (
          <Alert
            banner
            title={trStr(
              `以下仍是修改前的租金表：${schedule.outdated}`,
              `This schedule is still that of the earlier terms: ${schedule.outdated}`,
            )}
          />
        )}
        {value ? <ScheduleRows kind={source.kind} cells={value.rentCells ?? []} /> : <Unanswered {...lookUp} />}
      </Section>
      {funding.length > 0 && (
        <Section title={trStr(...FUNDING.title)} isFilling>
          <ScheduleRows kind={FUNDING} cells={funding} />
        </Section>
      )}
    </>
  );
}

/** How the firm repays what it borrowed for the same deal. */
const FUNDING = {
  title: ['融资还款计划', 'Repayment of the funding'],
  deposit: ['押金', 'Deposit'],
  repayment: REPAYMENT,
} as const;
