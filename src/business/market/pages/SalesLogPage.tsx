/*
 * Shows an opportunity with its facts and its sales log, and lets those who hold the right roles
 * add to it. `readOpportunity` gathers whatever the page needs in one answer, and `refresh` asks
 * for it again after anything that may have changed it. Two rights are at work: `mayLog` governs
 * the actions and the removal as a whole, while authorship decides which single talks can be
 * ticked or changed.
 */
import { CalendarOutlined, EditOutlined, PhoneOutlined } from '@ant-design/icons';
import { minBy, orderBy } from 'lodash-es';
import { judgeRole1 } from '@/admin/access/checks';
import { knownUser } from '@/admin/access/Rbac';
import { demandItems, paramUtil } from '@/admin/params/paramUtil';
import { type Action, adding } from '@/components/Actions';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Foot, Page } from '@/components/Page';
import { PhoneScreen } from '@/components/PhoneScreen';
import { Section } from '@/components/Section';
import { type StateKind, StateMark } from '@/components/StateMark';
import { businessDate } from '@/core/clock';
import { usePhone } from '@/core/device';
import { strict } from '@/core/documents';
import { formatAmount } from '@/core/money';
import { navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { openForm } from '@/forms/openForm';
import type { ListRow } from '@/lists/contract';
import { NameLink } from '@/lists/rows/RowsPage';
import { SubDocumentList } from '@/lists/SubDocumentList';
import { openPlan } from '../openPlan';
import { LOG, type LogDocument, OPPORTUNITY, PLAN } from '../records';
import { isOwn, openLog, removeLogs } from '../salesLogs';

/**
 * By the code in `BPState`. A code that is not listed is drawn as "over".
 */
const STATES: Readonly<Record<string, StateKind>> = { 1: 'running', 2: 'waiting', 3: 'over' };

/** An opportunity with all that was said about it. */
export default function SalesLogPage({ location }: ScreenProps) {
  const { id = '' } = location.query;
  const isPhone = usePhone();
  const { value, ...lookUp } = useLookUp(id, () => readOpportunity(id));
  const refresh = lookUp.retry;
  // Hooks have to stay above this line, since the page returns here as long as there is no answer.
  if (!value) return <Unanswered {...lookUp} />;

  const { opportunity, state, manager, next, mayLog, party } = value;
  const { BPName = '', BPCode, BPState = '', need, amount } = opportunity;
  // New talks and plans start out with this `customerId`. The log's condition and the query for
  // plans look for the same value, so without it they would not turn up here.
  const about = { customerId: id, custName: BPName };
  // `openLog` resolves with whether the talk was changed; a form that was merely looked at causes
  // no new reading.
  const open = async (row: ListRow) => {
    if (await openLog(row as unknown as LogDocument)) refresh();
  };
  const edit = async (wanted: Parameters<typeof openForm>[0]) => {
    if (await openForm(wanted)) refresh();
  };
  const add = (code: string) =>
    edit({
      code,
      service: LOG.serviceName,
      title: LOG_TITLE,
      values: about,
      props: { refData: { isAboutKnown: true } },
    });
  const actions: Action[] = [
    {
      text: trStr('修改', 'Edit'),
      icon: <EditOutlined />,
      onClick: () => edit({ code: 'Opportunityinformation', service: OPPORTUNITY.serviceName, id, title: TITLE }),
    },
    {
      text: trStr('计划', 'Plan'),
      icon: <CalendarOutlined />,
      // `openPlan` resolves with nothing, so the page is read again after each closing: the next
      // plan may be another one.
      onClick: () => openPlan({ about: { ...about, BPNo: BPCode } }).then(refresh),
    },
    { text: trStr('记录电话', 'Log a call'), icon: <PhoneOutlined />, onClick: () => add('OpportunityTd') },
    { ...adding(() => add('OpportunitySaleslog')), text: trStr('记录拜访', 'Log a visit') },
  ];
  // Without the right the list is empty, which also takes away the foot on a phone.
  const allowed = mayLog ? actions : [];

  // The log is sorted by day of the talk and then by time of writing, latest first, the same two
  // things by which `latestOf` chooses. After a removal the page is read again even if it failed,
  // because it writes in steps and the logs may be gone before the state is updated.
  const page = (
    <Page
      name={BPName}
      state={state && <StateMark kind={STATES[BPState] ?? 'over'}>{state}</StateMark>}
      facts={[
        ...(party
          ? [
              [
                trStr('客户', 'Customer'),
                <NameLink key="party" onClick={() => navigate(party, { id: opportunity.custId, readonlyPage: 'true' })}>
                  {BPCode || BPName}
                </NameLink>,
              ] as const,
            ]
          : []),
        [trStr('需求', 'Needs'), need ?? '–'],
        [trStr('预计金额', 'Amount'), amount ? formatAmount(amount) : '–'],
        [trStr('负责人', 'Followed by'), manager ?? '–'],
        [trStr('下次计划', 'Next plan'), next ? `${next.date} ${next.plan ?? ''}` : '–'],
      ]}
      actions={isPhone ? undefined : allowed}
      foot={isPhone && allowed.length > 0 && <Foot actions={allowed} />}
    >
      <Section title={trStr(...LOG_TITLE)}>
        <SubDocumentList
          code="OpportunitySaleslog"
          serviceName={LOG.serviceName}
          condition={{ customerId: id }}
          afterQuery={(rows) => orderBy(rows, ['content.formData.visitDate', 'createdTime'], ['desc', 'desc'])}
          link={{ column: 'visitDate', opens: open }}
          onClickTableItem={(row) => void open(row)}
          getCheckboxProps={(row) => ({ disabled: !isOwn(row.createdUserId) })}
          onRemove={(keys) => removeLogs(keys.map(String), id).finally(refresh)}
          noAddButton
          hideOperationColumn
          noRemoveButton={!mayLog}
        />
      </Section>
    </Page>
  );
  return isPhone ? <PhoneScreen title="商机">{page}</PhoneScreen> : page;
}

const TITLE = ['商机信息', 'Opportunity'] as const;
const LOG_TITLE = ['销售日志', 'Sales log'] as const;

/** The record of whoever is behind an opportunity: a customer, or a prospect. */
const PARTIES = [
  ['customer_basic_info', '/Customer/CustAdd'],
  ['customer_business_info', '/Customer/BusinessInfoAdd'],
] as const;

/**
 * The id does not tell in which collection its record lies, so customers are asked first and
 * prospects only if there is no such customer. Without a hit the page leaves out the customer's
 * link.
 */
async function screenOf(id: string | undefined): Promise<string | undefined> {
  if (!id) return undefined;
  for (const [collectionName, screen] of PARTIES) {
    if (await strict.getDocumentByUniqueId({ collectionName, serviceName: 'customer', id })) return screen;
  }
  return undefined;
}

async function readOpportunity(id: string) {
  // These four do not depend on each other and run side by side; if one fails, the whole reading
  // fails. Customer and manager follow later, as their ids come from the document.
  const [document, plans, states, roles] = await Promise.all([
    strict.getDocumentByUniqueId({ ...OPPORTUNITY, id }),
    strict.getDocuments({ ...PLAN, condition: { customerId: id } }),
    demandItems('advanceOpinions'),
    demandItems('roleParameter09'),
  ]);
  // An unknown id becomes a failed look-up and not a page with empty facts.
  if (!document) throw new Error(trStr('该商机不存在', 'There is no such opportunity'));
  const opportunity = document.content.formData;
  // A plan from 2027-04-29 to 2027-05-02 is still to come on 1 May, since its end counts. Plans of
  // which a record has come are left out; of the others the one that begins first becomes `next`.
  const toCome = plans
    .map(({ content }) => content.formData)
    .filter(({ date, endDate, syncFlag }) => !syncFlag && (endDate ?? date) >= businessDate());
  // A user can hold several roles; those without a code drop out before they are compared with the
  // roles that may write the log.
  const userRole = signedInUser().userRole?.flatMap(({ code }) => code ?? []);
  return {
    opportunity,
    party: await screenOf(opportunity.custId),
    state: paramUtil.display(states, opportunity.BPState),
    manager: opportunity.primaryMG && (await knownUser(opportunity.primaryMG))?.name,
    next: minBy(toCome, 'date'),
    mayLog: (await judgeRole1({ roleParameter: roles, userRole })) === '1',
  };
}
